/*
 * Checks what a list does with its description and its rows: reading it from archives of several
 * versions, handing a selected row to inputs, searching a linked list, counting, summing, and
 * editing. Most tests build a sample form, adjust the description that addList or form.add
 * returns, and only then open the form, because later changes to the description would not reach
 * the widgets. The database tests run against the shop's tables or a file of their own, and
 * PlainList stands in for lists with a view.
 */
#include "engine/data/sql/SqlText.h"
#include "engine/document/page/LightDMTView.h"
#include "foundation/archive/CArchiveX.h"
#include "samples/widgets/Inputs.h"
#include "samples/widgets/Shapes.h"
#include "support/HostileTexts.h"
#include "support/TestCase.h"
#include "widgets/input/ShopForm.h"
#include "widgets/list/PlainList.h"
#include "widgets/list/base/ListChart.h"
#include "widgets/shape/ShapeClasses.h"

#include <QTest>

namespace {

// A list that is also a chart. It follows the list that its reference names and only counts how
// often it is given rows, so a test can tell one call from two.
class Follower : public PlainList, public ListChart
{
    STORED_CLASS(Follower, PlainList)
public:
    bool isTree() const override { return true; }
    bool showsList(const QString &name) const override { return name == getRefProperVar(); }
    void showRows(std::shared_ptr<VxDataTable>, const QStringList &) override { ++shown; }

    int shown = 0;
};

// The columns and the query get the same fields in the same order, so that column n shows field n
// of the result.
PlainList::Description &addList(sample::Form &form, const QString &name, const QString &table,
                                const QStringList &fields)
{
    auto &list = form.add<PlainList::Description>(name);
    for (const QString &field : fields)
        list.attrib.addColumn(table, field);
    list.listSqlIndex = form.data.addSelect(table, fields);
    return list;
}

} // namespace

class tst_Browse : public QObject
{
    Q_OBJECT
private slots:
    void initTestCase();
    void readsEveryVersion_data();
    void readsEveryVersion();
    void boundsDamagedColumns();
    void namesItsTable();
    void handsItsRowToTheForm();
    void linkedSearchFindsJustTheValue_data();
    void linkedSearchFindsJustTheValue();
    void linkedSearchFindsHostileTexts();
    void countSumsAndCharts();
    void editsLeaveSharedRowsAlone();
    void waitViewIsHiddenInAnyCase();
};

void tst_Browse::initTestCase()
{
    PlainList::registerClasses();
    registerShapeClasses();
    RuntimeClasses::add<Follower>(2002);
}

void tst_Browse::readsEveryVersion_data()
{
    QTest::addColumn<int>("version");
    // -1 stands for a version map without an entry for the attributes. The other versions lie on
    // both sides of 117 and 121, where the expected values change.
    for (int version : {-1, 112, 113, 116, 117, 120, 121, 122, 124, 125, 142})
        QTest::addRow("%d", version) << version;
}

