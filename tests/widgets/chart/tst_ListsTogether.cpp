/*
 * Plays through a user's work on one form: a list of shops, a grid with the sales of the selected
 * shop, an input record and a chart of those sales. ShopForm describes the form, fills the
 * database and offers the gestures, while workThrough runs the same steps over four kinds of
 * connection. A tap on a shop loads the record and makes the grid search, and the chart draws the
 * grid's rows. As the answers take time, the gestures wait before the next look at the data.
 */
#include "engine/data/RecordOperation.h"
#include "platform/controls/TextBox.h"
#include "platform/screen/Alert.h"
#include "samples/widgets/DataGrid.h"
#include "samples/widgets/Inputs.h"
#include "samples/widgets/ReportList.h"
#include "support/FormDatabase.h"
#include "support/TestCase.h"
#include "widgets/chart/ChartForm.h"
#include "widgets/input/InputClasses.h"
#include "widgets/list/grid/DBGridEx.h"
#include "widgets/list/grid/UIDBGridExAtom.h"
#include "widgets/list/report/ReportBrowse.h"
#include "widgets/list/report/UIReportBrowse.h"

#include <QTest>

namespace {

// Makes 70 shops, S1 to S70, and 140 sales, two to a shop: for sales 17 and 18 the whole-number
// division (I + 1) / 2 gives 9, so both belong to S9. The items hold a leading blank or a line
// break, which must survive the way through a server. ShopForm splits this text at semicolons, so
// no value in it may contain one.
const QString g_tables = "CREATE TABLE SHOP AS WITH N(I) AS (SELECT 1 UNION ALL SELECT I + 1 FROM N WHERE I < 70) "
                         "SELECT 'S' || I AS CODE, 'Shop ' || I AS NAME FROM N;"
                         "CREATE TABLE SALE AS WITH N(I) AS (SELECT 1 UNION ALL SELECT I + 1 FROM N WHERE I < 140) "
                         "SELECT I AS ID, 'S' || ((I + 1) / 2) AS SHOP, CASE I % 2 WHEN 1 THEN ' tea' ELSE 'jam' || "
                         "CHAR(13, 10) || 'red' END "
                         "AS ITEM, I AS QTY, '2026-12-27 10:15:00' AS SOLD FROM N;";

// Adds a query that selects the given fields of one table and returns its number, by which a list
// refers to it.
int addQuery(sample::Form &form, const QString &table, const QStringList &fields)
{
    const auto node = std::make_shared<sample::SqlTable>(table);
    for (const QString &field : fields) {
        node->fields.push_back(std::make_shared<sample::SqlField>(field));
        // Taken after the field was added, so the first field gets 0.
        node->fields.back()->fieldIndex = int(node->fields.size()) - 1;
    }
    const auto query = std::make_shared<sample::Query>(table);
    query->statement.tables = {node};
    return form.data.add(query);
}

// Shops, the sales of the selected one, and a chart of these.
class ShopForm : public ChartForm
{
public:
    // The base class opens the form before the database member exists. Tables, source keys and the
    // first search therefore come in the body, in this order: a search before the tables are there
    // would find nothing.
    ShopForm(int place, int dbKind) : ChartForm(described()), database(*appSetting, place, dbKind)
    {
        for (const QString &sql : g_tables.split(u';', Qt::SkipEmptyParts))
            database.run(sql);
        document->initDbIndexToKeyArray();
        shops = find<ReportBrowse>("SHOPS");
        sales = find<DBGridEx>("SALES");
        shops->browseStart(0);
        wait();
    }
    // One tap sets off a chain, from the list's row to the grid's search to the chart, so several
    // steps are made and not just one.
    void wait()
    {
        for (int i = 0; i < 4; ++i)
            bench.step(0.2);
    }
    // The list's last child view shows its rows. It must be a grid or a report list, since the
    // second cast is used without a check.
    plat::Table &rowsOf(const Browse &list) const
    {
        plat::View *view = list.getAtomView()->views().back();
        auto *grid = dynamic_cast<UIDBGridExAtom *>(view);
        return grid ? *grid->table() : *dynamic_cast<UIReportBrowse *>(view)->table();
    }
    // The row is scrolled into view first, because a cell can be tapped only while it is on
    // screen. Columns are 60 wide, so column 3 is tapped at 3 * 60 + 20 = 200.
    void tap(const Browse &list, int row, int column = 0)
    {
        rowsOf(list).showRow(row, plat::Table::Middle, false);
        wait();
        bench.tap(rowsOf(list).cellAt(row), {column * 60 + 20.0, 10});
        wait();
    }
    // A check that fails in here leaves just this method; the test is marked as failed but goes
    // on.
    void type(int row, int column, const QString &text)
    {
        tap(*sales, row, column);
        QVERIFY(plat::TextBox::focused());
        plat::TextBox::focused()->setText(text);
    }
    void tapHeader(const Browse &list, int column)
    {
        plat::View *view = list.getAtomView()->views().back();
        auto *grid = dynamic_cast<UIDBGridExAtom *>(view);
        bench.tap(grid ? grid->header() : dynamic_cast<UIReportBrowse *>(view)->header(), {column * 60 + 20.0, 10});
        wait();
    }
    void scrollToEnd(const Browse &list)
    {
        rowsOf(list).showRow(rowsOf(list).rowCount() - 1, plat::Table::Bottom, false);
        wait();
    }
    // Reads the data and not the cells, so rows that are out of sight are included.
    QString column(const Browse &list, int index) const { return list.dataTable()->getColumn(index).join(u','); }
    bool run(int operation) { return document->DBIO(false, operation, nullptr, nullptr) != -1; }
    QString record() const
    {
        return find<CAtom>("SHOP")->getContentString(true) + ',' + find<CAtom>("NAME")->getContentString(true);
    }

