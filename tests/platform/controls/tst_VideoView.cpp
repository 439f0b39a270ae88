#include "platform/controls/VideoView.h"
#include "support/Bench.h"
#include "support/TestCase.h"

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
    view.open(QUrl::fromLocalFile(TEST_DATA "/../CMakeLists.txt")); // decoded as a film with a palette
    bench.settle();
    QCOMPARE(errors, 2);
    plat::Device::current().network = 0;
    view.open(QUrl("http://127.0.0.1/film.mp4"));
    bench.settle();
    QCOMPARE(errors, 3);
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
