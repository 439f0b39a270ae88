/*
 * Opens a chart, a map or a web page over a root controller of known orientation, then checks what
 * is drawn, how the device turns and how the screen goes away. An Opener sets up the root and a
 * small form; its show() opens one kind of screen and lets it settle, and its static helpers then
 * read from whichever controller is on top. The functions that draw charts and maps are handed
 * over through the shared ScreenParts instance. Web pages come from a TestServer, whose record of
 * requests tells whether an address was really fetched.
 */
#include "engine/roles/FormOpener.h"
#include "engine/widget/action/Action.h"
#include "host/ChartViewController.h"
#include "host/HostStart.h"
#include "host/ScreenParts.h"
#include "platform/controls/Label.h"
#include "platform/controls/WebView.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "support/TestServer.h"

#include <QTemporaryFile>
#include <QTest>

// The screens for a chart, a map and a web page.
class tst_ClosableScreen : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { startHost(); }
    // Runs after each data row as well. The functions set in opensAndCloses() hold references to
    // its locals, so they must not stay in the shared instance once it returns.
    void cleanup() { ScreenParts::instance() = {}; }
    void opensAndCloses_data();
    void opensAndCloses();
    void staysAwayWithoutItsPart();
    void webAddress_data();
    void webAddress();
    void pageLeadsOn_data();
    void pageLeadsOn();
};

namespace {

// Allows a single orientation, so that a turn of the device can be put down to the screen above,
// and the turn back to its closing.
class Below : public plat::Controller
{
public:
    explicit Below(bool isLandscape) : m_bLandscape(isLandscape) {}
    int orientations() const override { return m_bLandscape ? Landscape : Portrait; }

private:
    bool m_bLandscape;
};

// A form whose button names a list, and the screen from which the others are opened.
struct Opener : TestForm
{
    explicit Opener(bool isLandscape = false) : below(std::make_shared<Below>(isLandscape))
    {
        // The list that CHART refers to by name. The chart's drawing function is handed both,
        // which gives "LIST by CHART".
        add<Action>("LIST");
        sample::Action description;
        description.attrib.name = "CHART";
        description.attrib.refName = "LIST";
        button = add<Action>(description);
        plat::Controller::setRoot(below);
    }
    // The body runs before the members and the TestForm base are destroyed, so the root is taken
    // away while the form still exists.
    ~Opener() { plat::Controller::setRoot(nullptr); }

    void show(const QString &kind, const QString &address = {})
    {
        if (kind == "chart")
            ChartViewController::open(*button);
        else if (kind == "map")
            FormOpener::sharedInstance()->openMap(address, *below);
        else
            FormOpener::sharedInstance()->openPage(address, *below);
        settle();
    }
    void settle()
    {
        bench.settle(30);
        bench.step(1);
    }
    // These helpers rely on the order of the views: the content is the first in the room and the
    // failure label the last. A view of another type makes the cast to a reference throw.
    static const plat::View &room() { return *plat::Controller::top()->view()->views().at(0); }
    static plat::View *content() { return room().views().front(); }
    static bool tellsOfFailure() { return !dynamic_cast<plat::Label &>(*room().views().back()).isHidden(); }
    static plat::WebView &page() { return dynamic_cast<plat::WebView &>(*content()); }
    static QString pageText() { return page().read("document.body.innerText").toString(); }

    std::shared_ptr<Below> below;
    Action *button;
};

} // namespace

void tst_ClosableScreen::opensAndCloses_data()
{
    QTest::addColumn<QString>("kind");
    QTest::addColumn<bool>("fromLandscape");
    QTest::addColumn<QRectF>("room");
    QTest::addColumn<QString>("drawn");
    // Upright, the room ends at 91 + 716 = 807. On its side it ends at 44 + 346 = 390, which is
    // the width of the upright room.
    const QRectF upright(0, 47 + 44, 390, 716), wide(47, 44, 750, 346);
    QTest::newRow("a chart turns the device") << "chart" << false << wide << "LIST by CHART";
    QTest::newRow("a chart over a landscape form") << "chart" << true << wide << "LIST by CHART";
    QTest::newRow("a map") << "map" << false << upright << "서울 중구";
    QTest::newRow("a map turns the device back") << "map" << true << upright << "서울 중구";
}