void tst_Browse::readsEveryVersion()
{
    QFETCH(int, version);
    const auto description = std::make_shared<PlainList::Description>();
    sample::BrowseAttrib &record = description->attrib;
    sample::BrowseAtom &first = record.addColumn("T", "A");
    first.kind = 1;
    first.columnName = "a";
    first.flags = sample::BrowseAtom::LoadField | sample::BrowseAtom::Child;
    record.addColumn("T", "B", "float").width = 77;
    record.sums = {"Sum@TOTAL"};
    record.conditions = {{.condition = "A = 'x'", .font = {}}};
    record.rowForeColor = sample::argb(1, 2, 3);
    record.listFlags = sample::BrowseAttrib::LockedHeader | sample::BrowseAttrib::CheckBoxes;
    record.itemHeight = 50;
    description->listSqlIndex = 4;
    sample::Versions versions = sample::newestVersions();
    versions["__CAttrib"] = version;
    if (version < 0)
        versions.remove("__CAttrib");

    TestForm::registerClasses();
    // The number behind the object is a sentinel: it reads back as 4711 only if the list took
    // exactly its own bytes, whatever the version.
    CArchiveX archive(sample::Archive(versions).object(description).int32(4711).file());
    // The version map has to be read before the object, whose layout depends on it.
    archive.serializeVersionMap();
    const auto list = archive.readObject<PlainList>();
    QCOMPARE(archive.toInt(), 4711);
    QCOMPARE(list->listSqlIndex(), 4);
    const BrowseAtom *column = list->findBrowseAtomWithName("A");
    QCOMPARE(column->ColumnKind(), 1);
    QCOMPARE(column->columnName(), "a");
    QVERIFY(column->isLoadField() && column->isChild() && !column->isParent() && !column->isSumCheck());
    QCOMPARE(list->findBrowseAtomWithID(1)->width(), 77);
    // The first column was added without a type and becomes "char"; the "float" of the second
    // becomes "double".
    QCOMPARE(list->makeDataTable(false)->columnTypeList(), (QStringList{"char", "double"}));
    const auto *attrib = list->getAttrib<BrowseAttrib>();
    QCOMPARE(attrib->sumInfo(), record.sums);
    QCOMPARE(attrib->conditionInfo().value(0).condition(), "A = 'x'");
    QCOMPARE(attrib->getColorFore(), Color(1, 2, 3));
    QVERIFY(attrib->isCheckBoxes() && !attrib->isUnlockHeader() && !attrib->isMultiSelect());
    // Older records have no item height, which then reads as 0, and no header font. A missing
    // version counts as older than both limits.
    QCOMPARE(attrib->itemHeight(), version >= 117 ? 50 : 0);
    QCOMPARE(attrib->headerFont().has_value(), version >= 121);
}

void tst_Browse::boundsDamagedColumns()
{
    PlainList::Description description;
    sample::BrowseAtom &column = description.attrib.addColumn("T", "A", "float");
    column.width = column.decimals = INT_MAX;
    // The 5000 entries all share one column, and a null entry is put in front of them. The list
    // has to survive both and cap the number of columns, the width and the length of a formatted
    // cell, although width and decimals are INT_MAX.
    description.attrib.columns.resize(5000, description.attrib.columns[0]);
    description.attrib.columns.insert(description.attrib.columns.begin(), nullptr);
    TestForm form;
    auto *list = form.add<PlainList>(description);
    QVERIFY(list->columnCount() < 5000);
    QVERIFY(list->findBrowseAtomWithID(0)->width() < 100000);
    list->fill("1.5");
    QVERIFY(list->getCellDataAtRowIndex(0, 0).size() < 10000);
}

void tst_Browse::namesItsTable()
{
    PlainList::Description description;
    description.attrib.addColumn("T", "A");
    description.attrib.addColumn("", "B");
    description.attrib.addColumn("T", "C");
    TestForm form;
    const Attrib *attrib = form.add<PlainList>(description)->getAttrib();
    // One column without a table is enough to leave the table name empty, although the two others
    // name T. The field name is that of the last column.
    QCOMPARE(attrib->getTableName(true), "");
    QCOMPARE(attrib->getFieldName(), "C");
}

void tst_Browse::handsItsRowToTheForm()
{
    sample::Form form;
    auto &orders = addList(form, "ORDERS", "ORDERS", {"CUSTOMER", "ITEM", "QTY", "NO"});
    orders.attrib.listFlags = sample::BrowseAttrib::StartsWithForm;
    // QTY stays without the flag, so the input QTY must get nothing although its name matches a
    // column.
    for (int i : {0, 1, 3})
        orders.attrib.columns[i]->flags = sample::BrowseAtom::LoadField;
    orders.attrib.columns[0]->name = "CODE"; // no widget has this name, but an input has this field
    orders.attrib.columns[3]->name = "";
    form.add<sample::Input>("FREE");
    // The input is named KEY, but its field is CODE, which is how the list's first column finds
    // it. Its LoadField flag makes the arriving code load the customer's record, and that fills
    // NAME.
    form.data.tie(form.add<sample::Input>("KEY"),
                  {"CUSTOMER", "CODE", sample::InputScndAttrib::Char, 3, sample::InputScndAttrib::LoadField});
    form.data.tie(form.add<sample::Input>("NAME"), {"CUSTOMER", "NAME"});
    form.add<sample::Input>("ITEM");
    form.add<sample::Input>("QTY");
    form.script.text = "var seen = \"\";"; // the record that is loaded last empties these inputs again
    for (const char *name : {"FREE", "ITEM", "QTY"})
        form.script.text += QString("on %1.change() { seen = seen & %1.value; }").arg(name);
    ShopForm shop(std::move(form));

    auto *list = shop.find<PlainList>("ORDERS");
    // StartsWithForm has run the search already; no test code calls browseStart here.
    QCOMPARE(list->dataRowCount(), 3);
    // No row is current yet, so there is no content to give.
    QCOMPARE(list->getColumnContentString("ITEM", true), "");
    list->didSelectedRowByScript(2);
    QCOMPARE(shop.text("NAME"), "Weber");
    // Row 2 carries "003" to KEY, which loads Weber, and "C" to ITEM. FREE matches no column and
    // QTY is not flagged, so "C" is all that the change handlers have collected.
    QCOMPARE(shop.value("seen"), "C");
    // A column is found by its field, CUSTOMER, as well as by its own name, CODE.
    QCOMPARE(list->getColumnContentString("CUSTOMER", true), "003");
    QCOMPARE(list->getColumnContentString("CODE", true), "003");
}

