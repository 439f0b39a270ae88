/*
 * Checks how widgets find each other, how a change runs through the formulas that depend on it,
 * which values go to another form, and which conditions describe the record of a list row. Sheet
 * writes a form of Cell fields and then sets their formulas. Cell::type stores a text as input and
 * calls onRunOperate; results arrive in the dependent cells through setContentString, where Cell
 * counts them and runs a hook. Keys plays the list, with fixed key values for a row.
 */
#include "TestWidgets.h"
#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "engine/widget/bases/Touch.h"
#include "support/TestCase.h"
#include "support/TestOpener.h"

#include <QTest>

namespace {

// A field that counts how often a formula writes it.
class Cell : public Touch
{
    STORED_CLASS(Cell, Touch)
public:
    // The text is stored before the hook runs, so the hook sees the new value. The hook comes last
    // because it may remove this very cell, after which no member should be touched.
    void setContentString(const QString &text, bool changeFlag) override
    {
        Touch::setContentString(text, changeFlag);
        ++writes;
        if (onChange)
            onChange();
    }
    // Calls the base class directly, so typing neither counts as a write nor runs the hook; those
    // are kept for results of formulas.
    void type(const QString &text)
    {
        Touch::setContentString(text, true);
        onRunOperate();
    }
    // Cuts off decimals, and a text that is no number gives 0.
    int number() const { return int(getContentString(false).toDouble()); }

    std::function<void()> onChange;
    int writes = 0;
};

// A list whose rows have the keys CODE, NUMBER and TIME.
class Keys : public Rows
{
public:
    QList<CAtom *> getLoadFieldAtomListAtScrollBinded() const override { return keys; }
    // NUMBER follows the row, so a wrong row shows in the condition, and the quote in O'Neil shows
    // whether texts are escaped.
    QString storedKey(int row, const QString &name) const override
    {
        return name == "NUMBER" ? QString::number(row) : name == "TIME" ? "20261227101500" : "O'Neil";
    }
    QList<CAtom *> keys;
};

// A form with one cell for each name, and the formulas "NAME=formula".
struct Sheet : TestForm
{
    explicit Sheet(const QStringList &names, const QStringList &formulas = {}, bool isBound = false)
        : TestForm(written(names, isBound))
    {
        // The text is split at its first equals sign only, so a formula may contain further ones.
        // The cells already exist, since the base class has built the form.
        for (const QString &formula : formulas)
            cell(formula.section('=', 0, 0)).set_RefProperty(305, {}, formula.section('=', 1));
    }
    Cell &cell(const QString &name) const { return *find<Cell>(name); }

private:
    static sample::Form written(const QStringList &names, bool isBound)
    {
        // The class has to be registered before TestForm reads the records that carry its number.
        RuntimeClasses::add<Cell>(9401);
        sample::Form form("Sheet");
        for (const QString &name : names) {
            auto cell = std::make_shared<sample::WidgetOf<sample::InputScndAttrib>>(9401);
            cell->attrib.id = 87;
            cell->attrib.name = name;
            form.add(cell);
            // A bound cell is tied to a field of the form's data; otherwise just the table and
            // field names set below connect it to a column.
            if (isBound)
                form.data.tie(*cell, {"CUSTOMER", name});
            cell->attrib.table = "CUSTOMER";
            cell->attrib.field = name;
            // The type decides later whether a key is written with quotes: NUMBER is an Int, the
            // rest are Char.
            cell->attrib.type = name == "NUMBER" ? sample::InputScndAttrib::Int : sample::InputScndAttrib::Char;
        }
        return form;
    }
};

} // namespace

// How widgets find each other, pass values on to other forms, and work out the formulas that depend on them.
class tst_CAtomBinding : public QObject
{
    Q_OBJECT

private slots:
    void findWidgets();
    void fieldTypes();
    void formulasThatReadEachOther();
    void namesBesideWords_data();
    void namesBesideWords();
    void formulasInACircle();
    void resultsLoseTheirZeros();
    void changesThatAnswerChanges();
    void widgetThatGoesAtItsChange();
    void valuesForAnotherForm();
    void recordOfAListRow_data();
    void recordOfAListRow();
    void timeAsKeyOfAListRow();
};

