/*
 * Opens a book whose first page has one widget, turns the pages away and back, and checks that the
 * page looks the same again and that nothing stays in memory after closing. BookBench writes a
 * package, installs it and works through the controllers on the screen: open() presents the app,
 * turnTo() moves the page manager, and close() presses the back key. find() and turnTo() need an
 * open book.
 */
#include "book/FolbryPageManager.h"
#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/document/VudirERer.h"
#include "engine/widget/CAtom.h"
#include "foundation/io/FileLib.h"
#include "host/AppViewController.h"
#include "host/BookViewController.h"
#include "host/ModelViewController.h"
#include "platform/screen/Keys.h"
#include "samples/writer/Book.h"
#include "samples/writer/Menu.h"
#include "support/AppBench.h"
#include "support/EveryWidget.h"
#include "support/Held.h"
#include "support/TestCase.h"

#include <QTest>

// Every class of widgets on the page of a book.
class tst_WidgetsOnPages : public QObject
{
    Q_OBJECT

private slots:
    void staysWhileReaderTurnsPages_data() { addEveryWidgetRow(); }
    void staysWhileReaderTurnsPages();
    void leavesNothingBehind_data() { addEveryWidgetRow(); }
    void leavesNothingBehind();
};

namespace {

// A book of three pages, of which the first has the widget.
class BookBench : public AppBench
{
public:
    // The package is written to a file first because the installation takes a path. Two empty
    // pages follow the one with the widget, so that the reader can go far enough away from it.
    explicit BookBench(const WidgetKind &kind)
    {
        sample::Book book;
        book.frame.size = {480, 800};
        sample::Form page;
        kind.addTo(page, "IT", {20, 20, 440, 300});
        book.add(std::move(page));
        book.add(sample::Form());
        book.add(sample::Form());
        const QString path = plat::Device::temporary() + "/book.apk";
        sample::Package package = book.package("book", "Book");
        package.common.database = "book.db";
        package.files["Main.QMU"] = sample::Menu().file();
        if (!FileLib::makeFile(path, package.file()) || !AppManager().install(path))
            qFatal("The book cannot be installed");
    }

    void open()
    {
        plat::Controller::root()->present(std::make_shared<AppViewController>(AppManager().getInstalledApp("book")),
                                          false);
        rest();
    }
    void close()
    {
        plat::pressBackKey();
        rest();
    }
    // Null when something other than a book is on top, which is how the tests see that it has
    // opened or closed.
    static BookViewController *book() { return dynamic_cast<BookViewController *>(plat::Controller::top()); }
    // Searches the current page only, so it gives null on pages 2 and 3.
    static CAtom *find(const QString &name) { return book()->currentForm()->document()->getAtomByVaName(name); }
    void turnTo(int page)
    {
        // Pages count from 1.
        book()->pageManager().moveToPage(page);
        rest();
    }
};

} // namespace

void tst_WidgetsOnPages::staysWhileReaderTurnsPages()
{
    QFETCH(WidgetKind, kind);
    BookBench bench(kind);
    bench.open();
    QVERIFY(bench.book());
    const CAtom *atom = bench.find("IT");
    QVERIFY(atom);
    // Makes sure that the package was read back into the intended class and not into a substitute.
    QCOMPARE(atom->storedClass().name, kind.name);
    const QImage before = plat::Screen::picture();
    bench.turnTo(2);
    QVERIFY(!bench.find("IT"));
    bench.turnTo(3); // the first page is given up
    bench.turnTo(1);
    QVERIFY(bench.find("IT"));
    // A clock has moved on in the meantime.
    if (!kind.name.endsWith("Clock"))
        QCOMPARE(plat::Screen::picture(), before);
    bench.close();
    QVERIFY(!bench.book());
    QCOMPARE(bench.faults().join('\n'), "");
}

void tst_WidgetsOnPages::leavesNothingBehind()
{
    QFETCH(WidgetKind, kind);
    BookBench bench(kind);
    const QStringList left = leftBehind([&] {
        bench.open();
        // Taking a picture makes the widget draw, so what it creates for drawing is counted too.
        plat::Screen::picture();
        bench.turnTo(2);
        bench.turnTo(1);
        bench.close();
    });
    QCOMPARE(left.join('\n'), "");
}

static const TestCase s_case = testCase<tst_WidgetsOnPages>();
#include "tst_WidgetsOnPages.moc"
