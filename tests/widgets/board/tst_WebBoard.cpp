/*
 * Drives a whole board in an open form by taps, drags and action numbers, and checks the rows,
 * pages, sums and pictures that result. Typically a test fills a sample form, opens it as a
 * BoardForm and reads the rows back with column(), where posts come highest NO first unless
 * something sorts them. Some tests use a local database file, some an AppServer that hands out
 * rows in blocks and can be told to fail, and a few run both ways in a loop and expect the same.
 */
#include "engine/script/objects/CDataRowServer.h"
#include "engine/widget/Events.h"
#include "platform/controls/TextBox.h"
#include "platform/drawing/Drawing.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Covering.h"
#include "samples/widgets/Inputs.h"
#include "support/HostileTexts.h"
#include "support/TestCase.h"
#include "support/TestOpener.h"
#include "widgets/board/BoardForm.h"
#include "widgets/board/BoardPicture.h"
#include "widgets/board/GalleryControl.h"
#include "widgets/board/PageControl.h"
#include "widgets/board/WebBoardAttrib.h"

#include <QTest>

namespace {

enum { PreviousPage = 65, NextPage = 238, ClearList = 273 };

// A board of pictures, with the posts' titles below them.
sample::WebBoardAttrib &addGallery(sample::Form &form)
{
    sample::WebBoardAttrib &record = addBoard(form);
    record.gallery = true;
    record.pictureColumn = record.captionColumn = "TITLE";
    record.pictureSize = {100, 80};
    return record;
}

// The items stand in the order of the rows, inside the first view of the gallery.
const plat::View *galleryItem(const BoardForm &test, int row)
{
    return test.part<GalleryControl>()->views().front()->views()[row];
}

} // namespace

class tst_WebBoard : public QObject
{
    Q_OBJECT
private slots:
    void initTestCase() { BoardForm::registerClasses(); }
    void versions();
    void pagesByFingerAndScript();
    void formReachesDownToTheLastRow();
    void clearForgetsPageAndSearch();
    void serverBlocksAndSort_data();
    void serverBlocksAndSort();
    void pagesBelongToTheSearch();
    void pagesFollowThePosts();
    void searchFindsJustThatText_data();
    void searchFindsJustThatText();
    void searchFindsHostileTexts();
    void searchFieldStaysAboveTheKeyboard();
    void countsViews_data();
    void countsViews();
    void viewsThatCannotBeRead();
    void postGetsItsValuesByOtherNames();
    void checkedRowsForScripts();
    void checkBoxesOfWrappedRows();
    void galleryHeaderTakesOnlyItsBox();
    void galleryScrollsToItsLastPost();
    void galleryGetsFurtherBlocks();
    void repliesAreIndented();
    void picturesKeepTheirPlaces_data();
    void picturesKeepTheirPlaces();
};

void tst_WebBoard::versions()
{
    // -1 stands for an archive with no version for the board at all. Wrapping is read from 100,
    // referenceItem() from 102 and the search columns from 103; the pager image comes through in
    // each case.
    for (int version : {-1, 100, 101, 102, 103}) {
        sample::Form form;
        form.versions.remove("__WebBoard");
        if (version > 0)
            form.versions["__WebBoard"] = version;
        sample::WebBoardAttrib &record = addBoard(form);
        record.wraps = record.search = true;
        record.viewsColumn = "VIEWS";
        record.pagerImages[3] = "last";
        record.searchColumns = {-1, 1};
        const BoardForm test(std::move(form), {postsSql(2)});
        const WebBoardAttrib &read = *test.board->getAttrib<WebBoardAttrib>();
        QCOMPARE(read.autoWrap(), version >= 100);
        QCOMPARE(read.referenceItem().isEmpty(), version < 102);
        QCOMPARE(read.pPagerImageInfo().imageLast, "last");
        // The entry -1 in searchColumns names no column, so TITLE, which is column 1, is the first
        // text the search shows.
        QCOMPARE(test.part<SearchControl>() && textsIn(test.part<SearchControl>()).value(0) == "TITLE", version == 103);
        QCOMPARE(test.column(0), "2,1");
        QCOMPARE(test.board->getAtomView()->frame().height(), 500);
    }
}

