/*
 * Runs short scripts against a list of three items and checks both what they answer and which rows
 * are left. Each script becomes the click handler of the button GO, reads and changes the list L
 * through numbered members, and collects its answer in r. The last tests look at sums during a
 * search, at the value types of cells and at refused calls; where they call the list directly on a
 * form without a script, indexes count from 0.
 */
#include "foundation/values/CVarArrayX.h"
#include "support/TestCase.h"
#include "widgets/input/ShopForm.h"
#include "widgets/list/PlainList.h"

#include <QTest>

namespace {

const QString g_items = "T,Tea,12.5;C,Coffee,9;M,Cups,1400";

// The list L of the shop's items, and a button that runs the script. The script counts from 1.
sample::Form itemsForm(const QString &script, const QStringList &sums = {})
{
    sample::Form form;
    auto &list = form.add<PlainList::Description>("L");
    sample::BrowseAtom &code = list.attrib.addColumn("ITEM", "CODE");
    // The code T is displayed as "tea". C and M have no entry and are displayed as they are, so
    // display values differ from stored ones in the first row only.
    code.display = "$USER:T=tea";
    list.attrib.addColumn("ITEM", "NAME").flags = sample::BrowseAtom::LoadField;
    sample::BrowseAtom &price = list.attrib.addColumn("ITEM", "PRICE", "float");
    price.flags = sample::BrowseAtom::Summed;
    list.attrib.sums = sums;
    list.listSqlIndex = form.data.addSelect("ITEM", {"CODE", "NAME", "PRICE"});
    form.add<sample::Action>("GO");
    form.script.oneBased = true;
    // Every script starts with a holding x, y and 3, and b holding just p, so a fills a row and b
    // is too short for one. The variables o and c are free.
    form.script.text = "var r = \"\"; var o; var a; var b; var c;\n"
                       "on GO.click() { a.2(\"x\"); a.2(\"y\"); a.2(3); b.2(\"p\"); " +
                       script + " }";
    return form;
}

} // namespace

class tst_BrowseScript : public QObject
{
    Q_OBJECT
private slots:
    void initTestCase() { PlainList::registerClasses(); }
    void scripts_data();
    void scripts();
    void sumsTakeRowsOnlyDuringASearch();
    void cellsHaveTheirColumnsType();
    void refusals();
};