    FormDatabase database;
    ReportBrowse *shops = nullptr;
    DBGridEx *sales = nullptr;

private:
    // Runs while the base class is still being constructed, so it must stay static and not use any
    // member.
    static sample::Form described()
    {
        using Record = sample::InputScndAttrib;
        registerInputClasses();
        sample::Form form;
        form.dataSources = {"SHOP"};
        form.data.tie(form.add<sample::Input>("SHOP", {0, 0, 150, 40}),
                      {"SHOP", "CODE", Record::Char, 10, Record::LoadField | Record::AutoLoad});
        form.data.tie(form.add<sample::Input>("NAME", {160, 0, 150, 40}), {"SHOP", "NAME"});
        auto &shops = form.add<sample::ReportBrowse>("SHOPS", {0, 345, 320, 150});
        for (const QString field : {"CODE", "NAME"})
            shops.attrib.addColumn("SHOP", field).width = 60;
        shops.attrib.columns[0]->name = "SHOP"; // as the sales and the record call it
        shops.attrib.columns[0]->flags = sample::BrowseAtom::LoadField;
        // Links the lists: the selected shop is passed to the field SHOP of SALES, which then
        // searches. A tap on S9 leaves the sales 17 and 18 in the grid.
        shops.attrib.refName = "SALES.SHOP@연결검색";
        shops.listSqlIndex = addQuery(form, "SHOP", {"CODE", "NAME"});

        auto &sales = form.add<sample::DBGridEx>("SALES", {0, 500, 320, 150});
        const QStringList fields{"ID", "SHOP", "ITEM", "QTY", "SOLD"};
        for (const QString &field : fields) {
            auto &column = sales.attrib.addColumn("SALE", field,
                                                  field == "SOLD"                   ? "datetime"
                                                  : field == "ID" || field == "QTY" ? "int"
                                                                                    : "char");
            column.columnName = field;
            column.gridWidth = 60;
        }
        // The same query serves the plain listing and the search that a selected shop starts.
        sales.listSqlIndex = sales.searchSql = addQuery(form, "SALE", fields);
        sales.updateSql = form.data.add("SET", "UPDATE SALE SET ITEM=@ITEM_New, QTY=@QTY_New, SOLD=@SOLD_New");

        auto &chart = addChart(form);
        chart.attrib.list = "SALES";
        // ITEM is the category and QTY the figure, so drawn() gives the quantities in the order of
        // the grid's rows.
        chart.attrib.queryItems = chart.attrib.listItems = sample::chartLines("SALE", {"ITEM", "QTY"});
        return form;
    }
};

} // namespace

