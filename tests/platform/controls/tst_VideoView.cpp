#include "platform/controls/VideoView.h"
#include "platform/drawing/Drawing.h"
#include "support/Bench.h"
#include "support/TestCase.h"
#include "support/TestServer.h"

#include <QDataStream>
#include <QRegularExpression>
#include <QTemporaryDir>
#include <QTemporaryFile>
#include <QTest>

using plat::VideoView;

// film.mp4 has 2 seconds, the first one red, the second one blue.
class tst_VideoView : public QObject
{
    Q_OBJECT

private slots:
    void followsTheClock();
    void showsPictures();
    void soundsToo();
    void whatCannotBePlayed();
    void filmsLeadToNoOthers_data();
    void filmsLeadToNoOthers();
    void namesAreNoPatterns();
    void filmWithoutFrameRate();
    void buttons();
    void withoutButtonsTouchesGoToTheViewAround();
    void handlerMayOpenAnother();

private:
    static VideoView &film(plat::Bench &bench, bool buttons = false, const QString &name = "film.mp4")
    {
        auto *view = bench.screen().add<VideoView>(QRectF(0, 0, 320, 240), buttons);
        view->open(QUrl::fromLocalFile(TEST_DATA "/" + name));
        return *view;
    }
};

void tst_VideoView::followsTheClock()
{
    plat::Bench bench;
    VideoView &view = film(bench);
    int ends = 0;
    view.onEnd = [&] { ++ends; };
    view.play(); // begins when the file is open
    bench.settle();
    QCOMPARE(view.length(), 2.0);
    const double begin = view.position();
    bench.step(1);
    QCOMPARE(view.position(), begin + 1);
    view.pause();
    bench.step(10);
    QCOMPARE(view.position(), begin + 1);
    view.seek(1.5);
    view.play();
    bench.step(0.4);
    QCOMPARE(ends, 0);
    bench.step(0.2);
    QCOMPARE(ends, 1);
    QVERIFY(!view.isPlaying());
    QCOMPARE(view.position(), 2.0);
    view.play();
    bench.step(0.5);
    QCOMPARE(view.position(), 0.5);
    view.seek(100);
    bench.step();
    QCOMPARE(ends, 2);
}

void tst_VideoView::showsPictures()
{
    plat::Bench bench;
    VideoView &view = film(bench);
    const auto isLike = [&](const QColor &colour) {
        const QColor pixel = bench.pixel(160, 120);
        return qAbs(pixel.red() - colour.red()) + qAbs(pixel.blue() - colour.blue()) < 20;
    };
    bench.settle();
    QVERIFY(isLike(Qt::red)); // the first one shows before it plays
    view.play();
    bench.step(1.5);
    bench.settle();
    QVERIFY(isLike(Qt::blue));
    view.pause();
    for (const double at : {0.2, 1.3, 0.4}) {
        view.seek(at);
        bench.settle();
        QVERIFY(isLike(at < 1 ? Qt::red : Qt::blue));
    }
}

void tst_VideoView::soundsToo()
{
    plat::Bench bench;
    VideoView &view = film(bench, false, "tone.mp3");
    bool hasEnded = false;
    view.onEnd = [&] { hasEnded = true; };
    bench.settle();
    QVERIFY(qAbs(view.length() - 1.5) < 0.1);
    view.play();
    bench.step(1.4);
    QVERIFY(!hasEnded);
    bench.step(0.3);
    QVERIFY(hasEnded);
}

void tst_VideoView::whatCannotBePlayed()
{
    plat::Bench bench;
    VideoView &view = film(bench, true, "no such file");
    int errors = 0;
    view.onError = [&](const QString &error) { errors += !error.isEmpty(); };
    view.play();
    bench.settle();
    QCOMPARE(errors, 1);
    QVERIFY(!view.isPlaying());
    view.open(QUrl::fromLocalFile(TEST_DATA "/../controls/tst_VideoView.cpp"));
    bench.settle();
    QCOMPARE(errors, 2);
    TestServer server;
    server.on("/text.txt", QByteArray(5000, 'x'));
    view.open(server.url("/text.txt")); // decoded as a film with a palette
    bench.settle();
    QCOMPARE(errors, 2);
    plat::Device::current().network = 0;
    QTest::failOnWarning(QRegularExpression("No file name")); // nothing looks for it among the files
    view.open(QUrl("http://127.0.0.1/film.mp4"));
    bench.settle();
    QCOMPARE(errors, 3);
}

void tst_VideoView::filmsLeadToNoOthers_data()
{
    QTest::addColumn<QByteArray>("bytes"); // FILM: the path of a film
    QTest::addColumn<bool>("isPlayed");
    const QByteArray xml = "<MPD xmlns='urn:mpeg:dash:schema:mpd:2011' profiles='urn:mpeg:dash:profile:full:2011' "
                           "type='static' mediaPresentationDuration='PT2S'><Period><AdaptationSet mimeType='video/mp4'>"
                           "<Representation id='1' bandwidth='1'><BaseURL>file://FILM</BaseURL></Representation>"
                           "</AdaptationSet></Period></MPD>";
    const QByteArray lines = "#EXTM3U\n#EXT-X-TARGETDURATION:2\n#EXTINF:2,\nfile://FILM\n#EXT-X-ENDLIST\n";
    const QByteArray tag("ID3\4\0\0\0\0\0\2--", 12);
    QFile film(TEST_DATA "/film.mp4"), tone(TEST_DATA "/tone.mp3");
    QVERIFY(film.open(QFile::ReadOnly) && tone.open(QFile::ReadOnly));
    QTest::newRow("XML") << xml << false;
    QTest::newRow("XML behind a blank") << '\n' + xml << false;
    QTest::newRow("XML behind a byte order mark") << "\xEF\xBB\xBF" + xml << false;
    QTest::newRow("XML behind a tag") << tag + xml << false;
    QTest::newRow("lines") << lines << false;
    QTest::newRow("lines behind a tag") << tag + lines << false;
    QTest::newRow("names") << QByteArray("ffconcat version 1.0\nfile other.mp4\n") << false;
    QTest::newRow("a film") << film.readAll() << true;
    QImage red(8, 8, QImage::Format_RGB32);
    red.fill(Qt::red);
    const auto size = [](const QByteArray &part, int base) { // the digits of a number
        return QByteArray(2, '\0') + char(part.size() / base) + char(part.size() % base);
    };
    const QByteArray picture = QByteArray("\0image/png\0\3\0", 13) + plat::png(red);
    const QByteArray cover = "APIC" + size(picture, 256) + QByteArray(2, '\0') + picture;
    QTest::newRow("a song with its cover")
        << QByteArray("ID3\3\0\0", 6) + size(cover, 128) + cover + tone.readAll() << true;
}

