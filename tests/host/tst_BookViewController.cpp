/*
 * Installs sample books and checks how they open, turn, lie on the screen and close. Most tests
 * read fourPages(), whose scripts write "+n" when page n opens and "-n" when it closes, so log()
 * tells which pages really ran and in which order. Reader installs the package, presents it and
 * offers swipes and taps, which end with a step that lets the turn finish. Beside the page in view
 * the book keeps a prepared neighbour, which must not run its scripts before it is turned to.
 */
#include "book/BookPage.h"
#include "book/EBookNavigationBar.h"
#include "book/FolbryPageManager.h"
#include "book/PageDialogView.h"
#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/document/VudirERer.h"
#include "engine/widget/CAtom.h"
#include "foundation/io/FileLib.h"
#include "host/AppViewController.h"
#include "host/BookViewController.h"
#include "host/HostStart.h"
#include "host/ModelViewController.h"
#include "platform/io/Defaults.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Keys.h"
#include "platform/scroll/ScrollView.h"
#include "samples/widgets/Shapes.h"
#include "samples/widgets/WebPages.h"
#include "samples/writer/Animation.h"
#include "samples/writer/Book.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "support/TestServer.h"
#include "support/ViewsIn.h"
#include "widgets/shape/ShapeClasses.h"
#include "widgets/web/WebClasses.h"

#include <QDirIterator>
#include <QTest>

// A book is opened, read and closed.
class tst_BookViewController : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase()
    {
        TestForm::registerClasses();
        registerShapeClasses();
        registerWebClasses();
        startHost();
    }
    void swipes_data();
    void swipes();
    void cancelledSwipe();
    void movesByCode();
    void pageTakesNoTapsBeforeItStarts();
    void animationTurnsThePage();
    void keepsANeighbour();
    void navigationBar();
    void alignment_data();
    void alignment();
    void centredPageKeepsItsBottomBar();
    void stripsGoUpWithThePage();
    void pageInFrontOfTheBook();
    void footOfThePageMaster();
    void closes_data();
    void closes();
    void webPagesLoadOnce();
    void insideAFormApp();
    void damaged_data();
    void damaged();
    void hostilePackage_data();
    void hostilePackage();
};

namespace {

using Files = QMap<QString, QByteArray>;
constexpr QColor paper(0, 0, 200);

// A book whose pages have the colour of the master, and note in the global value LOG when they open and close.
sample::Book fourPages(QSize size = {480, 800}, unsigned flags = 0)
{
    sample::Book book;
    book.frame.size = size;
    book.frame.flags = flags | sample::Book::navigationBar;
    sample::Form master;
    master.page().look.color = int(paper.rgba());
    // number() reads this title once it is filled in, such as "2/4" for the second of four pages.
    // It stands on the master, so it also proves that the master follows the turn.
    master.add<sample::Square>("NUMBER", {20, 20, 200, 40}).attrib.title = "<#>/<##>";
    auto &close = master.add<sample::Action>("CLOSE", {300, 20, 100, 40});
    close.attrib.action = sample::ActionAttrib::Close;
    book.setMaster(std::move(master));
    // Page n gets its number through arg(), which fills both %1: page 2 notes +2 and -2, so a
    // swipe from the first page to the second gives "+1-1+2".
    for (int number = 1; number <= 4; ++number) {
        sample::Form page;
        page.page().look.color = 0;
        page.add<sample::Action>("LAST", {20, 80, 100, 40});
        page.script.text = QString(R"(
            on open() { Global("LOG") = Global("LOG") & "+%1"; }
            on close() { Global("LOG") = Global("LOG") & "-%1"; }
            on LAST.click() { form.200("page4"); })")
                               .arg(number);
        book.add(std::move(page));
    }
    return book;
}

// An app whose one form has a button that opens page 3 of the book "안내".
sample::Package formApp(const Files &book)
{
    sample::Form form("Shelf");
    auto &read = form.add<sample::Action>("READ");
    read.attrib.action = sample::ActionAttrib::OpenForm;
    read.attrib.options = sample::ActionAttrib::FormInput;
    read.attrib.formName = "안내.QEB";
    read.attrib.bookPageNumber = "3";
    sample::Package package;
    package.name = "Shelf";
    package.add("Shelf", form);
    package.files["안내.QEB"] = sample::zip(book);
    return package;
}

// An installed app or book, open on the screen.
struct Reader
{
    // The alignment is stored before the controller is made, so that the first page already comes
    // up with it. A package that cannot be installed ends the whole test program.
    explicit Reader(sample::Package package, int align = FolbryPageViewController::Center)
    {
        package.id = "app";
        const QString path = plat::Device::temporary() + "/app.apk";
        FileLib::makeFile(path, package.file());
        if (!AppManager().install(path))
            qFatal("The app cannot be installed");
        plat::Defaults::set("PageScreenAlign", align);
        setting = AppManager().getInstalledApp("app");
        plat::Controller::setRoot(std::make_shared<plat::Controller>());
        plat::Controller::root()->present(std::make_shared<AppViewController>(setting), false);
        bench.step(2);
    }
    explicit Reader(const sample::Book &book = fourPages(), int align = FolbryPageViewController::Center)
        : Reader(book.package("app", "Book"), align)
    {}
    ~Reader()
    {
        plat::Controller::setRoot(nullptr);
        bench.step();
    }