void tst_WebBoard::pagesByFingerAndScript()
{
    sample::Form form;
    sample::WebBoardAttrib &record = addBoard(form);
    // Nine posts make five pages, from 9,8 down to 1, and the pager shows the numbers of two pages
    // at a time.
    record.rowsOnPage = record.pagesInGroup = 2;
    form.add<sample::Input>("TOTAL", {0, 520, 100, 40}).attrib.refName = "VIEWS";
    form.script.text = R"(var told = ""; on BOARD.1533(page) { told = told & page; })";
    BoardForm test(std::move(form), {postsSql(9)});
    const PageControl *pager = test.part<PageControl>();
    QCOMPARE(textsIn(pager).join('|'), "1|2");
    // Page 1 has none before it, so this neither moves the board nor reaches the script.
    test.call(PreviousPage);
    test.tap(viewsIn<plat::Label>(pager)[1]);
    QCOMPARE(test.column(0), "7,6");
    test.call(NextPage);
    QCOMPARE(textsIn(pager).join('|'), "3|4");
    // The last image leads to page 5, the only page of the last group.
    test.tap(viewsIn<plat::ImageView>(pager).last());
    QCOMPARE(test.column(0), "1");
    test.call(NextPage);
    test.call(PreviousPage);
    // The script hears of the page turns made by action: to 3, and from 5 back to 4. The taps to 2
    // and 5 are not told, nor are the two calls that had no page to turn to.
    QCOMPARE(test.value("told"), "34");

    // Emptied so that the 18 below, nine posts with 2 views each, must come from the new search.
    test.find<CAtom>("TOTAL")->setContentString("", false);
    test.board->browseStart(0); // the same condition keeps the page, and sums are those of all pages
    QCOMPARE(test.column(0), "3,2");
    QCOMPARE(test.find<CAtom>("TOTAL")->getContentString(false), "18");
    // Another condition starts at page 1: the posts 3, 2 and 1 make two pages, so the next one
    // shows 1.
    test.board->browseStartWithWhere("T.NO < 4", false);
    test.call(NextPage);
    QCOMPARE(test.column(0), "1");
    QCOMPARE(textsIn(pager).join('|'), "1|2");

    SqliteLib file; // a page or a search that fails leaves this page, and the pager turns to those around it
    QVERIFY(file.open(test.path()) && file.execute("ALTER TABLE T RENAME TO U"));
    // Had one of the two failed requests moved the page or replaced the condition, the last turn
    // back below could not give 3,2, which is page 1 of T.NO < 4.
    test.call(PreviousPage);
    test.board->browseStartWithWhere("T.NO = 1", false);
    QCOMPARE(test.column(0), "1");
    QVERIFY(file.execute("ALTER TABLE U RENAME TO T"));
    test.call(PreviousPage);
    QCOMPARE(test.column(0), "3,2");
}

void tst_WebBoard::formReachesDownToTheLastRow()
{
    sample::Form form;
    sample::WebBoardAttrib &record = addBoard(form);
    record.rowsOnPage = 40;
    record.growsWithRows = true;
    BoardForm test(std::move(form), {postsSql(40)});
    const plat::View *view = test.board->getAtomView();
    QVERIFY(view->frame().height() > 500);
    QCOMPARE(test.screen.contentHeight(), view->frame().bottom());
    test.screen.height += 600; // the form's own
    // One post needs far less room than 40, so the content height must come down again and not
    // stay at the old bottom of the board.
    test.board->browseStartWithWhere("T.NO = 1", false);
    test.bench.step();
    QCOMPARE(test.screen.contentHeight(), 600);
}

