/*
 * Checks how pictures are loaded into image views: how many loads run at once, which request wins,
 * what is kept and when the default image stands in. The tests add views to the bench's screen,
 * start loads with ImageLoader::setImageURL and run the bench until they are done. They then look
 * at the colour of one pixel and at the number of requests the server recorded, which tells a kept
 * picture from one fetched again.
 */
#include "foundation/io/ImageLoader.h"
#include "platform/controls/ImageView.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Net.h"
#include "support/Bench.h"
#include "support/TestCase.h"
#include "support/TestServer.h"

#include <QElapsedTimer>
#include <QTest>

#include <atomic>

namespace {

// One colour fills the whole image, so the corner pixel that shown reads stands for all of it.
QImage colored(const QColor &color, int side = 4)
{
    QImage image(side, side, QImage::Format_ARGB32);
    image.fill(color);
    return image;
}

TestServer::Reply png(const QColor &color, int side = 4)
{
    return {plat::png(colored(color, side)), "image/png"};
}

} // namespace

// Pictures from the web in image views.
class tst_ImageLoader : public QObject
{
    Q_OBJECT

private slots:
    void init() { m_pBench = std::make_unique<plat::Bench>(); }
    void cleanup()
    {
        // Lets loads that still run come to their end while the bench exists. forget then sets the
        // list of requests back, because the tests count them.
        m_pBench->settle();
        m_pBench.reset();
        m_server.forget();
    }
    void twoAtATime();
    void newerRequestCounts();
    void emptyAddressDropsTheLoad();
    void tellsWhatItShows();
    void keepsByWholeAddress();
    void picturesOfMembersStayInTheirApp();
    void defaultImage_data();
    void defaultImage();

private:
    plat::ImageView *addView() { return m_pBench->screen().add<plat::ImageView>(QRectF(0, 0, 10, 10)); }
    // The colour that a view shows. No colour: it shows nothing.
    static QColor shown(const plat::ImageView *view)
    {
        const QImage image = view->picture().image;
        return image.isNull() ? QColor() : image.pixelColor(0, 0);
    }

    std::unique_ptr<plat::Bench> m_pBench;
    TestServer m_server;
};

void tst_ImageLoader::twoAtATime()
{
    // The first one never ends. The second runs beside it, and the third waits for the second.
    QElapsedTimer watch;
    watch.start();
    // Stays at -1 if the third picture is never asked for, which fails the last check too.
    std::atomic<qint64> thirdAsked = -1;
    m_server.on("/one", TestServer::Reply::fault(TestServer::Reply::Silent));
    m_server.on("/two", png(Qt::red).late(0.3));
    m_server.on("/three", [&](const TestServer::Request &) {
        thirdAsked = watch.elapsed();
        return png(Qt::red);
    });
    QList<plat::ImageView *> views;
    for (const QString path : {"/one", "/two", "/three"}) {
        views << addView();
        ImageLoader::setImageURL(views.last(), m_server.url(path));
    }
    // Runs in short slices with a limit of 20 seconds, because the first load never ends by
    // itself.
    while (shown(views[2]) != QColor(Qt::red) && !watch.hasExpired(20000))
        m_pBench->settle(0.05);
    // Ends the silent request so that the bench can settle. The server has to be revived, as later
    // tests use the same one.
    m_server.die();
    m_pBench->settle();
    m_server.revive();
    QCOMPARE(shown(views[1]), QColor(Qt::red));
    QCOMPARE(shown(views[2]), QColor(Qt::red));
    // The second reply takes 300 ms and the third request must wait for it; 250 leaves room for
    // coarse timers.
    QVERIFY(thirdAsked >= 250);
}

void tst_ImageLoader::newerRequestCounts()
{
    m_server.on("/slow", png(Qt::red).late(0.3));
    m_server.on("/fast", png(Qt::blue));
    plat::ImageView *view = addView();
    ImageLoader::setImageURL(view, m_server.url("/slow"));
    ImageLoader::setImageURL(view, m_server.url("/fast"));
    // The slow red picture arrives after the blue one, but the view has moved on and must not
    // change back.
    m_pBench->settle();
    QCOMPARE(shown(view), QColor(Qt::blue));

    // A picture that came too late is kept all the same.
    ImageLoader::setImageURL(view, m_server.url("/slow"));
    // Checked without settling: a kept picture is shown at once, and the number of requests stays
    // at 2.
    QCOMPARE(shown(view), QColor(Qt::red));
    QCOMPARE(m_server.requests().size(), 2);
}