    // Null unless a book is on top. pages(), and with it ofMaster() and number(), uses the result
    // unchecked, so they need an open book; form() goes through formOf() and also serves an
    // ordinary form.
    static BookViewController *book() { return dynamic_cast<BookViewController *>(plat::Controller::top()); }
    static FolbryPageManager &pages() { return book()->pageManager(); }
    static ModelViewController *form() { return ModelViewController::formOf(plat::Controller::top()); }
    static CAtom *ofMaster(const QString &name) { return pages().pageMasterInfo()->getAtomByVaName(name); }
    static QString number() { return ofMaster("NUMBER")->getContentString(false); }
    static EBookNavigationBar *bar() { return viewIn<EBookNavigationBar>(form()->view()); }
    // Comes from the setting, not from the book, so it can still be read after the book has
    // closed.
    QString log() const { return setting->globalInfo()->lookupGlobalInfo("LOG"); }

    // A negative distance leads to the next page, a positive one back. Tests that want a turn to
    // be given up drag by 60 in a time of 1, which is too little to turn the page.
    void swipe(double by, double seconds = 0.3)
    {
        bench.drag(book()->view(), {by, 0}, seconds);
        bench.step(1);
    }
    void tap(plat::View *view)
    {
        bench.tap(view);
        bench.step(1);
    }
    void tapWidget(const QString &name) { tap(form()->document()->getAtomByVaName(name)->getAtomView()); }
    void tapBar(int tag) { tap(bar()->tagged(1)->tagged(tag)); }

    plat::Bench bench;
    std::shared_ptr<AppSetting> setting;
};

} // namespace

void tst_BookViewController::swipes_data()
{
    QTest::addColumn<int>("animationWord");
    QTest::addColumn<QList<int>>("ways");
    QTest::addColumn<QString>("number");
    QTest::addColumn<QString>("log");
    QTest::newRow("forth") << 0 << QList{-180} << "2/4"
                           << "+1-1+2";
    QTest::newRow("forth and back") << 0 << QList{-180, 180} << "1/4"
                                    << "+1-1+2-2+1";
    QTest::newRow("nothing before the first page") << 0 << QList{180} << "1/4"
                                                   << "+1";
    // Three swipes reach page 4; the fourth finds nothing and must neither close nor reopen the
    // last page, so the log ends with +4.
    QTest::newRow("nothing after the last") << 0 << QList{-180, -180, -180, -180} << "4/4"
                                            << "+1-1+2-2+3-3+4";
    QTest::newRow("the frame forbids it") << 2049 << QList{-180} << "1/4"
                                          << "+1";
}