void tst_WebBoard::clearForgetsPageAndSearch()
{
    sample::Form form;
    sample::WebBoardAttrib &record = addBoard(form);
    record.rowsOnPage = 2;
    record.search = true;
    BoardForm test(std::move(form), {postsSql(5)});
    // Leaves page 1, so that 5,4 at the end proves the page forgotten: without the clearing,
    // browseStart() under the same condition would stay on page 2.
    test.call(NextPage);
    test.part<SearchControl>()->setInput({"post"});
    test.call(ClearList);
    QCOMPARE(textsIn(test.part<PageControl>()).join('|'), "");
    QCOMPARE(test.part<SearchControl>()->input().text, "");
    test.board->browseStart(0);
    QCOMPARE(test.column(0), "5,4");
}

void tst_WebBoard::serverBlocksAndSort_data()
{
    QTest::addColumn<bool>("isJson");
    QTest::addColumn<QString>("sorted");
    // The page holds the posts 65 to 26, so 26 comes first when just these are sorted.
    QTest::newRow("a whole page is sorted in place, as text") << true << "26";
    // The server sorts all posts above 5 and not just the page. 6 comes first because NO is a
    // number there; as text, 10 would be ahead of it.
    QTest::newRow("with rows left the server sorts, under the same condition") << false << "6";
}

void tst_WebBoard::serverBlocksAndSort()
{
    QFETCH(bool, isJson);
    AppServer server(DataSourceInfo::MySql);
    server.run(postsSql(65));
    // Over Xml a page of 40 takes two blocks, of 30 and 10 rows. The Json run has the whole page
    // at once, or its first sorted row could not be 26.
    server.setBlockSize(30);
    sample::Form form;
    auto &board = form.add<sample::WebBoard>("BOARD", {0, 0, 390, 300});
    board.attrib.addColumn("T", "NO");
    board.attrib.rowsOnPage = 40;
    const auto table = std::make_shared<sample::SqlTable>("T");
    table->fields.push_back(std::make_shared<sample::SqlField>("NO"));
    table->fields.back()->fieldIndex = 0;
    const auto query = std::make_shared<sample::Query>("Q");
    query->statement.tables.push_back(table);
    board.listSqlIndex = form.data.add(query);
    BoardForm test(std::move(form), server, isJson ? AppServer::Json : AppServer::Xml);
    test.board->browseStartWithWhere("T.NO > 5", false);
    // 60 posts are above 5, hence two pages of up to 40.
    QCOMPARE(test.board->paging().totalPage(), 2);
    test.board->onHeaderTap(0);
    QTEST(test.board->getRowData(0).value(0), "sorted");
    // No more than one further block belongs to this page, so the second call must not go past 40
    // rows.
    test.board->getMoreData();
    test.board->getMoreData();
    QCOMPARE(test.board->dataRowCount(), 40);
    if (isJson)
        return;

    test.board->browseStartWithWhere("T.NO > 5", false);
    server.failNext("down"); // the rows stay, and the next ones follow in their order
    test.board->onHeaderTap(0);
    test.board->getMoreData();
    // Starts at the 29th row, post 65 - 28 = 37, to take in the seam between the blocks: two rows
    // of the first 30 and the ten fetched after the failed sort.
    QCOMPARE(test.column(0).section(u',', 28), "37,36,35,34,33,32,31,30,29,28,27,26");
}