void tst_Browse::linkedSearchFindsJustTheValue_data()
{
    QTest::addColumn<QString>("value");
    // Each text holds something that SQL or the query texts could take for syntax: a quote, a
    // backslash, a placeholder, a clause or a colon. The search has to treat it as a plain value.
    for (const char *value :
         {"O'Neil", "a\\", "#VALUE", "#MASTER", "@ID", "[SYSDATE]", " ORDER BY ", " LIMIT ", "12:30"})
        QTest::newRow(value) << QString(value);
}

void tst_Browse::linkedSearchFindsJustTheValue()
{
    QFETCH(QString, value);
    sample::Form form;
    auto &description = addList(form, "MASTER", "CUSTOMER", {"CITY", "NAME", "CODE"});
    description.attrib.columns[2]->name = "OTHER"; // which the list that follows does not have
    // Three columns of the master are linked by name. DETAIL has no OTHER, so that part must drop
    // out; NAME and CITY stand in a different order in the two lists, so matching by position
    // would fail.
    description.attrib.refName = "DETAIL.OTHER,DETAIL.NAME,DETAIL.CITY@연결검색";
    // The city column names no table, and the condition must still work.
    addList(form, "DETAIL", "CUSTOMER", {"CODE", "NAME", "CITY"}).attrib.columns[2]->table = "";
    ShopForm shop(std::move(form));
    SqliteLib file;
    QVERIFY(file.open(shop.appSetting->getDataSourceInfoWithDBIndex(0)->getDbFullPath()));
    // Both rows hold the same name and differ in city, so finding just customer 9 shows that both
    // conditions were applied. sqlText is needed because the quote in O'Neil would end the
    // literal.
    QVERIFY(file.execute(
        QString("INSERT INTO CUSTOMER VALUES ('8', '%1', 'Ulm'), ('9', '%1', 'Jena')").arg(sqlText(value, nullptr))));

    auto *master = shop.find<PlainList>("MASTER");
    auto *detail = shop.find<PlainList>("DETAIL");
    master->setRowData(-1, QStringList{"Jena", value, "7"}, true);
    master->didSelectedRowByScript(0);
    QCOMPARE(detail->rows(), "9," + value + ",Jena");

    master->clear();
    // An empty row empties the linked list: it keeps a table, now without rows, and not the result
    // of the search before.
    master->reDBIO({});
    QVERIFY(detail->dataTable());
    QCOMPARE(detail->rows(), "");
}

void tst_Browse::linkedSearchFindsHostileTexts()
{
    sample::Form design;
    addList(design, "MASTER", "T", {"K", "N"}).attrib.refName = "DETAIL.K@연결검색";
    addList(design, "DETAIL", "T", {"K", "N"});
    TestForm form(std::move(design));
    // The table has to exist before the form opens. Each text is stored with a number that counts
    // from 1.
    const HostileFile file(form, "CREATE TABLE T (K, N)", "INSERT INTO T VALUES (?, ?)");
    form.open();
    auto *master = form.find<PlainList>("MASTER");
    master->browseStart(0);
    int row = 0;
    for (const QString &text : hostileTexts()) {
        // The row is selected from 0 and then counted up, so below it equals the number stored
        // beside the text: row 0 is expected with 1.
        master->didSelectedRowByScript(row++);
        QCOMPARE(form.find<PlainList>("DETAIL")->rows(), text + ',' + QString::number(row));
    }
}