void tst_BookViewController::swipes()
{
    QFETCH(int, animationWord);
    QFETCH(QList<int>, ways);
    sample::Book book = fourPages();
    book.frame.animation = animationWord;
    Reader reader(book);
    for (const int way : ways)
        reader.swipe(way);
    QTEST(reader.number(), "number");
    QTEST(reader.log(), "log");
    QCOMPARE(reader.setting->bookmarkManager()->GetRecentPageNumber("Book"), reader.pages().currentPage());
}

void tst_BookViewController::cancelledSwipe()
{
    Reader reader;
    const QImage before = plat::Screen::picture();
    reader.swipe(-60, 1);
    QVERIFY(reader.form()->isOpen());
    QCOMPARE(plat::Screen::picture(), before); // with the master, and its own number

    reader.swipe(-180);
    // At page 2 the neighbour is page 3. The given-up swipe shows it without running its scripts,
    // and the full swipe that follows must use the same object instead of a new one.
    const BookPage *neighbour = reader.pages().bufferPageViewcontroller();
    reader.swipe(-60, 1);
    QVERIFY(!reader.log().contains('3')); // the page waits, neither started nor closed
    reader.swipe(-180);
    QCOMPARE(reader.pages().pCurrentPageViewController(), neighbour);
    QVERIFY(reader.log().endsWith("-2+3"));
}

void tst_BookViewController::movesByCode()
{
    Reader reader;
    PageTurner &turner = *reader.form()->pPageManager();
    // From page 1: 0 and 5 lie outside the book of four, and 1 is the page in view already.
    for (const int page : {0, 1, 5})
        QVERIFY(!turner.moveToPage(page));
    QVERIFY(!turner.movePrevPage());
    QVERIFY(turner.moveNextPage());
    QVERIFY(!turner.moveNextPage()); // while the first move runs
    reader.bench.step(1);
    QCOMPARE(reader.number(), "2/4");

    QVERIFY(turner.movePrevPage());
    reader.bench.step(0.1);
    QVERIFY(turner.moveToPage(3)); // takes the place of that move
    reader.bench.step(1);
    QCOMPARE(reader.number(), "3/4");
    // The three are +1, +2 and +3. Page 1, on its way back in when the jump came, was never
    // started again, or there would be four.
    QCOMPARE(reader.log().count('+'), 3);

    reader.tapWidget("LAST");
    QCOMPARE(reader.number(), "4/4");
}

void tst_BookViewController::pageTakesNoTapsBeforeItStarts()
{
    sample::Form page;
    page.add<sample::Action>("LEAVE", {0, 200, 480, 200}).attrib.action = sample::ActionAttrib::CloseUnasked;
    sample::Book book = fourPages();
    book.add(std::move(page));
    Reader reader(book);
    QVERIFY(reader.pages().moveToPage(5));
    reader.bench.step(0.2);
    // The press falls 0.2 into the turn. If the wide button took it, the book would already be
    // gone at the first check; later the same button does close it.
    plat::Screen::press({300, 350});
    plat::Screen::release();
    reader.bench.step(2);
    QVERIFY(reader.book());
    reader.tapWidget("LEAVE");
    QVERIFY(!reader.book());
}

void tst_BookViewController::animationTurnsThePage()
{
    sample::Form page;
    page.add<sample::Square>("LOGO");
    sample::Animation turn = sample::rotate(90);
    turn.target = "LOGO";
    turn.trigger = sample::Animation::FormOpens;
    // The animation starts as the page opens and then turns to page 2. After a step of 1 the
    // number is still 5/5; after 2 more it is 2/5.
    turn.movePage = 2;
    page.animations.push_back(turn);
    page.versions["_Animation"] = 113;
    sample::Book book = fourPages();
    book.add(std::move(page));

    Reader reader(book);
    QVERIFY(reader.pages().moveToPage(5));
    reader.bench.step(1);
    QCOMPARE(reader.number(), "5/5");
    reader.bench.step(2);
    QCOMPARE(reader.number(), "2/5");
}

