/*
 * Tests an avatar picture that is fetched by name from a server, kept in a folder under the
 * documents directory and played from there. setAvatarGIF gives the file name, the path in the
 * widget's record gives the folder, and a file that is already there is played without a request.
 * Where a server takes part, its address is set after the page is built but before the name is
 * given. Playing is followed through the page's colour and the count of 1519 events.
 */
#include "../PicturePage.h"
#include "platform/io/Bundle.h"
#include "samples/writer/Animation.h"
#include "support/TestCase.h"
#include "support/TestServer.h"
#include "widgets/ebook/picture/EBookAvatar.h"

#include <QTest>

namespace {

sample::Form described(const QString &path)
{
    sample::Form form = PicturePage::described();
    auto &attrib = form.add<sample::EBookAvatar>("W", {20, 100, 200, 200}).attrib;
    attrib.entry.path = path;
    attrib.gifPlayCount = 3;
    return form;
}

} // namespace

class tst_EBookAvatar : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerEBookClasses(); }
    void fetchesOnceAndPlays();
    void keepsNothing_data();
    void keepsNothing();
    void fadeBringsItsPictureAndFreezesIt();
    void comesBackWithItsGroup();
    void tappedAfterALine();
};

void tst_EBookAvatar::fetchesOnceAndPlays()
{
    TestServer server;
    server.on("/Avatar/Tiger/Run #2.gif", sample::gif({40, 40, 40}));
    PicturePage page(described(R"(C:\Work\Avatar\Tiger\Run.gif)"));
    plat::Bundle::setProperty("ebook.avatarServer", server.url());
    auto *avatar = page.find<EBookAvatar>("W");
    avatar->setAvatarGIF("Run #2");
    page.bench.settle();
    QVERIFY(FileLib::exists(FileLib::getDocumentsDirectory() + "/Tiger/Run #2.gif"));
    // GIF delays are hundredths of a second: three frames of 40 make 1.2 s, and three rounds 3.6
    // s. At 3.3 s the end is still ahead; at 3.7 s it has been raised once and the first, red
    // frame is showing.
    page.bench.step(3.3);
    QCOMPARE(page.raisedCount(1519), 0);
    page.bench.step(0.4);
    QCOMPARE(page.raisedCount(1519), 1);
    QCOMPARE(page.colour(), QColor(Qt::red));
    page.bench.tap(page.view());
    QCOMPARE(page.raisedCount(53), 1);

    // The second call plays the kept file, which is why the server has still seen one request at
    // the end of the test.
    avatar->setAvatarGIF("Run #2");
    QCOMPARE(page.colour(), QColor(Qt::red));
    // The answer is NotServed although the property takes effect: the picture is gone afterwards.
    QCOMPARE(avatar->setProperty(286, {}, true), ScriptResult::NotServed);
    QVERIFY(page.colour() != QColor(Qt::red));
    // Closing cuts the second playing short. The 5 s would have been enough for its 3.6 s, yet no
    // second end event comes.
    avatar->closeAtom();
    page.bench.step(5);
    QCOMPARE(page.raisedCount(1519), 1);
    QCOMPARE(server.requests().size(), 1);
}

void tst_EBookAvatar::keepsNothing_data()
{
    QTest::addColumn<QString>("path");
    QTest::addColumn<QString>("name");
    QTest::addColumn<int>("requests");
    // The folder needs something in front of it: Tiger\Run.gif asks for nothing, while
    // C:\Tiger\Run.gif leads to a request. The first four rows must be turned down before the
    // server is asked; in the last one the answer comes but is not kept, as it is no picture.
    QTest::newRow("no folder") << R"(Tiger\Run.gif)"
                               << "Run" << 0;
    QTest::newRow("a folder that leads out") << R"(C:\..\Run.gif)"
                                             << "Run" << 0;
    QTest::newRow("a name that does") << R"(C:\Tiger\Run.gif)"
                                      << "../Run" << 0;
    QTest::newRow("the folder of the apps") << R"(C:\apps\Run.gif)"
                                            << "Run" << 0;
    QTest::newRow("an answer that is no picture") << R"(C:\Tiger\Run.gif)"
                                                  << "Run" << 1;
}

void tst_EBookAvatar::keepsNothing()
{
    QFETCH(QString, path);
    QFETCH(QString, name);
    TestServer server;
    server.on("/*", "Please log in");
    PicturePage page(described(path));
    plat::Bundle::setProperty("ebook.avatarServer", server.url());
    page.find<EBookAvatar>("W")->setAvatarGIF(name);
    page.bench.settle();
    QTEST(int(server.requests().size()), "requests");
    QVERIFY(!FileLib::exists(FileLib::getDocumentsDirectory() + "/Tiger/Run.gif"));
}

void tst_EBookAvatar::fadeBringsItsPictureAndFreezesIt()
{
    sample::Form form = described(R"(C:\Tiger\Run.gif)");
    form.versions["_Animation"] = 110;
    sample::Animation fade = sample::fade(sample::Animation::Appear);
    fade.target = "W";
    fade.trigger = sample::Animation::PageTouch;
    fade.avatarName = "Wave";
    form.animations.push_back(fade);
    PicturePage page(std::move(form));
    // fetchesOnceAndPlays makes a Tiger folder as well, so the check below needs a documents
    // directory that does not carry over from test to test.
    const QString folder = FileLib::getDocumentsDirectory() + "/Tiger";
    QVERIFY(!FileLib::exists(folder)); // it has not looked for a picture of its own
    QDir().mkpath(folder);
    FileLib::makeFile(folder + "/Wave.gif", sample::gif({900, 900, 900}));
    page.document->playAnimationWithTriggerDetailType(fade.trigger);
    // Each frame lasts 9 s, so a playing GIF would still be red after 1.5 s. Blue is the last
    // frame, which shows that the fade holds the picture there.
    page.bench.step(1.5);
    QCOMPARE(page.colour(), QColor(Qt::blue));
}

void tst_EBookAvatar::comesBackWithItsGroup()
{
    sample::Form form = described(R"(C:\Tiger\Run.gif)");
    form.add<sample::EBookAnimationGroup>("GROUP").members = {"W"};
    PicturePage page(std::move(form));
    const QString folder = FileLib::getDocumentsDirectory() + "/Tiger";
    QDir().mkpath(folder);
    FileLib::makeFile(folder + "/Run.gif", sample::gif({900}));
    page.find<EBookAvatar>("W")->setAvatarGIF("Run");
    for (const bool isHidden : {true, false}) {
        // The value -1 toggles: the first pass hides the group and the avatar with it, the second
        // brings both back.
        page.find<CAtom>("GROUP")->setProperty(286, {}, -1); // the other way round
        QCOMPARE(page.colour() != QColor(Qt::red), isHidden);
    }
}

void tst_EBookAvatar::tappedAfterALine()
{
    sample::Form form = described(R"(C:\Tiger\Run.gif)");
    // The path starts at the middle of the widget (20 + 200 / 2 = 120, 100 + 200 / 2 = 200) and
    // takes it 230 to the right and 300 down. A tap has to reach it after the move.
    sample::Animation line = sample::straightPath({120, 200}, {350, 500});
    line.target = "W";
    line.trigger = sample::Animation::PageTouch;
    form.animations.push_back(line);
    PicturePage page(std::move(form));
    page.document->playAnimationWithTriggerDetailType(line.trigger);
    page.bench.step(1.5);
    page.bench.tap(page.view());
    QCOMPARE(page.raisedCount(53), 1);
}

static const TestCase s_case = testCase<tst_EBookAvatar>();
#include "tst_EBookAvatar.moc"