void tst_WebBoard::pagesBelongToTheSearch()
{
    AppServer server(DataSourceInfo::MySql);
    server.run("CREATE TABLE T (NO INTEGER, K TEXT)");
    server.run("INSERT INTO T VALUES (1, 'x'), (2, 'x'), (3, 'x'), (4, 'x'), (5, 'y'), (6, 'x'), (7, 'y'), (8, 'x')");
    // Six posts are x, which makes the pages 8,6,4 and 3,2,1. With blocks of two a page needs a
    // second request, and by then KIND has changed.
    server.setBlockSize(2);
    sample::Form form;
    auto &board = form.add<sample::WebBoard>("BOARD", {0, 0, 390, 300});
    const auto table = std::make_shared<sample::SqlTable>("T");
    for (const char *field : {"NO", "K"}) {
        board.attrib.addColumn("T", field);
        table->fields.push_back(std::make_shared<sample::SqlField>(field));
        table->fields.back()->fieldIndex = 0;
    }
    board.attrib.rowsOnPage = 3;
    const auto query = std::make_shared<sample::Query>("Q");
    query->statement.tables.push_back(table);
    // #KIND is replaced by the content of the widget KIND when a search starts. That value must
    // then hold for the further blocks and pages of the search.
    query->statement.where = {std::make_shared<sample::SqlCondition>("ⓐK", sample::SqlCondition::Equal, "'#KIND'")};
    board.listSqlIndex = form.data.add(query);
    form.add<sample::Input>("KIND", {0, 510, 100, 40});
    BoardForm test(std::move(form), server, AppServer::Xml);
    test.find<CAtom>("KIND")->setContentString("x", true);
    test.board->browseStart(0);
    test.find<CAtom>("KIND")->setContentString("y", true); // the next search's
    test.board->getMoreData();
    QCOMPARE(test.column(0), "8,6,4");
    test.call(NextPage);
    test.board->getMoreData();
    QCOMPARE(test.column(0), "3,2,1");
    // Only a new search takes up y, and it begins at its own first page.
    test.board->browseStart(0);
    QCOMPARE(test.column(0), "7,5");

    test.find<CAtom>("KIND")->setContentString("x", true);
    test.board->browseStart(0);
    test.board->onHeaderTap(0); // the server sorts them
    test.call(NextPage);
    // Sorted upwards the pages are 1,2,3 and 4,6,8: an order made by the server carries over to
    // the next page.
    QCOMPARE(test.column(0), "4,6,8");
}

void tst_WebBoard::pagesFollowThePosts()
{
    sample::Form form;
    addBoard(form).rowsOnPage = 2;
    BoardForm test(std::move(form), {postsSql(5)});
    test.call(NextPage);
    // Page 3 holds just post 1. Once that is deleted there are two pages left, and the board falls
    // back to the second.
    test.call(NextPage);
    SqliteLib file;
    QVERIFY(file.open(test.path()) && file.execute("DELETE FROM T WHERE NO = 1"));
    test.board->browseStart(0);
    QCOMPARE(test.column(0), "3,2");
    QVERIFY(file.execute("INSERT INTO T VALUES (6, 'new', 0)"));
    test.board->browseStart(0);
    // With post 6 the pages are 6,5 then 4,3 then 2. The board has stayed on page 2 and counted
    // anew, or there would be no third page to turn to.
    test.call(NextPage);
    QCOMPARE(test.column(0), "2");
    // If the whole table were sorted upwards, page 2 would read 4,5. Here the order of the header
    // ends with the page it was tapped on.
    test.board->onHeaderTap(0);
    test.call(PreviousPage);
    QCOMPARE(test.column(0), "4,3"); // the header sorts the page that shows
}

void tst_WebBoard::searchFindsJustThatText_data()
{
    QTest::addColumn<QString>("text");
    // Texts with a quote, a backslash, SQL words or a tab, which must be searched for as they
    // stand and not act on the statement.
    for (const char *text : {"' OR 1=1 --", "a\\", "#TITLE", "[SYSDATE]", " ORDER BY ", "LIMIT", "a\tb"})
        QTest::newRow(text) << text;
}

void tst_WebBoard::searchFindsJustThatText()
{
    QFETCH(QString, text);
    // The posts 1 to 11 get the text, between < and > so that it has to be found inside a longer
    // title. At ten rows a page that makes two pages, with post 1 alone on the second.
    const QStringList data{postsSql(25),
                           "UPDATE T SET TITLE = '<" + QString(text).replace("'", "''") + ">' WHERE NO < 12"};
    AppServer server(DataSourceInfo::MySql);
    for (const QString &sql : data)
        server.run(sql);
    for (const bool isLocal : {true, false}) {
        sample::Form form;
        sample::WebBoardAttrib &record = addBoard(form);
        record.search = true;
        record.columns[1]->label = "Subject line";
        record.searchColumns = {1, 0};
        const auto test = isLocal ? std::make_unique<BoardForm>(std::move(form), data)
                                  : std::make_unique<BoardForm>(std::move(form), server, AppServer::Json);
        test->call(NextPage);
        test->part<SearchControl>()->setInput({text});
        test->board->initControl(); // a change of size keeps what was typed
        test->bench.step();
        test->tap(viewsIn<plat::Button>(test->part<SearchControl>()).last());
        QCOMPARE(test->board->paging().totalPage(), 2);
        test->call(NextPage);
        QCOMPARE(test->column(0), "1");
    }
}