// What a user does on one form with several lists, whose rows come from each kind of place.
class tst_ListsTogether : public QObject
{
    Q_OBJECT
private slots:
    void workThrough_data();
    void workThrough();
};

void tst_ListsTogether::workThrough_data()
{
    QTest::addColumn<int>("place");
    QTest::addColumn<int>("dbKind");
    QTest::newRow("a file") << int(FormDatabase::File) << int(DataSourceInfo::Sqlite);
    QTest::newRow("a JSON server") << int(FormDatabase::Json) << int(DataSourceInfo::MySql);
    QTest::newRow("an XML server") << int(FormDatabase::Xml) << int(DataSourceInfo::MySql);
    QTest::newRow("an XML server with MS SQL") << int(FormDatabase::Xml) << int(DataSourceInfo::MsSql);
}

// The steps build on each other: sorting, loading block by block, selecting, editing, saving and
// deleting all work on what the step before left behind.
void tst_ListsTogether::workThrough()
{
    QFETCH(int, place);
    QFETCH(int, dbKind);
    ShopForm form(place, dbKind);
    // Sorts by name. Names compare as text, so "Shop 10" and "Shop 11" come right after "Shop 1".
    form.tapHeader(*form.shops, 1);
    QCOMPARE(form.column(*form.shops, 0).section(u',', 0, 2), "S1,S10,S11");
    for (int i = 0; i < 4; ++i) {
        form.tap(*form.shops, i); // the other list searches between the blocks of this one
        form.scrollToEnd(*form.shops);
    }
    // Exactly 70: a search of the other list in between must neither lose a block nor load one
    // twice.
    QCOMPARE(form.shops->getTotalCount(), 70);
    // Two taps turn the order round and back again, so the list now ends with S9.
    form.tapHeader(*form.shops, 1);
    form.tapHeader(*form.shops, 1);
    QCOMPARE(form.column(*form.shops, 0).section(u',', -2), "S8,S9");

    // The last of the 70 rows is S9, whose data must reach the record and the grid alike.
    form.tap(*form.shops, 69);
    QCOMPARE(form.record(), "S9,Shop 9");
    QCOMPARE(form.column(*form.sales, 0), "17,18");
    // The first tap sorts the quantities upwards, the second downwards.
    form.tapHeader(*form.sales, 3);
    form.tapHeader(*form.sales, 3);
    QCOMPARE(form.drawn(), "18 17");
    // Row 0 is sale 18 and row 1 sale 17, as the grid was just sorted.
    form.type(0, 3, "7");
    form.type(1, 4, "20261228093000");
    form.find<CAtom>("NAME")->setContentString("Corner", true);
    QVERIFY(form.run(RecordOperation::Save));
    // The new 7 shows in the chart, while the rows keep their places although 7 is less than 17.
    QCOMPARE(form.drawn(), "7 17");
    QCOMPARE(form.database.value("SELECT QTY FROM SALE WHERE ID = 18"), "7");
    // The date may be stored with a blank and colons or without, so these are taken out before the
    // digits are compared.
    QCOMPARE(form.database.value("SELECT REPLACE(REPLACE(SOLD, ' ', ''), ':', '') FROM SALE WHERE ID = 17"),
             "20261228093000");

    // A fresh search drops the order chosen at the header, so row 1 is S2 with the sales 3 and 4.
    form.shops->browseStart(0);
    form.wait();
    QCOMPARE(form.column(*form.shops, 0).section(u',', 0, 2), "S1,S2,S3");
    form.tap(*form.shops, 1);
    QCOMPARE(form.column(*form.sales, 0), "3,4");
    QVERIFY(form.run(RecordOperation::Delete));
    form.shops->browseStart(0);
    QCOMPARE(form.column(*form.shops, 0).section(u',', 0, 2), "S1,S3,S4");
}

static const TestCase s_case = testCase<tst_ListsTogether>();
#include "tst_ListsTogether.moc"