void tst_CAtomBinding::findWidgets()
{
    Sheet sheet({"A", "B"});
    Cell &a = sheet.cell("A");
    Cell &b = sheet.cell("B");
    auto *card = sheet.add<Card>(CardDescription("CARD"));
    b.getAttrib()->setRefProperVar("LIST");
    QCOMPARE(a.findAtom<Cell>("B"), &b);
    QCOMPARE(a.findAtom<Cell>("CARD"), &a); // of another class: the first cell
    QCOMPARE(a.findAtom<Cell>("NOBODY"), nullptr);
    QCOMPARE(a.findRefAtomWithClass(classOf<Cell>(), "LIST", false, true), &b);
    // With an empty name the first flag decides: true gives the first cell, false gives nothing.
    QCOMPARE(a.findRefAtomWithClass(classOf<Cell>(), "", true, true), &a);
    QCOMPARE(a.findRefAtomWithClass(classOf<Cell>(), "", false, true), nullptr);
    QCOMPARE(a.findRefAtomWithClass(classOf<Cell>(), "OTHER", false, true), nullptr);
    QCOMPARE(a.getAllAtomList(), (QList<CAtom *>{&a, &b, card}));
}

void tst_CAtomBinding::fieldTypes()
{
    const CAtom atom;
    // Names turn into type numbers and back. An unknown name gives a null string, which is more
    // than just an empty one.
    QCOMPARE(atom.getFieldType("int"), "1080");
    QVERIFY(atom.getFieldType("varchar").isNull());
    QCOMPARE(CAtom::getFieldTypeWithTypeNum(1029), "datetime");
    QVERIFY(!CAtom::getEventString(0).isEmpty());
    QCOMPARE(CAtom::getEventString(1), "");
}

void tst_CAtomBinding::formulasThatReadEachOther()
{
    // D comes first in the form and reads both A and what depends on A in two steps.
    const Sheet sheet({"D", "A", "B", "C"}, {"D=A + C", "B=A * 2", "C=B * 2"});
    sheet.cell("A").type("1");
    QCOMPARE(sheet.cell("C").number(), 4);
    QCOMPARE(sheet.cell("D").number(), 5);
    // D must wait for C although it also reads A directly. Worked out at once, it would use the
    // old C and be written a second time.
    QCOMPARE(sheet.cell("D").writes, 1);
}

void tst_CAtomBinding::namesBesideWords_data()
{
    QTest::addColumn<QString>("formula");
    QTest::addColumn<int>("result");
    // With 4 in A and 7 in B the first part is false and the second true, so the result is 1. OR
    // must not be taken for a part of the names beside it.
    QTest::newRow("or") << "@IF(A > 5 OR B > 5, 1, 2)" << 1;
    // Neither 4 > 7 nor 4 > 5 holds, so the second branch is taken.
    QTest::newRow("braces") << "@IF({A > B} OR A > 5, 1, 2)" << 2;
    QTest::newRow("remainder") << "B % A" << 3;
}

void tst_CAtomBinding::namesBesideWords()
{
    QFETCH(QString, formula);
    const Sheet sheet({"A", "B", "C"}, {"C=" + formula});
    sheet.cell("A").type("4");
    sheet.cell("B").type("7"); // the formula has to hear of both
    QTEST(sheet.cell("C").number(), "result");
}

void tst_CAtomBinding::formulasInACircle()
{
    const Sheet sheet({"WON", "DOLLAR", "ROUNDED"},
                      {"WON=DOLLAR * 1000", "DOLLAR=WON / 1000", "ROUNDED=@ROUND(ROUNDED, 1, U)"});
    sheet.cell("DOLLAR").type("2.5");
    // The change goes round to WON but not back into the cell where it began; otherwise DOLLAR
    // would be replaced by 2500 / 1000 with its added decimals.
    QCOMPARE(sheet.cell("WON").number(), 2500);
    QCOMPARE(sheet.cell("DOLLAR").getContentString(true), "2.5"); // stays as typed
    sheet.cell("WON").type("1000");
    QCOMPARE(sheet.cell("DOLLAR").number(), 1);
    sheet.cell("ROUNDED").type("12");
    // A formula that reads its own cell does run after typing: position 1 with U lifts 12 to 20.
    QCOMPARE(sheet.cell("ROUNDED").getContentString(true), "20");
}

void tst_CAtomBinding::resultsLoseTheirZeros()
{
    const Sheet sheet({"PRICE", "TOTAL", "CENTS"}, {"TOTAL=PRICE * 5", "CENTS=@ROUND(TOTAL, -3, R)"});
    sheet.cell("PRICE").type("2.5");
    QCOMPARE(sheet.cell("TOTAL").getContentString(false), "12.5"); // scripts, services and text columns get it so
    // ROUND sets the number of decimals itself, so its closing zero stays: 12.50, where the plain
    // product became 12.5.
    QCOMPARE(sheet.cell("CENTS").getContentString(false), "12.50");
}