void tst_WebBoard::searchFindsHostileTexts()
{
    sample::Form form;
    sample::WebBoardAttrib &record = addBoard(form);
    record.search = true;
    record.searchColumns = {1, 0};
    // column() shows one page while the expected list has every hit, so the page is made large.
    record.rowsOnPage = 100;
    BoardForm test(std::move(form), {postsSql(1)});
    HostileFile file(test, "CREATE TABLE T (NO INTEGER, TITLE, VIEWS)", "INSERT INTO T (TITLE, NO) VALUES (?, ?)");
    for (const QString &text : hostileTexts()) {
        test.part<SearchControl>()->setInput({text});
        test.tap(viewsIn<plat::Button>(test.part<SearchControl>()).last());
        // The expected list binds the text as a parameter, so quotes in it need no care. A % or _
        // in a text works as a wildcard there, and the board has to find the same posts.
        QCOMPARE(test.column(0), file.found("NO", "TITLE LIKE '%' || ? || '%' ORDER BY NO DESC", text));
    }
}

void tst_WebBoard::searchFieldStaysAboveTheKeyboard()
{
    sample::Form form;
    addBoard(form).search = true;
    BoardForm test(std::move(form), {postsSql(3)});
    test.tap(test.part<plat::TextBox>());
    // The bottom of the board is at 500, so at least that much has to stay in sight during the
    // edit. Without a selected atom the focus goes, and the value returns to 0.
    QVERIFY(test.screen.visibleBottom >= 500);
    test.document->setSelectedAtom(nullptr);
    QVERIFY(!plat::TextBox::focused());
    QCOMPARE(test.screen.visibleBottom, 0);
    test.tap(test.part<plat::TextBox>()); // the form may go in the middle of an edit
}

void tst_WebBoard::countsViews_data()
{
    QTest::addColumn<bool>("oneClick");
    QTest::addColumn<QString>("key");
    QTest::addColumn<int>("taps");
    QTest::addColumn<int>("opened");
    QTest::addColumn<QString>("views");
    // Blanks and the empty part in the list of keys are skipped. The post of O'Neil is number 1
    // and stands in row 1, so its 2 views become 3 and the column reads 2,3.
    QTest::newRow("a key with a quote") << true << " , TITLE, NO" << 1 << 1 << "2,3";
    // KEY is an input bound to T.TITLE, and its content O'Neil finds the post.
    QTest::newRow("a widget as key") << true << "KEY" << 1 << 1 << "2,3";
    // The post still opens; just the counting is left out.
    QTest::newRow("an unknown key counts nothing") << true << "NONE" << 1 << 1 << "2,2";
    QTest::newRow("it waits for a double tap") << false << "NO" << 1 << 0 << "2,2";
    QTest::newRow("which comes") << false << "TITLE" << 2 << 1 << "2,3";
}