void tst_BookViewController::keepsANeighbour()
{
    Reader reader;
    // The jumps follow one another from page 1, and the neighbour lies in the direction of the
    // move: 1 to 2 prepares 3, 4 to 3 prepares 2. At either end only one side is left, so 2 to 4
    // prepares 3 and 3 to 1 prepares 2.
    for (const auto &[page, neighbour] : {std::pair(2, 3), {4, 3}, {3, 2}, {1, 2}}) {
        QVERIFY(reader.pages().moveToPage(page));
        reader.bench.step(1);
        QCOMPARE(reader.pages().bufferPageViewcontroller()->pageNumber(), neighbour);
    }
    plat::Calls::tell("deviceTurned", {}); // the neighbour has read no form yet
    plat::Calls::tell("networkChanged", {});
}

void tst_BookViewController::navigationBar()
{
    enum Tag { Previous = 1, List, Next };
    Reader reader;
    reader.tapBar(Next);
    reader.tapBar(Next);
    reader.tapBar(Previous);
    QCOMPARE(reader.number(), "2/4");

    reader.tapBar(List);
    plat::Screen::press({370, 200}); // a swipe beside the list only closes it
    plat::Screen::move({20, 200});
    plat::Screen::release();
    reader.bench.step(1);
    QCOMPARE(reader.number(), "2/4");
    QVERIFY(!viewIn<PageDialogView>(reader.form()->view()));
    reader.tapBar(List);
    // The height is 55 + 3.5 * 30 = 160, the middle of the fourth row of 30 below a start of 55,
    // so page 4 is chosen.
    reader.bench.tap(viewIn<PageDialogView>(reader.form()->view())->dialogView(), {100, 55 + 3.5 * 30});
    reader.bench.step(1);
    QCOMPARE(reader.number(), "4/4");
    QVERIFY(!viewIn<PageDialogView>(reader.form()->view()));

    // The short swipe pulls page 3 into view while the bar is open. The bar is then closed on page
    // 4, and page 3 must take that over when it comes.
    reader.swipe(60, 1); // the neighbour has had an open bar
    reader.tap(reader.bar()->tagged(0));
    reader.swipe(180);
    QCOMPARE(reader.number(), "3/4");
    QVERIFY(reader.bar()->getHidden());
}

// Upright there is room from 47 to 807, in landscape from 47 to 353. Pages lose 47 units to the status bar.
void tst_BookViewController::alignment_data()
{
    QTest::addColumn<int>("align");
    QTest::addColumn<QSize>("size");
    QTest::addColumn<bool>("isLandscape");
    QTest::addColumn<QRect>("seen");
    const QSize low(390, 47 + 501), tall(390, 47 + 1520), wide(47 + 612, 844);
    QTest::newRow("top, short") << 0 << low << false << QRect(0, 47, 390, 501);
    // The page uses 501 of the 760; half of the remaining 259 lies above it, hence 129.
    QTest::newRow("centre, short") << 1 << low << false << QRect(0, 47 + 129, 390, 501);
    // Full fits width and height separately, so the page may lose its proportions.
    QTest::newRow("full, short") << 2 << low << false << QRect(0, 47, 390, 760);
    QTest::newRow("top, tall: it scrolls") << 0 << tall << false << QRect(0, 47, 390, 1520);
    // To fit 1520 into 760 the page shrinks to one half, so 390 becomes 195, and (390 - 195) / 2 =
    // 97.5 rounds to a left edge of 98.
    QTest::newRow("centre, tall") << 1 << tall << false << QRect(98, 47, 195, 760);
    QTest::newRow("full, tall") << 2 << tall << false << QRect(0, 47, 390, 760);
    QTest::newRow("an unknown value") << 7 << low << false << QRect(0, 47, 390, 501);
    // The page is given upright, 659 by 844, and lies on its side: 612 of height go into 306,
    // again one half, so 844 becomes 422 with 211 free at each side.
    QTest::newRow("centre, landscape") << 1 << wide << true << QRect(211, 47, 422, 306);
    QTest::newRow("full, landscape") << 2 << wide << true << QRect(0, 47, 844, 306);
}