void tst_CAtomBinding::changesThatAnswerChanges()
{
    const Sheet sheet({"A", "B", "C"}, {"B=A + 1", "A=B + 1", "C=A + B"});
    for (const char *name : {"A", "B", "C"}) {
        Cell &cell = sheet.cell(name);
        // Starts formulas again from inside a running change. The nested runs have to come to an
        // end, and A must keep the typed 1, which gives B = 2 and C = 3.
        cell.onChange = [&cell, &sheet] {
            cell.onRunOperate();
            sheet.cell("A").onRunOperate(); // as a script may do
        };
    }
    sheet.cell("A").type("1");
    QCOMPARE(sheet.cell("B").number(), 2);
    QCOMPARE(sheet.cell("C").number(), 3);
}

void tst_CAtomBinding::widgetThatGoesAtItsChange()
{
    const Sheet sheet({"A", "B", "C"}, {"B=A + 1", "C=B + 1"});
    AtomList *page = sheet.document->getFirstView()->getAtomList();
    // Removes the cell whose change is under way and the one just being written. The run must cope
    // with both being gone; C alone is left on the page.
    sheet.cell("B").onChange = [&] {
        page->remove(&sheet.cell("A"));
        page->remove(&sheet.cell("B"));
    };
    sheet.cell("A").type("1");
    QCOMPARE(page->getCount(), 1);
}

void tst_CAtomBinding::valuesForAnotherForm()
{
    // Has to exist before callReference, so that it receives the call and records the form name,
    // the parent and the values.
    TestOpener opener;
    Sheet sheet({"NAME", "AGE"});
    auto *card = sheet.add<Card>(CardDescription("CARD"));
    sheet.cell("NAME").setContentString("Kim", false);
    sheet.cell("AGE").setContentString("30.0000000000", false); // as a text column may hold the result of a formula
    // NAME goes out under the name TARGET with the spaces trimmed, AGE keeps its own name. The
    // empty entry, the card and the unknown name pass nothing on.
    card->callReference("Detail", card->collectRefAtom("NAME = TARGET, AGE,,CARD,NOBODY=X"));

    QCOMPARE(opener.models, QStringList("Detail"));
    QCOMPARE(opener.parent.lock(), sheet.document);
    QCOMPARE(opener.values, (QStringList{"TARGET=Kim", "AGE=30"}));
}

void tst_CAtomBinding::recordOfAListRow_data()
{
    QTest::addColumn<bool>("isBound");
    QTest::newRow("fields of the record") << true;
    QTest::newRow("fields that only the widgets name") << false;
}

void tst_CAtomBinding::recordOfAListRow()
{
    QFETCH(bool, isBound);
    const Sheet sheet({"CODE", "NUMBER", "MEMO"}, {}, isBound);
    const auto list = std::make_shared<Keys>();
    list->keys = {&sheet.cell("CODE"), &sheet.cell("NUMBER")};
    Cell &memo = sheet.cell("MEMO");
    // Ties the cell to row 2 of the list; the conditions below are then built from the key cells
    // that the list reports.
    memo.setAtomtoPatchOccur(list.get());
    memo.setRowIndex(2);
    // Needs fields tied to the data, so the unbound form gets an empty condition. The values are
    // quoted, even the number, and the quote inside O'Neil is doubled.
    QCOMPARE(memo.getExternalWhere("CUSTOMER"), isBound ? "CODE='O''Neil' AND NUMBER='2'" : "");
    QCOMPARE(memo.getExternalWhere("OTHER"), "");
    // This form works from the names in the widgets, bound or not. It puts the table before each
    // field and leaves the Int key without quotes.
    QCOMPARE(memo.getExternalWhereForScroll(), "CUSTOMER.CODE='O''Neil' AND CUSTOMER.NUMBER=2");
}

void tst_CAtomBinding::timeAsKeyOfAListRow()
{
    const Sheet sheet({"TIME", "MEMO"}, {}, true);
    sheet.appSetting->setDataSourceInfo(
        0, std::make_shared<DataSourceInfo>("D", "", "shop", "SHOP", "", DataSourceInfo::MsSql, 0));
    // Sheet wrote this field as Char, so the type is changed before a condition is asked for.
    sheet.cell("TIME").getAttrib<InputScndAttrib>()->setType(InputScndAttrib::DateTime);
    const auto list = std::make_shared<Keys>();
    list->keys = {&sheet.cell("TIME")};
    Cell &memo = sheet.cell("MEMO");
    memo.setAtomtoPatchOccur(list.get());
    // The stored digits 20261227101500 are written as a date, a space and a time with colons.
    QCOMPARE(memo.getExternalWhere("CUSTOMER"), "TIME='20261227 10:15:00'");
    // With this data source the table is preceded by the database name, shop, and two points.
    QCOMPARE(memo.getExternalWhereForScroll(), "shop..CUSTOMER.TIME='20261227 10:15:00'");
}

static const TestCase s_case = testCase<tst_CAtomBinding>();
#include "tst_CAtomBinding.moc"