void tst_WebBoard::countsViews()
{
    QFETCH(bool, oneClick);
    QFETCH(QString, key);
    QFETCH(int, taps);
    QFETCH(QString, views);
    const QStringList data{postsSql(2), "UPDATE T SET TITLE = 'O''Neil' WHERE NO = 1"};
    AppServer server(DataSourceInfo::MySql);
    for (const QString &sql : data)
        server.run(sql);
    for (const bool isLocal : {true, false}) {
        TestOpener opener;
        sample::Form form;
        sample::WebBoardAttrib &record = addBoard(form);
        record.oneClick = oneClick;
        record.formName = "Post";
        record.viewsColumn = "VIEWS";
        record.viewsKey = key;
        record.columns[1]->display = "$USER:O'Neil=a writer"; // the key is what the database holds
        auto &input = form.add<sample::Input>("KEY", {0, 520, 100, 40}).attrib;
        input.table = "T";
        input.field = "TITLE";
        const auto test = isLocal ? std::make_unique<BoardForm>(std::move(form), data)
                                  : std::make_unique<BoardForm>(std::move(form), server, AppServer::Json);
        test->find<CAtom>("KEY")->setContentString("O'Neil", false);
        // The first of two taps goes without the waiting in tap(), four steps of 0.2, after which
        // it would already count as a single click.
        if (taps == 2)
            test->bench.tap(test->cell(1));
        test->tap(test->cell(1));
        QCOMPARE(test->raisedCount(taps == 2 ? WidgetEvent::DoubleClick : WidgetEvent::Click), 1);
        QTEST(int(opener.models.size()), "opened");
        QCOMPARE(test->column(2), views);
        // Reading the rows again proves that the number on the screen is also the one in the
        // database.
        test->board->browseStart(0);
        QCOMPARE(test->column(2), views);
    }
}

void tst_WebBoard::viewsThatCannotBeRead()
{
    AppServer server(DataSourceInfo::MySql);
    server.run(postsSql(2));
    TestOpener opener;
    sample::Form form;
    sample::WebBoardAttrib &record = addBoard(form);
    record.oneClick = true;
    record.formName = "Post";
    record.viewsColumn = "VIEWS";
    record.viewsKey = "NO";
    BoardForm test(std::move(form), server, AppServer::Json);
    // Set after the form has loaded its rows, so that the failure strikes the first request that
    // the tap makes.
    server.failNext("Busy");
    test.tap(test.cell(1));
    QVERIFY(!server.statements().last().startsWith("UPDATE")); // the count of views would begin anew
}

void tst_WebBoard::postGetsItsValuesByOtherNames()
{
    TestOpener opener;
    sample::Form form;
    sample::WebBoardAttrib &record = addBoard(form);
    record.formName = "Post";
    // Columns with LoadField hand their values to the post; VIEWS has no such flag and is not
    // among them.
    record.columns[0]->flags = record.columns[1]->flags = sample::BrowseAtom::LoadField;
    BoardForm test(std::move(form), {postsSql(2)});
    // In each pair the new name comes first, then the column: NO goes out as POST_NO. No column is
    // called HEAD, so TITLE keeps its own name.
    test.board->getAttrib()->setRefProperVar("POST_NO = NO, TITLE=HEAD");
    // No row was tapped before, and the values are those of the first row, post 2.
    test.board->openDetailForm("");
    QCOMPARE(opener.values, (QStringList{"POST_NO=2", "TITLE=post 2"}));
}

void tst_WebBoard::checkedRowsForScripts()
{
    sample::Form form;
    sample::WebBoardAttrib &record = addBoard(form);
    record.listFlags = sample::BrowseAttrib::CheckBoxes;
    record.columns[1]->flags = sample::BrowseAtom::LoadField;
    BoardForm test(std::move(form), {postsSql(3)});
    const auto firstCell = [&](const CVarArrayX &args) {
        const VariantX row = test.call(375, args);
        return row.objectAs<CDataRowServer>()->toString();
    };
    // Without arguments the row begins with TITLE, the column that has LoadField. A checked row,
    // asked for with 1161, begins with NO.
    QCOMPARE(firstCell({}), "post 3");
    // The rows 1 and 2 are the posts 2 and 1.
    test.board->checkButtonTapped(1);
    test.board->checkButtonTapped(2);
    QCOMPARE(test.call(373, CVarArrayX::arguments({1161})).toInt(), 2);
    QCOMPARE(test.call(373, CVarArrayX::arguments({1160})).toInt(), -1);
    QCOMPARE(firstCell(CVarArrayX::arguments({1161, 0})), "1");
    // Sorting upwards brings post 1 from row 2 to row 0, and its check has to move with it.
    test.board->onHeaderTap(0);
    QCOMPARE(firstCell(CVarArrayX::arguments({1161, 0})), "1");
    // With two of three rows checked, the box in the header checks the third as well and does not
    // clear the others.
    test.board->checkButtonHeaderTapped();
    QCOMPARE(test.call(373, CVarArrayX::arguments({1161})).toInt(), 3);
    QCOMPARE(test.call(374).toInt(), -1);
    // As many as there were taps on boxes, two in rows and one in the header; the sorting adds
    // none.
    QCOMPARE(test.raisedCount(WidgetEvent::SelectionEnded), 3);
}