// A package may hold a list of films, and the list may name any film of the user.
void tst_VideoView::filmsLeadToNoOthers()
{
    QFETCH(QByteArray, bytes);
    const QTemporaryDir folder;
    QVERIFY(QFile::copy(TEST_DATA "/film.mp4", folder.filePath("other.mp4")));
    QFile file(folder.filePath("list.mp4"));
    QVERIFY(file.open(QFile::WriteOnly));
    file.write(bytes.replace("FILM", folder.filePath("other.mp4").toUtf8()));
    file.close();
    plat::Bench bench;
    VideoView &view = film(bench);
    int errors = 0;
    view.onError = [&](const QString &) { ++errors; };
    view.open(QUrl::fromLocalFile(file.fileName()));
    view.play();
    bench.settle();
    bench.step(0.3);
    bench.settle();
    QTEST(view.position() > 0.2, "isPlayed");
    QTEST(errors == 0, "isPlayed");
}

// Players look for the pictures "0.png", "1.png" and so on, which may be those of the user.
void tst_VideoView::namesAreNoPatterns()
{
    const QTemporaryDir folder;
    QImage photo(160, 120, QImage::Format_RGB32);
    photo.fill(Qt::green);
    QVERIFY(photo.save(folder.filePath("0.png")));
    plat::Bench bench;
    VideoView &view = film(bench);
    for (const QString name : {"%d.png", "영화 1.mp4"}) {
        QVERIFY(QFile::copy(TEST_DATA "/film.mp4", folder.filePath(name)));
        view.open(QUrl::fromLocalFile(folder.filePath(name)));
        bench.settle();
        QCOMPARE(view.length(), 2.0);
        QVERIFY(bench.pixel(160, 120).red() > 200);
    }
}

void tst_VideoView::filmWithoutFrameRate()
{
    constexpr int side = 16, size = side * side * 3 / 2;
    QByteArray film = "DKIF";
    QDataStream bytes(&film, QIODevice::Append);
    bytes.setByteOrder(QDataStream::LittleEndian);
    bytes << quint16(0) << quint16(32);
    bytes.writeRawData("I420", 4);
    bytes << quint16(side) << quint16(side) << 25 << 1 << 1 << 0; // one picture
    bytes << size << quint64(0);
    bytes.writeRawData(QByteArray(size, 'x'), size);
    QTemporaryFile file;
    QVERIFY(file.open() && file.write(film) == film.size() && file.flush());

    plat::Bench bench;
    VideoView &view = *bench.screen().add<VideoView>(QRectF(0, 0, 320, 240), true);
    int errors = 0;
    view.onError = [&](const QString &) { ++errors; };
    view.open(QUrl::fromLocalFile(file.fileName()));
    view.play();
    bench.settle();
    bench.step(0.3);
    bench.settle();
    QCOMPARE(errors, 1);
}

void tst_VideoView::buttons()
{
    plat::Bench bench;
    VideoView &view = film(bench, true);
    bench.settle();
    bench.tap(&view, {22, 218});
    QVERIFY(view.isPlaying());
    bench.tap(&view, {22, 218});
    QVERIFY(!view.isPlaying());
    bench.tap(&view, {180, 218}); // the middle of the slider
    QVERIFY(qAbs(view.position() - 1) < 0.1);
}

void tst_VideoView::withoutButtonsTouchesGoToTheViewAround()
{
    struct Pad : plat::View
    {
        using View::View;
        QString heard;
        void touchBegan(const plat::Fingers &) override { heard += 'b'; }
        void touchEnded(const plat::Fingers &) override { heard += 'e'; }
    };
    plat::Bench bench;
    auto *pad = bench.screen().add<Pad>(QRectF(0, 0, 320, 240));
    auto *view = pad->add<VideoView>(pad->bounds(), false);
    view->takesTouches = true; // as for a gesture on it
    bench.tap(view);
    QCOMPARE(pad->heard, "be");
}

void tst_VideoView::handlerMayOpenAnother()
{
    plat::Bench bench;
    VideoView &view = film(bench);
    int ends = 0;
    view.onEnd = [&, word = QString("end")] {
        view.open(QUrl::fromLocalFile(TEST_DATA "/film.mp4"));
        view.play();
        ends += word == "end";
    };
    view.play();
    for (int i = 0; i < 2; ++i) {
        bench.settle();
        bench.step(2.1);
    }
    QCOMPARE(ends, 2);
}

static const TestCase s_case = testCase<tst_VideoView>();

#include "tst_VideoView.moc"