void tst_ClosableScreen::opensAndCloses()
{
    QFETCH(QString, kind);
    QFETCH(bool, fromLandscape);
    QFETCH(QRectF, room);
    Opener opener(fromLandscape);
    QString drawn;
    const auto draw = [&](plat::View &place, const QString &what) {
        place.add<plat::View>(place.bounds())->setBackground(Qt::green);
        // Adds to the text instead of setting it, so a place that is drawn twice fails the
        // comparison.
        drawn += what;
    };
    ScreenParts::instance().drawMap = draw;
    ScreenParts::instance().drawChart = [&](plat::View &place, CAtom &list, Action &button) {
        draw(place, list.getProperVar() + " by " + button.getProperVar());
    };
    opener.show(kind, "서울 중구");
    QTEST(drawn, "drawn");
    // Turns null when the view is deleted, so the last check sees that the content is destroyed
    // and not merely hidden.
    const QPointer<plat::View> content = opener.content();
    QCOMPARE(QRectF(content->map({0, 0}, nullptr), content->bounds().size()), room);
    QCOMPARE(opener.bench.pixel(room.right() - 2, room.bottom() - 2), QColor(Qt::green));

    // The middle of the 44 high strip above the room, at its right end: upright (390 - 22, 91 -
    // 22) = (368, 69).
    plat::Screen::press(room.topRight() - QPointF(22, 22));
    plat::Screen::release();
    opener.bench.step(1);
    QCOMPARE(plat::Controller::top(), opener.below.get());
    QCOMPARE(plat::Device::current().landscape, fromLandscape);
    QVERIFY(!content);
}

void tst_ClosableScreen::staysAwayWithoutItsPart()
{
    Opener opener;
    for (const char *kind : {"chart", "map"}) {
        opener.show(kind, "Seoul");
        QCOMPARE(plat::Controller::top(), opener.below.get());
    }
}

void tst_ClosableScreen::webAddress_data()
{
    QTest::addColumn<QString>("address"); // HOST: the server, FILE: a file of the device
    QTest::addColumn<bool>("loads");
    QTest::newRow("whole") << "http://HOST/news?a=1" << true;
    QTest::newRow("as people type it") << " HOST/news " << true;
    QTest::newRow("in capitals") << "HTTP://HOST/news" << true;
    QTest::newRow("a file") << "file://FILE" << false;
    // This script and the page below name the server's /news, so running either would show up as a
    // request.
    QTest::newRow("a script") << "javascript:location='http://HOST/news'" << false;
    QTest::newRow("a page in the address") << "data:text/html,<img src='http://HOST/news'>" << false;
    QTest::newRow("another protocol") << "ftp://HOST/news" << false;
    QTest::newRow("no address at all") << "two words" << false;
    QTest::newRow("a server that hangs up") << "HOST/dropped" << false;
}

void tst_ClosableScreen::webAddress()
{
    QFETCH(QString, address);
    QFETCH(bool, loads);
    TestServer server;
    server.on("/news", "<h1>News</h1>");
    server.on("/dropped", TestServer::Reply::fault(TestServer::Reply::Dropped));
    QTemporaryFile file;
    // Flushed, so that the text is on disk and could be displayed if the address were let through.
    QVERIFY(file.open() && file.write("News") && file.flush());
    Opener opener;
    opener.show("web", address.replace("HOST", QUrl(server.url()).authority()).replace("FILE", file.fileName()));
    // The dropped request goes to /dropped, so the count for /news is 0 there too.
    QCOMPARE(server.requests("/news").size(), loads ? 1 : 0);
    QCOMPARE(opener.tellsOfFailure(), !loads);
    if (loads)
        QCOMPARE(opener.pageText(), "News");
}

void tst_ClosableScreen::pageLeadsOn_data()
{
    QTest::addColumn<QString>("target");
    QTest::addColumn<QString>("text");
    // The targets are JavaScript expressions, which is why the addresses carry quotes of their
    // own.
    QTest::newRow("to another page") << "'/second'"
                                     << "second";
    QTest::newRow("not to one that it makes itself") << "URL.createObjectURL(new Blob(['made'], {type: 'text/html'}))"
                                                     << "first";
    QTest::newRow("not to another app") << "'tel:114'"
                                        << "first";
}

void tst_ClosableScreen::pageLeadsOn()
{
    QFETCH(QString, target);
    TestServer server;
    server.on("/first", "first");
    server.on("/second", "second");
    Opener opener;
    opener.show("web", server.url("/first"));
    opener.page().run("location = " + target);
    opener.settle();
    QTEST(opener.pageText(), "text");
    // A target that is not followed leaves the first page in place and does not count as a
    // failure.
    QVERIFY(!opener.tellsOfFailure());
}

static const TestCase s_case = testCase<tst_ClosableScreen>();

#include "tst_ClosableScreen.moc"