void tst_WebBoard::checkBoxesOfWrappedRows()
{
    sample::Form form;
    sample::WebBoardAttrib &record = addBoard(form);
    record.listFlags = sample::BrowseAttrib::CheckBoxes;
    record.wraps = true;
    record.columns[0]->hidden = true;
    // Two columns of 300 do not fit side by side in 390, so a row has two lines, and one line is
    // half of its height.
    record.columns[1]->width = record.columns[2]->width = 300;
    BoardForm test(std::move(form), {postsSql(3)});
    const ListFrame *grid = test.part<ListFrame>();
    const double line = grid->measures().rowHeight / 2;
    const plat::Cell *row = test.cell(0);
    // The box, 20 by 20, is centred in the first line and not in the whole row.
    QCOMPARE(viewIn<plat::Button>(row)->frame(), QRectF(6, line / 2 - 10, 20, 20));
    // VIEWS fills 0 to 300 of the second line, so its centre is at 150: it starts at the left
    // edge, with no room kept for the box.
    QCOMPARE(labelIn(row, "2")->frame().center(), QPointF(150, line * 1.5)); // the number of views
    test.tap(viewIn<plat::Button>(grid->header()));
    QCOMPARE(test.call(373, CVarArrayX::arguments({1161})).toInt(), 3);
}

void tst_WebBoard::galleryHeaderTakesOnlyItsBox()
{
    sample::Form form;
    addGallery(form).listFlags = sample::BrowseAttrib::CheckBoxes;
    BoardForm test(std::move(form), {postsSql(3)});
    plat::View *header = test.part<ListFrame>()->header();
    test.tap(viewIn<plat::Button>(header));
    QCOMPARE(test.call(373, CVarArrayX::arguments({1161})).toInt(), 3);
    QCOMPARE(test.raisedCount(WidgetEvent::RowChecked), 1);
    // This point lies beside the box. In the list of rows a tap on the header sorts, but in a
    // gallery the order must stay.
    test.tap(header, {60, 10});
    QCOMPARE(test.column(0), "3,2,1");
    test.bench.hold(header);
    QVERIFY(!plat::shownAlert());
}

void tst_WebBoard::galleryScrollsToItsLastPost()
{
    sample::Form form;
    addGallery(form).rowsOnPage = 20;
    BoardForm test(std::move(form), {postsSql(40)});
    QVERIFY(!plat::isInSight(*galleryItem(test, 19)));
    test.bench.drag(test.part<GalleryControl>(), {0, -400});
    // Gives the scrolling time to come to rest before the last item is looked for.
    test.bench.step(2);
    QVERIFY(plat::isInSight(*galleryItem(test, 19)));
    test.call(NextPage); // a page begins at its top
    QVERIFY(plat::isInSight(*galleryItem(test, 0)));
}

void tst_WebBoard::galleryGetsFurtherBlocks()
{
    AppServer server(DataSourceInfo::MySql);
    server.run(postsSql(40));
    server.setBlockSize(24);
    sample::Form form;
    // All 40 posts belong to one page, so the 16 that the first block of 24 leaves out must come
    // by scrolling and not by a page turn.
    addGallery(form).rowsOnPage = 40;
    BoardForm test(std::move(form), server, AppServer::Xml);
    QCOMPARE(test.board->dataRowCount(), 24);
    server.failNext("busy"); // the block is asked for again when the end comes back in sight
    // Four drags go down to the end, where the next block fails, two go back up so that the end is
    // out of sight, and four return to it for the second attempt.
    for (const double way : {-400, -400, -400, -400, 400, 400, -400, -400, -400, -400}) {
        test.bench.drag(test.part<GalleryControl>(), {0, way});
        for (int step = 0; step < 4; ++step)
            test.bench.step(1);
        if (plat::shownAlert())
            plat::answer(0);
    }
    QCOMPARE(test.board->dataRowCount(), 40);
    QVERIFY(plat::isInSight(*galleryItem(test, 39)));
}