void tst_BookViewController::alignment()
{
    QFETCH(int, align);
    QFETCH(QSize, size);
    QFETCH(bool, isLandscape);
    QFETCH(QRect, seen);
    Reader reader(fourPages(size, isLandscape ? sample::Frame::Horizontal : 0u), align);
    QCOMPARE(plat::Device::current().landscape, isLandscape);
    reader.swipe(-300);
    QCOMPARE(reader.number(), "2/4");
    const plat::View *page = reader.form()->document()->getUIView(0);
    const QRectF place(page->map({0, 0}, nullptr), page->map(page->bounds().bottomRight(), nullptr));
    QCOMPARE(QRect(place.topLeft().toPoint(), place.size().toSize()), seen);
    // A tall page runs out of the scroll view, so the pixels are taken where page and view
    // overlap.
    const QRect shown = seen & reader.form()->scrollView()->frame().toRect();
    QCOMPARE(reader.bench.pixel(shown.left() + 2, shown.top() + 2), paper);
    QCOMPARE(reader.bench.pixel(shown.left() + 2, shown.bottom() - 2), paper);           // no strip hides any of it
    QVERIFY(reader.form()->scrollView()->frame().bottom() <= (isLandscape ? 353 : 807)); // nothing shows below the room
    reader.tapBar(3);
    QCOMPARE(reader.number(), "3/4");
}

void tst_BookViewController::centredPageKeepsItsBottomBar()
{
    sample::Book book = fourPages({390, 500});
    book.frame.bottomBarStart = 440;
    book.frame.bottomBarEnd = 500;
    Reader reader(book);
    // The bar takes 440 to 500 of the page, so it is 60 high. It stands at the foot of the room,
    // 807 - 60 = 747, although the centred page itself ends higher.
    QCOMPARE(reader.form()->view()->tagged(FormController::barTag)->frame(), QRectF(0, 807 - 60, 390, 60));
}

void tst_BookViewController::stripsGoUpWithThePage()
{
    Reader reader(fourPages({390, 47 + 501}));
    const plat::View *strip = reader.form()->view()->tagged(FolbryPageViewController::stripTag);
    const double page = reader.form()->scrollView()->frame().top(), end = strip->frame().bottom();
    QCOMPARE(end, page);
    const int lift = reader.form()->moveViewPosition(500, 300); // above the keyboard
    // Without a lift above 0 the two comparisons that follow would also pass if nothing had moved.
    QVERIFY(lift > 0);
    QCOMPARE(reader.form()->scrollView()->frame().top(), page - lift);
    QCOMPARE(strip->frame().bottom(), end - lift);
}

// Such as the answers to a quiz, which a button opens.
void tst_BookViewController::pageInFrontOfTheBook()
{
    sample::Form answers;
    answers.page().look.color = int(paper.rgba());
    answers.add<sample::Square>("FOOT", {0, 760, 480, 40});
    sample::Book book = fourPages();
    book.add(std::move(answers));
    Reader reader(book);
    // Opened by its model name, the page comes as a plain form and not as a book, so it has to
    // bring its own paper. Its content must reach 800, the end of FOOT at 760 + 40.
    QVERIFY(ModelViewController::openModel({.model = "page5.QEBP", .appSetting = reader.setting}));
    reader.bench.step(1);
    QVERIFY(!Reader::book());
    QCOMPARE(reader.bench.pixel(200, 400), paper);
    QCOMPARE(reader.form()->contentHeight(), 800);
}

void tst_BookViewController::footOfThePageMaster()
{
    sample::Book book = fourPages({390, 47 + 760});
    sample::Form master;
    // The button ends at 800, close to the foot of the room at 807. Nothing that lies over the
    // master there may keep the tap from it.
    master.add<sample::Action>("CLOSE", {300, 765, 80, 35}).attrib.action = sample::ActionAttrib::Close;
    book.setMaster(std::move(master));
    Reader reader(book);
    reader.tap(Reader::ofMaster("CLOSE")->getAtomView());
    QVERIFY(!Reader::book());
}