void tst_Browse::countSumsAndCharts()
{
    sample::Form form;
    addList(form, "ITEMS", "ITEM", {"CODE", "PRICE"}).attrib.columns[1]->name = "COST";
    form.add<sample::Input>("SECOND").attrib.refName = "ITEMS";
    form.add<sample::Square>("COUNT").attrib.refName = "ITEMS";
    form.add<sample::Input>("TOTAL").attrib.refName = "COST";
    auto &follower = form.add<PlainList::Description>("CHART");
    // The same description under another id makes the form create a Follower.
    follower.id = 2002;
    follower.attrib.refName = "ITEMS";
    ShopForm shop(std::move(form));
    auto *list = shop.find<PlainList>("ITEMS");
    auto *chart = shop.find<Follower>("CHART");

    list->displayItemCount(0);
    QCOMPARE(shop.text("COUNT"), "[  0/  0]");
    list->browseStart(0);
    list->displayItemCount(1);
    // Row 1 is shown as 2 of 3, and -1 leaves that text alone. The count goes to the square, while
    // the input that refers to the same list stays empty.
    list->displayItemCount(-1);
    QCOMPARE(shop.text("COUNT"), "[     2/     3]");
    QCOMPARE(shop.text("SECOND"), "");

    // TOTAL refers to COST, which is the name of the PRICE column, so the sum pairs the field
    // PRICE with the widget TOTAL.
    QCOMPARE(list->columnSumInfo().size(), 1);
    QCOMPARE(list->columnSumInfo()[0].field + list->columnSumInfo()[0].properVar, "PRICETOTAL");

    QVERIFY(list->showChart());
    // No list follows the chart itself, so it has nothing to show, and the count stays at the one
    // call made for ITEMS.
    QVERIFY(!chart->showChart());
    QCOMPARE(chart->shown, 1);
    // The name COST is resolved to table and field. The placeholder stays in the clause for the
    // value to come.
    QCOMPARE(list->makeWhereClause(chart, "COST"), "ITEM.PRICE LIKE '#VALUE%%'");
}

void tst_Browse::editsLeaveSharedRowsAlone()
{
    PlainList::Description description;
    description.attrib.addColumn("T", "A");
    TestForm form;
    auto *list = form.add<PlainList>(description);
    list->fill("a;b;c");
    // Copied before the edits. Each edit has to leave the rows of this copy alone, even the new
    // column, which would otherwise make its rows two cells long.
    const VxDataTable kept = *list->dataTable();
    list->setData("x", 0, "A");
    list->setRowData(1, QStringList{"y"}, false);
    // Adds a column behind the last one. There is one value for three rows, so the others get an
    // empty cell.
    list->setColumnData(-1, {"1"}, true);
    QCOMPARE(list->rows(), "x,1;y,;c,");
    QCOMPARE(kept.getColumn(0), (QStringList{"a", "b", "c"}));
    QCOMPARE(kept.getRow(2)->getCount(), 1);
}

void tst_Browse::waitViewIsHiddenInAnyCase()
{
    TestForm form;
    auto *list = form.add<PlainList>(PlainList::Description());
    const int waits = form.screen.waits;
    int waitsInside = 0;
    // The work runs later, not within this call. It removes all atoms, the calling list among
    // them, while a second piece of work is still waiting.
    list->runBehindWaitView([&] {
        waitsInside = form.screen.waits;
        form.document->getFirstView()->getAtomList()->removeAll();
    });
    // This work must be dropped together with its list.
    list->runBehindWaitView([] { QFAIL("The list has gone"); });
    form.bench.step(0.05);
    QCOMPARE(waitsInside, 0);
    form.bench.step(0.1);
    // Both calls had put up their wait view before the first work ran. Afterwards the count is
    // back at its start, so the dropped work has given up its wait view too.
    QCOMPARE(waitsInside, waits + 2);
    QCOMPARE(form.screen.waits, waits);
}

static const TestCase s_case = testCase<tst_Browse>();
#include "tst_Browse.moc"