void tst_WebBoard::repliesAreIndented()
{
    sample::Form form;
    sample::WebBoardAttrib &record = addBoard(form, {"TITLE", "THREAD", "DEPTH"});
    record.indentedColumn = "TITLE";
    record.threadColumn = "THREAD";
    record.depthColumn = "DEPTH";
    record.growsWithRows = true;
    // The rows go in as c, b, a and must come out as a, b, c: THREAD downwards, and DEPTH upwards
    // within a thread.
    const BoardForm test(std::move(form), {"CREATE TABLE T (TITLE, THREAD, DEPTH)",
                                           "INSERT INTO T VALUES ('c', 1, 'AAA'), ('b', 1, 'A'), ('a', 2, 'A')"});
    QCOMPARE(textsIn(test.cell(1)).join('|'), "b|1|A");
    // c has a longer DEPTH than b in the same thread, so it is drawn as a reply. The indented
    // column alone gets the blanks and the corner.
    QCOMPARE(textsIn(test.cell(2)).join('|'), "    ┗ c|1|AAA");
    const ListFrame::Measures measures = test.part<ListFrame>()->measures();
    // The board takes just the height of its rows, so the pager moves up to 5 below the third one.
    QCOMPARE(test.part<PageControl>()->frame().top(), measures.headerHeight + 3 * measures.rowHeight + 5);
}

void tst_WebBoard::picturesKeepTheirPlaces_data()
{
    QTest::addColumn<bool>("isGallery");
    QTest::addColumn<double>("height");
    // With neither header nor pager the height is that of the items: four rows of 80, or two lines
    // of 90 in the gallery, as three pictures of 100 fit into a width of 390.
    QTest::newRow("in the rows") << false << 4 * 80.0;
    QTest::newRow("in a gallery, three side by side") << true << 2 * 90.0;
}

void tst_WebBoard::picturesKeepTheirPlaces()
{
    QFETCH(bool, isGallery);
    TestServer server;
    QImage red(4, 4, QImage::Format_RGB32);
    red.fill(Qt::red);
    server.on("/a b.png", [bytes = plat::png(red)](const TestServer::Request &) { return bytes; });
    sample::Form form;
    sample::WebBoardAttrib &record = addBoard(form);
    record.header = record.pager = false;
    record.growsWithRows = true;
    record.gallery = isGallery;
    // pictureColumn is matched with the name of the column, PHOTO, while the field behind it is
    // still TITLE.
    record.columns[1]->name = record.pictureColumn = "PHOTO"; // whatever its field is called
    record.captionColumn = "NO";
    record.pictureSize = {100, 80};
    const QString address = QString("UPDATE T SET TITLE = '%1' WHERE NO = %2");
    // From the top the rows are the posts 4 to 1. Post 4 has an address that the server was given
    // no answer for, 2 has the picture, and 3 and 1 have plain titles, hence "--x-".
    BoardForm test(std::move(form),
                   {postsSql(4), address.arg(server.url("/gone.png"), "4"), address.arg(server.url("/a b.png"), "2")});
    test.bench.settle();
    test.board->refresh(); // a second drawing adds nothing
    test.bench.step();
    QString shown;
    for (int row = 0; row < 4; ++row) {
        const plat::View *item = isGallery ? galleryItem(test, row) : test.cell(row);
        // Each picture view adds one mark, so a view added by the second drawing would make the
        // text longer than four.
        for (const BoardPicture *picture : viewsIn<BoardPicture>(item))
            shown += picture->picture().image.isNull() ? '-' : 'x';
    }
    QCOMPARE(shown, "--x-");
    QTEST(test.board->getAtomView()->frame().height(), "height");
}

static const TestCase s_case = testCase<tst_WebBoard>();
#include "tst_WebBoard.moc"