void tst_BrowseScript::scripts_data()
{
    QTest::addColumn<QString>("script");
    QTest::addColumn<QString>("answer");
    QTest::addColumn<QString>("rows");
    // A case that names no rows expects the script to leave the table as it was.
    const auto row = [](const char *name, QString script, QString answer, QString rows = g_items) {
        QTest::newRow(name) << script << answer << rows;
    };
    row("a cell in three ways", R"(r = L.203(2, 2) & L.203(2, "NAME") & L.203("NAME", 2);)", "CoffeeCoffeeCoffee");
    // A whole row or column that is joined to a text counts as its first cell, so the last two
    // parts are "tea" as well.
    row("display values", R"(r = L.203(1, 1) & L.848(1, 1) & L.848(1) & L.848(-1, "CODE");)", "Tteateatea");
    // The copy in o was taken before the change and still has Cups, while the list has Mugs.
    row("a table is a copy", R"(o = L.203; L.203(3, 2) = "Mugs"; r = o.0(3, 2) & o.1;)", "Cups3",
        "T,Tea,12.5;C,Coffee,9;M,Mugs,1400");
    row("below -1 nothing", R"(r = L.203(-2, 1); L.203(-2, 1) = "x"; L.203(1, -2) = a;)", "");
    // Rows 4 and 5 are added, and the one in between stays empty.
    row("a cell behind the end adds rows", R"(L.203(5, "NAME") = "x"; r = L.202;)", "5", g_items + ";,,;,x,");
    row("but not absurdly many", R"(L.203(2000000000, 1) = "x"; L.203(-1, 2000000000) = a;)", "");
    // Row 1 refuses b, which has one cell for three columns, and row 2 takes a. Behind the end
    // even the short b is accepted and becomes the next row, number 4 and not 9; a plain text is
    // no row and is ignored.
    row("a row needs all its cells", R"(L.203(1) = b; L.203(2) = a; L.203(9) = b; L.203(9) = "x";)", "",
        "T,Tea,12.5;x,y,3;M,Cups,1400;p");
    row("a column is padded", R"(L.203(-1, "NAME") = b;)", "", "T,p,12.5;C,,9;M,,1400");
    // The inserted row has one cell, p. It must be filled up before the column is set, so that y
    // lands in its second cell and not elsewhere.
    row("a short row shifts no column", R"(L.378(2, b); L.203(-1, 2) = a;)", "", "T,x,12.5;p,y,;C,3,9;M,,1400");
    // Separators go from cells of the number column only: "5,500" becomes 5500, but "Tea, hot"
    // keeps its comma. The array o has one entry, so the prices below the first row are emptied.
    row("a number keeps no separators",
        R"(o.2("5,500"); L.203(-1, 3) = o; c.2("H"); c.2("Tea, hot"); c.2("1,234.5"); L.203(2) = c; L.378(c);)", "",
        "T,Tea,5500;H,Tea, hot,1234.5;M,Cups,;H,Tea, hot,1234.5");
    // A new table drops the marks, so the check set on row 1 before reads as 0.
    row("the table from arrays", R"(c.2("p"); L.369(1) = 1; L.203 = c; r = L.369(1);)", "0", "p");
    row("the table from a table", R"(o = L.848; L.203 = o;)", "", "tea,Tea,12.5;C,Coffee,9;M,Cups,1400");
    // A single row does not count as a table, and assigning it leaves the list empty.
    row("the table from a row", R"(o = L.203(1); L.203 = o;)", "", "");
    // The calls append a row and insert one in front, then refuse a plain text and the position
    // -2, which gives 1, 1, 0 and 0.
    row("rows come", R"(r = L.378(a) & L.378(1, b) & L.378("x") & L.378(-2, b);)", "1100", "p;" + g_items + ";x,y,3");
    row("columns come", R"(r = L.380(-1, a) & L.380("NAME", b) & L.380(1);)", "110",
        "T,p,Tea,12.5,x;C,,Coffee,9,y;M,,Cups,1400,3");
    row("a row goes", R"(L.379(-1, 1); L.379(-1, 9); L.379(-1);)", "", "C,Coffee,9;M,Cups,1400");
    // The checks must go with their rows. If a mark stayed at position 1, the second call would
    // remove Coffee too.
    row("checked rows go once", R"(L.369(1) = 1; L.369(3) = 1; L.379(1161); L.379(1161);)", "", "C,Coffee,9");
    // The row inserted in front moves everything down by one: the checked Coffee, the selection
    // from 3 to 4, and the cell colour from row 2 to row 3.
    row("marks stay with their rows",
        R"(L.369(2) = 1; L.370(3) = 1; L.113(2, 1) = 7; L.378(1, b); r = L.376(2, 1161) & L.374() & L.113(3, 1);)",
        "Coffee47", "p;" + g_items);
    // Row 4 does not exist, so its check is ignored. That leaves 2 checked rows, then 1, 0, 1 for
    // the single rows and 0 for the fourth.
    row("all rows are checked", R"(L.369(-1) = 1; L.369(2) = 0; L.369(4) = 1; o = L.369(-1);
                                   r = L.373(1161) & o.at(1) & o.at(2) & o.at(3) & L.369(4);)",
        "21010");
    // -1 means that no row is selected. Selecting row 2 then replaces row 1, so the count stays at
    // 1.
    row("one row is selected", R"(r = L.374(); L.370(1) = 1; L.370(2) = 1; r = r & L.373() & L.374() & L.375();)",
        "-112C");
    // The selected rows come in the order of the list, 1 and 3, although 3 was selected first. The
    // first column of the second result is NAME, the one flagged LoadField. Switching 360 off also
    // clears the selection.
    row("several are", R"(L.360 = 1; L.370(3) = 1; L.370(1) = 1; o = L.374(1162); r = o.at(1) & o.at(2);
                          o = L.375(1162, 1163); r = r & o.0(2, 1); L.360 = 0; r = r & L.373();)",
        "13Cups0");
    // The first call adds nothing, because the selected row 2 is not checked yet.
    row("the selected row when it is checked",
        R"(L.370(2) = 1; L.369(1) = 1; r = L.375(1161); L.369(2) = 1; r = r & L.375(1161);)", "C");
    row("without boxes no checks", R"(L.369(1) = 1; L.361 = 0; r = L.373(1161);)", "0");
    row("columns", R"(L.350(2) = "Item"; L.280(2) = 1145;
                      r = L.350("NAME") & L.280(2) & L.309(2) & L.310(3) & L.412(2) & L.381("CODE") & L.381("X");)",
        "Item1145NAME1081110");
    // The cell has been displayed once before the format changes, so a remembered text would show
    // up here.
    row("a new format drops the codes", R"(r = L.848(1, 1); L.353(1) = "T=chai"; r = r & L.848(1, 1) & L.352(1);)",
        "teachai1156");
    // 5 is not accepted and leaves both kind and format alone. After the change to 1146 the format
    // reads as empty.
    row("a new kind keeps the format",
        R"(L.352(1) = 1159; L.352(1) = 5; r = L.352(1) & L.353(1); L.352(1) = 1146; r = r & L.352(1) & L.353(1);)",
        "1159T=tea1146");
    row("cells have two colours", R"(L.288(1, 2) = 5; r = L.288(1, 2) & L.113(1, 2);)", "5-16777216");
    row("a cell's colour by the name of its column", R"(L.113(1, "NAME") = 5; r = L.113(1, 2) & L.113(1, "NAME");)",
        "55");
    // The condition leaves out Cups at 1400, and the order puts Coffee before Tea.
    row("the query's texts", R"(L.355 = "PRICE < 100"; L.357 = "NAME"; r = L.371() & L.355;)", "1PRICE < 100",
        "C,Coffee,9;T,Tea,12.5");
    row("clear", R"(L.370(1) = 1; r = L.218() & L.374(); L.378(a);)", "1-1", "x,y,3");
}