void tst_BookViewController::closes_data()
{
    QTest::addColumn<QString>("way");
    for (const char *way : {"back key", "back key during a turn", "button of the master", "the app ends"})
        QTest::newRow(way) << way;
}

void tst_BookViewController::closes()
{
    QFETCH(QString, way);
    Reader reader;
    reader.swipe(-180);
    // A weak pointer, so the test itself does not keep the book alive and expired() shows that
    // nobody else does.
    const std::weak_ptr<plat::Controller> book = reader.book()->weak_from_this();
    if (way.endsWith("turn"))
        QVERIFY(reader.pages().moveNextPage());
    if (way.startsWith("back key"))
        plat::pressBackKey();
    else if (way.endsWith("master"))
        reader.tap(reader.ofMaster("CLOSE")->getAtomView());
    else
        reader.form()->exitApp();
    reader.bench.step(2);
    QCOMPARE(plat::Controller::top(), plat::Controller::root());
    QVERIFY(book.expired());
    // The log is the same for all four ways: even when the back key cuts off the turn to page 3,
    // that page never starts, and page 2 closes just once.
    QCOMPARE(reader.log(), "+1-1+2-2");
}

// Those of the master have no script to wait for.
void tst_BookViewController::webPagesLoadOnce()
{
    TestServer server;
    server.on("/*", "<p>");
    sample::Book book;
    sample::Form master, page;
    master.add<sample::WebIFrame>("MENU", {0, 0, 200, 200}).attrib.htmlPath = server.url("/master");
    page.add<sample::WebIFrame>("TEXT", {0, 200, 200, 200}).attrib.htmlPath = server.url("/page");
    book.setMaster(std::move(master));
    book.add(std::move(page));
    Reader reader(book);
    reader.bench.settle();
    // Separate addresses let the loads of master and page be counted apart; a 2 would mean that a
    // page was fetched again.
    QCOMPARE(server.requests("/master").size(), 1);
    QCOMPARE(server.requests("/page").size(), 1);
}

void tst_BookViewController::insideAFormApp()
{
    Reader reader(formApp(fourPages().files()));
    const ModelViewController *shelf = reader.form();
    const QImage before = plat::Screen::picture();
    reader.tapWidget("READ");
    QCOMPARE(reader.number(), "3/4");
    // The book shares the setting of the app around it, so opening it must change neither the name
    // nor the kind of the app.
    QVERIFY(!reader.setting->isFolbry());
    QCOMPARE(reader.setting->appName(), "Shelf");
    reader.swipe(180);

    // This puts a second Shelf over the book; the first one must still be the same object with the
    // same picture at the end.
    QVERIFY(ModelViewController::openModel(
        {.model = "Shelf", .appSetting = reader.form()->document()->sharedAppSetting()}));
    for (int screens = 2; screens > 0; --screens) { // that form of the app, then the book
        reader.bench.step(1);
        reader.form()->backKeyPressed();
        reader.bench.step(1);
    }
    QCOMPARE(reader.form(), shelf);
    QVERIFY(shelf->isOpen());
    QCOMPARE(plat::Screen::picture(), before);
    QCOMPARE(reader.log(), "+3-3+2-2"); // the global values are those of the app
    // The recent page, however, is kept under the name of the book: it opened at 3 and was left at
    // 2.
    QCOMPARE(reader.setting->bookmarkManager()->GetRecentPageNumber("안내"), 2);
}

