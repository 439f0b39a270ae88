/*
 * Plays a two-second film in the media widget and checks reading its record, driving it by script,
 * its reports at the end and the way it finds a film's address. Cinema puts the film into the
 * app's folder and adds players that have settled, so their duration is known when a test begins.
 * Time passes through the bench, and events such as the end are counted by the form.
 */
#include "../WebForm.h"
#include "engine/animation/EBookEmphasisInfo.h"
#include "engine/widget/MediaPlayback.h"
#include "platform/io/Bundle.h"
#include "samples/widgets/WebMedia.h"
#include "support/TestCase.h"
#include "support/TestServer.h"
#include "widgets/web/WebClasses.h"
#include "widgets/web/media/WebFlash.h"

#include <QTest>

class tst_WebFlash : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerWebClasses(); }
    void record_data();
    void record();
    void scriptDrivesIt();
    void oneAtATime();
    void handlerOfTheEndLoadsAnother();
    void findsTheAddress();
};

namespace {

// The numbers serve three kinds of call: Stop, Pause and Play are actions, Path, Position and
// Duration are properties, and Ended is an event. Positions and durations are in milliseconds, so
// the film lasts 2000.
enum Member { Stop = 184, Pause = 195, Path = 203, Play = 231, Position = 485, Duration = 722, Ended = 1516 };

// A form with a player, whose film has two seconds.
struct Cinema : WebForm
{
    explicit Cinema(sample::Form form = sample::Form("Test")) : WebForm(std::move(form))
    {
        QFile film(FILM);
        if (film.open(QFile::ReadOnly))
            putInApp("my film.mp4", film.readAll());
    }
    WebFlash *player(unsigned flags = 0)
    {
        sample::WebFlash described;
        described.rect = {0, 0, 320, 240};
        described.attrib.filePath = "my film.mp4";
        described.attrib.flags = flags;
        auto *widget = add<WebFlash>(described);
        settle();
        return widget;
    }
    static bool plays(CAtom *widget)
    {
        // The player has to be the first child of the widget's view; with any other view there,
        // the cast to a reference throws.
        return dynamic_cast<MediaPlayback &>(*widget->getAtomView()->views().front()).isPlaying();
    }
};

} // namespace

void tst_WebFlash::record_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<int>("ends");
    QTest::newRow("only the path") << 99 << 0;
    QTest::newRow("the kind") << 100 << 0;
    QTest::newRow("the control bar") << 101 << 0;
    // Only this version starts the film on its own. In the five seconds of the test it ends at 2
    // and at 4 seconds, hence two ends.
    QTest::newRow("starts by itself and repeats") << 102 << 2;
}

void tst_WebFlash::record()
{
    QFETCH(int, version);
    sample::Form described("Test");
    described.versions["__Flash"] = version;
    auto &attrib = described.add<sample::WebFlash>("FILM").attrib;
    attrib.filePath = "my film.mp4";
    // These are set for each version, but records before 102 don't carry them, so the film stays
    // still there.
    attrib.autoPlay = attrib.repeatPlay = true;
    attrib.emphasisType = 13;
    Cinema form(std::move(described));
    auto *film = form.find<WebFlash>("FILM");
    // This value has to come out right in every version, whichever fields are left out of the
    // record.
    QCOMPARE(static_cast<EBookEmphasisInfo *>(film->getAttrib()->getEmphasisInfo())->m_nEmphasisType, 13);
    film->setRunmode();
    // Running the form a second time must not lead to a different count of ends.
    film->setRunmode(); // the form comes back
    form.settle();
    form.bench.step(5);
    QTEST(form.raisedCount(Ended), "ends");
}

void tst_WebFlash::scriptDrivesIt()
{
    Cinema form;
    WebFlash *film = form.player();
    QCOMPARE(form.get(film, Duration).toDouble(), 2000);
    form.set(film, Position, 1500);
    QCOMPARE(form.get(film, Position).toDouble(), 1500);
    form.act(film, Play, {});
    // The film has to go on playing through this.
    film->initControl(); // as after a change of size
    QVERIFY(form.plays(film));
    film->setMainView(film->getMainView()); // as a quick-link group does with its members
    film->initControl();
    form.settle();
    // The film is ready again after its view was set anew, without a new path.
    QCOMPARE(form.get(film, Duration).toDouble(), 2000);
    form.set(film, Position, 1500);
    form.act(film, Play, {});
    form.act(film, Pause, {});
    // Half a second was left, so without the pause the film would end within these three seconds
    // and raise Ended, which is checked to be 0 further down.
    form.bench.step(3);
    QVERIFY(form.get(film, Position).toDouble() > 1500);
    // Stopping goes back to the start and, unlike reaching the end, raises no event.
    form.act(film, Stop, {});
    QCOMPARE(form.get(film, Position).toDouble(), 0);
    QCOMPARE(form.raisedCount(Ended), 0);

    int reports = 0;
    film->setAtomExecuteAnimation([&] { ++reports; });
    // Started this way, the film plays from the start and reports its end both to the form and to
    // the callback, once each.
    film->actionAtomExecute(nullptr);
    form.bench.step(5);
    QCOMPARE(form.raisedCount(Ended), 1);
    QCOMPARE(reports, 1);

    // An empty path takes the film away; setting a position or playing afterwards has no effect.
    form.set(film, Path, QString(""));
    form.set(film, Position, 500);
    form.act(film, Play, {});
    QVERIFY(!form.plays(film));
    QCOMPARE(form.get(film, Position).toDouble(), 0);
}