void tst_BrowseScript::scripts()
{
    QFETCH(QString, script);
    ShopForm form(itemsForm(script));
    auto *list = form.find<PlainList>("L");
    list->fill(g_items);
    form.find<CAtom>("GO")->raiseEvent(53);
    QTEST(form.value("r"), "answer");
    // A price from the query may carry a ".0" that the filled text lacks, so it is removed before
    // comparing.
    QTEST(list->rows().replace(".0", ""), "rows");
}

// With a sum defined, the first row is refused (0), the one added between 371 and 372 is taken
// (1), and the cell set afterwards changes nothing, which leaves 4 rows.
void tst_BrowseScript::sumsTakeRowsOnlyDuringASearch()
{
    ShopForm form(itemsForm(R"(r = L.378(a); L.371(); r = r & L.378(a); L.372(); L.203(1, 1) = "x"; r = r & L.202;)",
                            {"Sum@TOTAL"}));
    form.find<CAtom>("GO")->raiseEvent(53);
    QCOMPARE(form.value("r"), "014");
    const ShownRows &rows = form.find<PlainList>("L")->shownRows();
    QCOMPARE(rows.value(0, 0), "tea");
    // The sums stand behind the four rows: 12.5 + 9 + 1400 + 3 = 1424.5.
    QCOMPARE(rows.value(4, 2), "1424.500000");
}

void tst_BrowseScript::cellsHaveTheirColumnsType()
{
    PlainList::Description description;
    for (const char *type : {"int", "float", "decimal", "int"})
        description.attrib.addColumn("T", "F", type);
    description.attrib.columns[3]->display = "$USER:1=One";
    TestForm form;
    auto *list = form.add<PlainList>(description);
    // Five cells for four columns. The fifth has no column type and stays text, as do the decimal
    // and the int that is displayed through codes.
    list->fill("1,1,1,1,1");
    QList<int> types;
    for (int column = 0; column < 5; ++column) {
        VariantX value;
        list->getProperty(0, CVarArrayX::arguments({0, column}), value);
        types.append(value.type());
    }
    QCOMPARE(types,
             (QList<int>{VariantX::Integer, VariantX::Double, VariantX::String, VariantX::String, VariantX::String}));
}

void tst_BrowseScript::refusals()
{
    ShopForm form(itemsForm(""));
    auto *list = form.find<PlainList>("L");
    const CVarArrayX none = CVarArrayX::arguments({});
    const CVarArrayX first = CVarArrayX::arguments({1});
    VariantX value;
    // {} and an argument array without entries are different cases: 350 answers BadArguments to
    // the first and NoRecord to the second.
    for (int id : {369, 370, 350, 113, 376, 378, 381})
        QCOMPARE(list->action(id, {}, value), ScriptResult::BadArguments);
    QCOMPARE(list->action(379, none, value), ScriptResult::BadArguments);
    QCOMPARE(list->setProperty(288, first, 1), ScriptResult::BadArguments);
    QCOMPARE(list->action(350, none, value), ScriptResult::NoRecord);
    // The list has three columns, so the fourth is a missing record and not a bad argument.
    QCOMPARE(list->setProperty(350, CVarArrayX::arguments({4}), 1), ScriptResult::NoRecord);
    // 309 can be read, as the case "columns" does, but not set.
    QCOMPARE(list->setProperty(309, first, 1), ScriptResult::NotServed);
    QCOMPARE(list->setProperty(351, first, 1), ScriptResult::Done);
    // None of the calls above may have changed the names of the columns.
    QCOMPARE(list->getColumnVars(), (QStringList{"CODE", "NAME", "PRICE"}));
}

static const TestCase s_case = testCase<tst_BrowseScript>();
#include "tst_BrowseScript.moc"