void tst_BookViewController::damaged_data()
{
    QTest::addColumn<QString>("file");
    QTest::addColumn<QByteArray>("content"); // null: the file is missing
    QTest::addColumn<int>("page");           // after a swipe; 0: the book does not open
    QTest::addColumn<bool>("tells");
    const QByteArray noise(40, '\xff');
    QTest::newRow("no first page") << "Pages/page1.QEBP" << QByteArray() << 0 << true;
    QTest::newRow("first page") << "Pages/page1.QEBP" << noise << 0 << true;
    QTest::newRow("no second page") << "Pages/page2.QEBP" << QByteArray() << 1 << true;
    QTest::newRow("second page") << "Pages/page2.QEBP" << noise << 1 << true;
    QTest::newRow("no page count") << "EBookManager.QEB.properties" << QByteArray() << 1 << false;
    // A count of INT_MAX must not lead to work for each page; turning to page 2 goes on as usual.
    QTest::newRow("endless") << "EBookManager.QEB.properties" << sample::Archive().int32(INT_MAX).file() << 2 << false;
    QTest::newRow("no frame") << "EBookFrame.QEB.properties" << QByteArray() << 2 << false;
    QTest::newRow("frame") << "EBookFrame.QEB.properties" << noise << 2 << false;
    QTest::newRow("master") << "PageMaster/pagemaster.QEBPM" << noise << 2 << false;
    QTest::newRow("font") << "__Fonts/a.ttf" << noise << 2 << false;
}

void tst_BookViewController::damaged()
{
    QFETCH(QString, file);
    QFETCH(QByteArray, content);
    QFETCH(int, page);
    sample::Package package = fourPages().package("app", "Book");
    // A null array stands for a missing file; an empty one would still be written.
    if (content.isNull())
        package.files.remove(file);
    else
        package.files[file] = content;
    Reader reader(package);
    if (page == 0) {
        QCOMPARE(plat::Controller::top(), plat::Controller::root());
    } else {
        reader.swipe(-180);
        QCOMPARE(reader.pages().currentPage(), page);
        QVERIFY(reader.form()->isOpen());
    }
    QTEST(plat::shownAlert() != nullptr, "tells");
}

void tst_BookViewController::hostilePackage_data()
{
    QTest::addColumn<QString>("name");
    QTest::addColumn<bool>("opens");
    QTest::newRow("entries that lead out") << "Guide.QEB" << true;
    // Without the suffix ".QEB" the name "...QEB" leaves "..", "..QEB" leaves "." and ".QEB"
    // leaves nothing. None of these can be a folder of the book's own, so the book must not open.
    QTest::newRow("the folder above as its name") << "...QEB" << false;
    QTest::newRow("the model folder as its name") << "..QEB" << false;
    QTest::newRow("no name") << ".QEB" << false;
}

void tst_BookViewController::hostilePackage()
{
    QFETCH(QString, name);
    QFETCH(bool, opens);
    Files book = fourPages().files();
    // These entries point above the book's folder, with either slash, or start from the root. The
    // last would replace the app's own form Shelf, and as "out" is 3 bytes long, its size would
    // tell.
    for (const char *entry : {"../out", "Pages/../../out", "..\\out", "/out", "../Shelf.QPM"})
        book[entry] = "out";
    sample::Package package = formApp({{"empty", ""}});
    package.files[name] = sample::zip(book);
    Reader reader(package);
    // Lists the files under the apps folder with their sizes, except those in the Guide book's own
    // folder, where unpacking is expected. Equal maps before and after mean that no other file
    // came, went or changed its size.
    const auto filesBeside = [] {
        QMap<QString, qint64> sizes;
        for (QDirIterator file(AppManager::getAppsPath(), QDir::Files | QDir::Hidden, QDirIterator::Subdirectories);
             file.hasNext();) {
            if (const QFileInfo info = file.nextFileInfo(); !info.filePath().contains("/model_archive/Guide/"))
                sizes[info.filePath()] = info.size();
        }
        return sizes;
    };
    const auto before = filesBeside();
    QCOMPARE(ModelViewController::openModel({.model = name, .appSetting = reader.setting}) != nullptr, opens);
    QCOMPARE(plat::shownAlert() == nullptr, opens);
    QCOMPARE(filesBeside(), before);
}

static const TestCase s_case = testCase<tst_BookViewController>();

#include "tst_BookViewController.moc"