void tst_ImageLoader::emptyAddressDropsTheLoad()
{
    m_server.on("/red", png(Qt::red));
    plat::ImageView *view = addView(), *gone = addView();
    int calls = 0;
    for (plat::ImageView *one : {view, gone})
        ImageLoader::setImageURL(one, m_server.url("/red"), {}, [&](const QImage &) { ++calls; });
    // One load is dropped by an empty address, the other by removing its view. In both cases the
    // callback must stay silent.
    ImageLoader::setImageURL(view, {});
    gone->remove();
    m_pBench->step();
    m_pBench->settle();
    QCOMPARE(shown(view), QColor());
    QCOMPARE(calls, 0);
}

void tst_ImageLoader::tellsWhatItShows()
{
    m_server.on("/red", png(Qt::red, 6));
    plat::ImageView *view = addView();
    QStringList paths{"/red", "/red", "/missing"}; // fetched, kept, failed
    QList<int> widths;
    ImageLoader::Done next;
    // Captures itself by reference to start the next load from within the callback, so it has to
    // live until the last one is done.
    next = [&](const QImage &image) {
        widths << image.width();
        if (!paths.isEmpty())
            ImageLoader::setImageURL(view, m_server.url(paths.takeFirst()), {}, next);
    };
    ImageLoader::setImageURL(view, m_server.url(paths.takeFirst()), {}, next);
    m_pBench->settle();
    // A side of 6 for the fetched and the kept picture; the failed load without a default image
    // passes a null image, whose width is 0.
    QCOMPARE(widths, QList<int>({6, 6, 0}));
}

void tst_ImageLoader::keepsByWholeAddress()
{
    // The same file name in two folders: keeping pictures by name alone would show red in both
    // views.
    m_server.on("/a/icon.png", png(Qt::red));
    m_server.on("/b/icon.png", png(Qt::blue));
    plat::ImageView *first = addView(), *second = addView();
    ImageLoader::setImageURL(first, m_server.url("/a/icon.png"));
    ImageLoader::setImageURL(second, m_server.url("/b/icon.png"));
    m_pBench->settle();
    QCOMPARE(shown(first), QColor(Qt::red));
    QCOMPARE(shown(second), QColor(Qt::blue));
}

void tst_ImageLoader::picturesOfMembersStayInTheirApp()
{
    m_server.on("/login", TestServer::Reply("").with("Set-Cookie", "member=1"));
    m_server.on("/members/*", [](const TestServer::Request &request) {
        return request.header("Cookie") == "member=1" ? png(Qt::red) : TestServer::Reply::failure(403);
    });
    QList<plat::ImageView *> views;
    {
        const plat::Net::AppScope shop("shop");
        plat::Net::send({.url = m_server.url("/login")});
        // Only two loads run at once, so the third is sent after the scope has ended. It still has
        // to carry the cookie of the app that asked for it.
        for (const QString path : {"/members/1", "/members/2", "/members/3"}) { // the last one waits
            views << addView();
            ImageLoader::setImageURL(views.last(), m_server.url(path));
        }
    }
    m_pBench->settle();
    for (const plat::ImageView *view : std::as_const(views))
        QCOMPARE(shown(view), QColor(Qt::red));

    const plat::Net::AppScope game("game");
    plat::ImageView *strange = addView();
    // The picture is already kept for the other app, but it must not be shown here, and a new
    // request lacks the cookie and gets 403.
    ImageLoader::setImageURL(strange, m_server.url("/members/1"));
    m_pBench->settle();
    QCOMPARE(shown(strange), QColor());
}

void tst_ImageLoader::defaultImage_data()
{
    QTest::addColumn<QString>("path");
    // 2 means that the failure was not kept and the second view asked again; 1 means that "no
    // picture" was kept as an answer.
    QTest::addColumn<int>("requests"); // for two views, one after the other
    QTest::newRow("a failure is tried again") << "/missing.png" << 2;
    QTest::newRow("so is what is no picture") << "/text.png" << 2;
    QTest::newRow("a single point stands for no picture") << "/point.png" << 1;
    // The reply is empty, which would otherwise count as a failure, so here the name decides.
    QTest::newRow("so does this name") << "/iconEmpty" << 1;
}

void tst_ImageLoader::defaultImage()
{
    QFETCH(QString, path);
    m_server.on("/text.png", TestServer::Reply("no picture"));
    // A valid red picture of one point: green in the view shows that the default image took its
    // place.
    m_server.on("/point.png", png(Qt::red, 1));
    m_server.on("/iconEmpty", TestServer::Reply(""));
    for (int i = 0; i < 2; ++i) {
        plat::ImageView *view = addView();
        ImageLoader::setImageURL(view, m_server.url(path), colored(Qt::green));
        m_pBench->settle();
        QCOMPARE(shown(view), QColor(Qt::green));
    }
    QTEST(int(m_server.requests().size()), "requests");
}

static const TestCase s_case = testCase<tst_ImageLoader>();
#include "tst_ImageLoader.moc"