void tst_WebFlash::oneAtATime()
{
    Cinema form;
    // A player with the AutoDisabled flag goes on while others start; of the two without it,
    // starting the second silences the first.
    WebFlash *music = form.player(sample::Attrib::AutoDisabled), *first = form.player(), *second = form.player();
    for (WebFlash *widget : {music, first, second})
        form.act(widget, Play, {});
    QVERIFY(form.plays(music) && !form.plays(first) && form.plays(second));
    music->stopAllSounds();
    QVERIFY(!form.plays(music));
}

void tst_WebFlash::handlerOfTheEndLoadsAnother()
{
    sample::Form described("Test");
    described.add<sample::WebFlash>("FILM");
    // The handler sets a path and plays again while the end of the film is still being reported,
    // so the player must cope with being reloaded from within its own event.
    described.script.text =
        R"(var ends = 0; on FILM.1516() { ends = ends + 1; FILM.value = "my film.mp4"; FILM.231(); })";
    Cinema form(std::move(described));
    auto *film = form.find<WebFlash>("FILM");
    form.set(film, Path, QString("my film.mp4"));
    form.act(film, Play, {});
    for (int i = 0; i < 2; ++i) {
        // 2.2 seconds are a little more than one showing, so each round of the loop sees one end.
        form.bench.step(2.2);
        form.settle();
    }
    QCOMPARE(form.value("ends"), "2");
}

void tst_WebFlash::findsTheAddress()
{
    const Cinema form;
    TestServer server;
    // The reply puts the requested id in front of "://host/etc/passwd", so the id "http" yields a
    // web address and the id "file" a local one.
    server.on("/get_video_info", [](const TestServer::Request &request) {
        return R"(player_response={"streamingData":{"formats":[{"mimeType":"video/mp4","url":")" +
               request.value("video_id") + R"(://host/etc/passwd"}]}})";
    });
    plat::Bundle::setProperty("foundation.videoShortHost", "vid.eo");
    plat::Bundle::setProperty("foundation.videoInfoService", server.url());
    // The path is taken by value because findAddress may change the one it is given, as the last
    // check shows.
    const auto address = [](QString path) { return MediaPlayback::findAddress(path, "web", "Test"); };
    const QString own = AppManager::getModelRootPath("web") + "/my film.mp4";
    QCOMPARE(address(own), QUrl::fromLocalFile(own));
    // A film in the folder of another app is not given out, even though it exists.
    const QString foreign = WebForm::put(AppManager::getAppsPath() + "/other/film.mp4", "film");
    QVERIFY(!FileLib::exists(address(foreign).toLocalFile()));
    // This name is refused directly in the documents folder, while the file in the gallery below
    // is allowed.
    const QString shown = WebForm::put(FileLib::getDocumentsDirectory() + "/_signaltempfile.mp4", "of another app");
    QVERIFY(!FileLib::exists(address(shown).toLocalFile()));
    const QString photo = WebForm::put(FileLib::getDocumentsDirectory() + "/gallery/여행.mp4", "film");
    QCOMPARE(address(photo), QUrl::fromLocalFile(photo));
    QVERIFY(!FileLib::exists(address(FILM).toLocalFile()));
    // Climbing out of the app's folder leads to no file either, just like the full path in the
    // line before.
    QVERIFY(!FileLib::exists(address(QString("../").repeated(20) + FILM).toLocalFile()));
    // An address that is already escaped is left alone: %26 must not turn into "&", which would
    // begin another parameter.
    QCOMPARE(address("http://host/a%20b.mp4?k=%26"), QUrl("http://host/a%20b.mp4?k=%26"));
    // The service answers with a file address here, which must not be followed.
    QVERIFY(!address("https://vid.eo/file").path().endsWith("passwd"));
    QString link = "https://vid.eo/http";
    QCOMPARE(MediaPlayback::findAddress(link, "web", "Test"), QUrl("http://host/etc/passwd"));
    // The caller's own variable now holds the address that was found.
    QCOMPARE(link, "http://host/etc/passwd");
}

static const TestCase s_case = testCase<tst_WebFlash>();
#include "tst_WebFlash.moc"
