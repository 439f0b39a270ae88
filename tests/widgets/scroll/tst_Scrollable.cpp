/*
 * Checks a scrolling list of rows through its public calls. A test takes a sample description of a
 * form, alters it where needed, and moves it into a LinesForm, so alterations have to come before
 * that move. It then writes cells, runs scripts or events, or deletes rows, and compares texts,
 * row flags and totals. Row flags read as a letter and a number, such as "N#3" for the untouched
 * row at index 2. Two tests take their cases from a matching _data slot, and two share a form with
 * a picture column.
 */
#include "LinesForm.h"

#include "engine/app/AppManager.h"
#include "engine/app/AppSetting.h"
#include "engine/document/VudirERer.h"
#include "engine/script/objects/ImageServer.h"
#include "engine/widget/MemberId.h"
#include "engine/widget/bases/Touch.h"
#include "foundation/archive/RuntimeClasses.h"
#include "foundation/text/DateLib.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/VariantX.h"
#include "samples/widgets/Shapes.h"
#include "samples/writer/Gif.h"
#include "support/TestCase.h"
#include "support/TestServer.h"
#include "widgets/scroll/ScrollAttrib.h"
#include "widgets/shape/ShapeClasses.h"

#include <QDir>
#include <QTest>

namespace {

// Stands in for the picture field, which a scroll knows by its name.
class Scan : public Touch
{
    STORED_CLASS(Scan, Touch)
};
constexpr int ScanId = 666;
constexpr int Photo = 6; // the column of the picture field

// Builds the sample form with one more column, whose description is that of an input but whose id
// is the one Scan is registered under. The column is also tied to a table field, so a picture put
// into it can mark its row for saving.
sample::Form linesWithPhoto()
{
    Lines lines;
    RuntimeClasses::add<Scan>(ScanId);
    auto &photo = lines.column<sample::Input>("PHOTO", 340, 30);
    photo.id = ScanId;
    lines.form.data.tie(photo, {"LINE", "PHOTO"});
    // The explicit move is needed: a member of a local object is not moved by a plain return, so
    // the form would be copied.
    return std::move(lines.form);
}

} // namespace

// The record of a row scroll, its columns, its rows and their cells.
class tst_Scrollable : public QObject
{
    Q_OBJECT

private slots:
    // Qt Test runs this slot before the test functions, so the shape classes are registered before
    // a form is built from its description.
    void initTestCase() { registerShapeClasses(); }
    void record_data();
    void record();
    void absurdCounts();
    void columns();
    void relationField();
    void writing_data();
    void writing();
    void computedValues();
    void prefix();
    void selectedRowSpeaksForTheList();
    void todayIsNoInput();
    void newRows();
    void deleteRow();
    void dialogClosesWithItsRow();
    void totalWithoutDeletedRow();
    void formulasByScript();
    void wholeAmount();
    void itemByFormula();
    void downloads();
    void picturesByScript();
};

// Options is a set of bits. Bit 0 takes away the adding of rows, bit 2 (value 4) keeps the
// background colour even for an old scroll. The last case sets both (5) at version 111, where
// neither takes effect: rows may be added and no colour is kept.
void tst_Scrollable::record_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<bool>("hasScrollVersion");
    QTest::addColumn<int>("options");
    QTest::addColumn<bool>("mayAdd");
    QTest::addColumn<bool>("keepsColour");
    QTest::newRow("no options, old scroll") << 112 << false << 0 << true << false;
    QTest::newRow("bit 0 forbids") << 112 << true << 1 << false << true;
    QTest::newRow("the selection needs the colour") << 112 << false << 4 << true << true;
    QTest::newRow("before the options") << 111 << false << 5 << true << false;
}

void tst_Scrollable::record()
{
    QFETCH(int, version);
    QFETCH(bool, hasScrollVersion);
    QFETCH(int, options);
    Lines lines;
    lines.form.versions["__CAttrib"] = version;
    // The entry is removed first and put back just for the case that wants it, so its absence
    // stands for an old scroll whatever the sample sets by itself.
    lines.form.versions.remove("__ScrollAttrib");
    if (hasScrollVersion)
        lines.form.versions["__ScrollAttrib"] = 100;
    lines.scroll.attrib.options = unsigned(options);
    LinesForm form(std::move(lines.form));
    QTEST(form.lines().record()->addRow(), "mayAdd");
    QTEST(form.lines().record()->getColorBack().getAlpha() > 0, "keepsColour");
    QCOMPARE(form.lines().columns().count(), 5);
}

// Counts at the top of the int range would overflow in a sum or a product of rows. The expected
// outcome is a form that still gets built, with no rows in either scroll.
void tst_Scrollable::absurdCounts()
{
    Lines lines;
    lines.scroll.attrib.allRows = lines.scroll.attrib.visibleRows = INT_MAX;
    auto &matrix = lines.form.add<sample::MatrixScroll>("MATRIX", {10, 400, 100, 50});
    matrix.attrib.itemsInLine = matrix.attrib.visibleItems = INT_MAX;
    // The matrix is bound to itself, and the two scrolls to each other. Building must come to an
    // end although following these bindings would go round in circles.
    matrix.bind(matrix);
    matrix.bind(lines.scroll);
    lines.scroll.bind(matrix);
    LinesForm form(std::move(lines.form));
    QCOMPARE(form.lines().rows().size(), 0);
    QCOMPARE(form.find<Scrollable>("MATRIX")->rows().size(), 0);
}

// The list of bound atoms and the search for a column differ: the plain square BOX stands in the
// list but is not found as a column. The popup FIND is absent from the list, while the input bound
// to it, CODE, is found at 6.
void tst_Scrollable::columns()
{
    Lines lines;
    auto &popup = lines.column<sample::BindPopup>("FIND", 340, 30);
    lines.scroll.bind(lines.form.add<sample::Square>("BOX", {340, 24, 10, 10}));
    popup.bind(lines.form.add<sample::Input>("CODE", {350, 24, 10, 10}));
    LinesForm form(std::move(lines.form));

    QStringList names;
    for (const CAtom *column : form.lines().getScrollBindedAtom())
        names << column->getProperVar();
    QCOMPARE(names.join(' '), "NO ITEM QTY AMOUNT PAID BOX CODE");
    QCOMPARE(form.lines().findColumn("BOX"), -1);
    QCOMPARE(form.lines().findColumn("CODE"), 6);
    // A name that is no column gives the flag of the row instead of a text; other tests use
    // "LINES" for this.
    QCOMPARE(form.text("UNKNOWN", 2), "N#3");

    form.lines().findAtom("CODE", 8)->setContentString("far", true); // not on the screen
    // Looked up through the form, with no row given and none selected, the name leads to the cell
    // of the first row.
    form.find<CAtom>("CODE")->setContentString("first", true);
    QCOMPARE(form.text("CODE", 8), "far");
    QCOMPARE(form.text("CODE", 0), "first");
}

// A relation field has only a name and a formula pointing at another atom, here KEY. The table
// comes from the scroll, the field name and the value from KEY.
void tst_Scrollable::relationField()
{
    Lines lines;
    auto &key = lines.form.add<sample::Input>("KEY", {10, 400, 100, 40});
    key.attrib.field = "INVOICE_NO";
    key.attrib.length = 5;
    key.attrib.prefix = "R-";
    lines.scroll.attrib.table = "LINE";
    const auto relation = std::make_shared<sample::Input>();
    relation->attrib.name = "RELATION";
    relation->attrib.formula = "#KEY";
    lines.scroll.relationFields = {relation};
    LinesForm form(std::move(lines.form));
    form.find<CAtom>("KEY")->setContentString("7", true);

    CAtom *field = form.lines().getLoadFieldAtomListAtScrollBinded().last();
    QCOMPARE(field->getAttrib()->getTableName(true), "LINE");
    QCOMPARE(field->getAttrib()->getFieldName(), "INVOICE_NO");
    // The prefix counts towards the length: 5 for the field and 2 for "R-" make 7, which leaves
    // room for values such as "R-7".
    QCOMPARE(field->getAttrib()->getFieldLen(), 7);
    QCOMPARE(field->getScrollIndex(), 7);
    QCOMPARE(form.lines().getRelationFieldValue(field), "R-7");
}

void tst_Scrollable::writing_data()
{
    QTest::addColumn<bool>("isLoaded");
    QTest::addColumn<QString>("name");
    QTest::addColumn<QStringList>("texts");
    QTest::addColumn<QString>("after"); // flag, value, built rows
    QTest::newRow("input") << false << "ITEM" << QStringList{"abc"} << "I#4 abc 4";
    // Emptying the cell takes the flag back to N, but the count of built rows stays at 4, as it
    // does not shrink with the text.
    QTest::newRow("emptied again") << false << "ITEM" << QStringList{"abc", ""} << "N#4  4";
    QTest::newRow("blanks are no input") << false << "ITEM" << QStringList{" "} << "N#4   4";
    QTest::newRow("cut to the field") << false << "QTY" << QStringList{"12345"} << "I#4 123 4";
    // The order matters: "1,234" becomes "1234" and is then cut to "123". Cut first, it would be
    // "1,2" and end as "12".
    QTest::newRow("a number without its separators, then cut") << false << "QTY" << QStringList{"1,234"} << "I#4 123 4";
    QTest::newRow("any signs") << false << "ITEM" << QStringList{"wood$%^oak"} << "I#4 wood$%^oak 4";
    QTest::newRow("loaded") << true << "ITEM" << QStringList{"abc"} << "C#17 abc 4";
    // Writing the text that is already there is no change: the flag stays U and no row counts as
    // built.
    QTest::newRow("loaded, the same text") << true << "ITEM" << QStringList{""} << "U#17  0";
    // AMOUNT has no field in the database, so its new value shows and counts as built, yet the
    // loaded row is not marked as changed.
    QTest::newRow("loaded, no field") << true << "AMOUNT" << QStringList{"5"} << "U#17 5 4";
}

void tst_Scrollable::writing()
{
    QFETCH(bool, isLoaded);
    QFETCH(QString, name);
    QFETCH(QStringList, texts);
    LinesForm form(Lines().form);
    Scrollable &lines = form.lines();
    if (isLoaded)
        lines.rows().setLoaded(3, "17");
    // The texts go into the same cell one after the other, which is how a case describes input
    // that is taken back.
    for (const QString &text : texts)
        lines.setContentString(text, name, 3);
    QTEST(QString("%1 %2 %3").arg(form.text("LINES", 3), form.text(name, 3)).arg(lines.builtContent()), "after");
}

// A computed value changes a loaded row, and makes no new one worth saving.
void tst_Scrollable::computedValues()
{
    Lines described;
    // The formula is given twice, as written and in postfix order, with the operator after its
    // operands.
    sample::setFormula(described.item.attrib, "QTY+5", "QTY 5 +");
    LinesForm form(std::move(described.form));
    form.lines().rows().setLoaded(3, "17");
    // Row 2 is new and row 3 is loaded. QTY is empty in both and counts as 0, so ITEM becomes 5 in
    // both; only the loaded row changes its flag, from U to C.
    for (const int row : {2, 3}) {
        VariantX none;
        form.lines().bindAtomAction("QTY", row, MemberId::RunFormulas, none);
        QCOMPARE(form.text("ITEM", row), "5");
    }
    QCOMPARE(form.flags(4), "N#1 N#2 N#3 C#17");
    QCOMPARE(form.lines().builtContent(), 0);
}

// The last argument of getData asks for the prefix. A text that starts with it loses it when asked
// without, "010-1234" giving "1234", while a text with another start comes back whole.
void tst_Scrollable::prefix()
{
    Lines lines;
    lines.item.attrib.prefix = "010-";
    LinesForm form(std::move(lines.form));
    form.lines().setContentString("010-1234", "ITEM", 0);
    form.lines().setContentString("02-55", "ITEM", 1);
    QCOMPARE(form.lines().getData(0, "ITEM", false), "1234");
    QCOMPARE(form.lines().getData(0, "ITEM", true), "010-1234");
    QCOMPARE(form.lines().getData(1, "ITEM", false), "02-55");
    form.lines().setContentString("02-010-7", "ITEM", 2);
    QCOMPARE(form.lines().getData(2, "ITEM", false), "02-010-7"); // only in front it is one
}

// A button below the list, and steps without a script, get the values of the selected row.
void tst_Scrollable::selectedRowSpeaksForTheList()
{
    constexpr int event = 96;
    Lines lines;
    lines.form.add<sample::Action>("OPEN", {10, 400, 100, 40});
    lines.form.add<sample::Input>("TAKER", {10, 450, 100, 40});
    sample::Entry &entry = lines.form.processing.before(event);
    // The steps run in this order: TAKER takes the old text of the selected row before ITEM is
    // overwritten. The other way round it would receive "new". The inner quotes make the second
    // input a fixed text instead of a name.
    entry.step<sample::WidgetStep>("TAKER", MemberId::Value).input = "ITEM";
    entry.step<sample::WidgetStep>("ITEM", MemberId::Value).input = "\"new\"";
    LinesForm form(std::move(lines.form));
    for (int row = 0; row < 3; ++row)
        form.lines().setContentString(QString("item %1").arg(row), "ITEM", row);
    const auto *button = form.find<CAtom>("OPEN");
    QCOMPARE(button->collectRefAtom("ITEM")[0]->getDisplayData(), "item 0"); // as long as none is selected
    form.lines().setSelectedIndex(2);
    QCOMPARE(button->collectRefAtom("ITEM")[0]->getDisplayData(), "item 2");
    form.document->processEvent(0, event);
    QCOMPARE(form.find<CAtom>("TAKER")->getContentString(true), "item 2");
    QCOMPARE(form.text("ITEM", 0), "item 0");
    QCOMPARE(form.text("ITEM", 2), "new");
}

// A date field holding the current day does not count as filled in. Row 4 is therefore ignored and
// row 1 decides the count, 1 + 1 = 2; otherwise it would be 5.
void tst_Scrollable::todayIsNoInput()
{
    Lines lines;
    lines.column<sample::Date>("DAY", 340, 30);
    LinesForm form(std::move(lines.form));
    form.lines().setContentString(DateLib::getCurrentDate(), "DAY", 4);
    form.lines().setContentString("20200101", "DAY", 1);
    QCOMPARE(form.lines().builtContent(), 2);
}

void tst_Scrollable::newRows()
{
    LinesForm form(Lines().form);
    Scrollable &lines = form.lines();
    lines.addScrollRow(9);
    QCOMPARE(lines.rows().size(), 10);
    lines.rows().setLoaded(9, "30");
    lines.addScrollRow(10);
    // Numbering goes on from the number of the row before, 30 + 1, and not from the index, which
    // would give 11.
    QCOMPARE(form.text("LINES", 10), "N#31");

    lines.rows().remove(9);
    lines.clearContent(false, false);
    QVERIFY(lines.rows().deletedRows().empty()); // the rows must not be deleted from the next record
    // After clearing, numbers start from 1 again; the loaded 30 leaves no trace.
    QCOMPARE(form.flags(3), "N#1 N#2 N#3");
}

void tst_Scrollable::deleteRow()
{
    LinesForm form(Lines().form);
    Scrollable &lines = form.lines();
    for (int row = 0; row < 3; ++row)
        lines.setContentString(QString::number(row), "ITEM", row);
    lines.rows().setLoaded(0, "1");
    lines.rows().setLoaded(1, "2");
    // The check mark and the hidden state belong to row 2, and must move along to row 1 when the
    // row above is deleted.
    lines.addCheckBoxStatus(true, 2, "PAID");
    lines.cellPropertyChange("QTY", 2, MemberId::Hidden, true);

    QVERIFY(!lines.deleteRowWithIndex(3));
    QVERIFY(!lines.deleteRowWithIndex(-1));
    QVERIFY(lines.deleteRowWithIndex(1));
    // A row has two flags. By the default one, the row that moved up to index 1 looks like a
    // change of number 2; its real flag still says I#3, a row to insert. The deleted row is kept
    // apart as D#2, since the database has it.
    QCOMPARE(form.flags(5), "U#1 C#2 C#3 N#4 N#4");
    QCOMPARE(form.flags(5, &ScrollRow::real), "U#1 I#3 N#4 N#11 N#5");
    QCOMPARE(lines.rows().deletedRows().at(0).real.text(), "D#2");
    form.bench.step();
    QCOMPARE(form.text("ITEM", 1), "2");
    QVERIFY(lines.findCheckBoxStatus(1, "PAID") && !lines.findCheckBoxStatus(2, "PAID"));
    QVERIFY(form.cell("QTY", 1)->isHidden() && !form.cell("QTY", 2)->isHidden());

    QVERIFY(lines.deleteRowWithIndex(1)); // the row looks changed, but the database never had it
    QCOMPARE(lines.rows().deletedRows().size(), 1);
}

// Deleting a row shifts those below it, so a dialog opened for row 1 has to close even when row 0
// is the one deleted.
void tst_Scrollable::dialogClosesWithItsRow()
{
    Lines described;
    described.column<sample::Date>("DAY", 340, 30);
    described.item.attrib.menu = {"box"};
    LinesForm form(std::move(described.form));
    // Each round of the loop below deletes a row. With four filled rows, row 1 still has content
    // in the second round.
    for (int row = 0; row < 4; ++row)
        form.lines().setContentString("a", "ITEM", row);
    form.bench.step();
    // This is a reference, not a copy, so the sizes compared below follow the dialogs as they open
    // and close.
    const auto &dialogs = form.screen.screen()->view()->views();
    for (const bool isMenu : {false, true}) {
        VariantX none;
        if (isMenu)
            form.lines().findAtom("ITEM", 1)->action(MemberId::OpenPopup, {}, none);
        else
            form.tap(form.cell("DAY", 1));
        QCOMPARE(dialogs.size(), 1);
        form.lines().deleteRowWithIndex(0);
        QCOMPARE(dialogs.size(), 0); // else another row would get the day or the item
    }
}

// AMOUNT is twice QTY, so row 0 ends at 6 and row 1 at the 9 typed by hand. Without row 0 the
// total is 9.00. The moved row still reads "9" and not "4.00", which shows that its formula did
// not run again.
void tst_Scrollable::totalWithoutDeletedRow()
{
    Lines lines;
    lines.form.script.text = R"(on open() { "QTY"[0].value = 1; "QTY"[1].value = 2; })";
    LinesForm form(std::move(lines.form));
    form.lines().setContentString("9", "AMOUNT", 1);               // by hand, in place of the formula's
    form.lines().cellPropertyChange("QTY", 0, MemberId::Value, 3); // in no other row, though none is selected
    QVERIFY(form.lines().deleteRowWithIndex(0));
    QCOMPARE(form.find<CAtom>("TOTAL")->getContentString(false), "9.00");
    QCOMPARE(form.text("AMOUNT", 0), "9");
}

// A script names rows by index, and formulas must run in the named row, not in the selected row 0.
// Twice the quantities 1, 4 and 5 gives 2 + 8 + 10 = 20.00. Reading the empty row 2 yields 0 and
// must not compute an amount there.
void tst_Scrollable::formulasByScript()
{
    Lines lines;
    lines.form.add<sample::Action>("GO", {10, 400, 100, 40});
    lines.form.script.text = R"(var empty; var read;
        on open() { "QTY"[0].value = 1; }
        on GO.click() { "QTY"[7].value = 4; "QTY"[10].value = 5; empty = "QTY"[2].value; read = "QTY"[7].value + 1; })";
    LinesForm form(std::move(lines.form));
    form.lines().setSelectedIndex(0);
    form.tap(form.find<CAtom>("GO")->getAtomView());
    QCOMPARE(form.text("AMOUNT", 7), "8.00");
    QCOMPARE(form.text("AMOUNT", 2), "");
    QCOMPARE(form.find<CAtom>("TOTAL")->getContentString(false), "20.00");
    QCOMPARE(form.value("empty"), "0");
    QCOMPARE(form.value("read"), "5");
}

void tst_Scrollable::wholeAmount()
{
    Lines lines;
    lines.amount.attrib.type = sample::InputScndAttrib::Int;
    // The result 60.00 cut to three characters would be "60.", so the decimals have to go before
    // the length is applied.
    lines.amount.attrib.length = 3;
    lines.form.script.text = R"(on open() { "QTY"[0].value = 30; })";
    const LinesForm form(std::move(lines.form));
    QCOMPARE(form.text("AMOUNT", 0), "60"); // no "60." is left of the result's decimals
}

void tst_Scrollable::itemByFormula()
{
    Lines lines;
    auto &size = lines.column<sample::Combo>("SIZE", 340, 30);
    // The part before the $ is the value of the item, the rest its label. The formula gives 3 * 10
    // = 30, and the cell must hold that value, not "large".
    size.attrib.memory = {"30$large"};
    sample::setFormula(size.attrib, "QTY*10", "QTY 10 *");
    lines.form.script.text = R"(on open() { "QTY"[0].value = 3; })";
    const LinesForm form(std::move(lines.form));
    QCOMPARE(form.text("SIZE", 0), "30"); // a save takes it from there
}

// Replies come in after rows have moved or changed. A picture has to follow its row, and must not
// appear in a row whose address is another by then.
void tst_Scrollable::downloads()
{
    TestServer server;
    server.on("/good", TestServer::Reply("picture"));
    server.on("/other", TestServer::Reply("other"));
    LinesForm form(linesWithPhoto());
    Scrollable &lines = form.lines();
    const int waits = form.screen.waits;
    const auto picture = [&](int row) { return lines.getImageData(row, Photo, "PHOTO", ""); };
    for (int row = 0; row < 4; ++row)
        lines.setContentString(server.url(row == 1 ? "/good" : row == 2 ? "/missing" : "/other"), "PHOTO", row);
    // The first call has nothing to return yet; the picture is there only once the bench has
    // settled.
    QCOMPARE(picture(1), "");
    lines.setContentString("no address", "PHOTO", 3);
    lines.deleteRowWithIndex(0);
    form.bench.settle();

    // With row 0 gone, /good has moved from row 1 to 0, /missing from 2 to 1, and the row without
    // an address from 3 to 2.
    QCOMPARE(picture(0), "picture");
    QCOMPARE(picture(1), "");
    QCOMPARE(picture(2), "");
    // Settling again gives a repeated request, had the calls above caused one, time to reach the
    // server before the requests are counted. The failed address must not be asked for twice
    // either.
    form.bench.settle();
    QCOMPARE(form.text("PHOTO", 0), server.url("/good"));
    QCOMPARE(server.requests("/good").size(), 1);
    QCOMPARE(server.requests("/missing").size(), 1);
    QCOMPARE(form.screen.waits, waits);
}

void tst_Scrollable::picturesByScript()
{
    LinesForm form(linesWithPhoto());
    Scrollable &lines = form.lines();
    QFile file(AppManager::getAbsolutePath(form.appSetting->appId(), "@DOWNLOAD:/logo.png"));
    // The file stays open until the end of the test, so the flush is needed: bytes left in the
    // buffer would be missing when the scroll reads the file by its path.
    QVERIFY(file.open(QIODevice::WriteOnly) && file.write("logo") && file.flush());
    lines.cellPropertyChange("PHOTO", 2, MemberId::Value, QString("@DOWNLOAD:/logo.png"));
    QCOMPARE(lines.getSaveFlag(2), "I");
    QCOMPARE(lines.builtContent(), 3);

    // A value read from one cell can be assigned to another, and the picture goes with it. The
    // next block does the same through the scroll's own property, with row and column name as
    // arguments.
    VariantX value;
    lines.getCellProperty("PHOTO", 2, MemberId::Value, value);
    lines.cellPropertyChange("PHOTO", 1, MemberId::Value, value);
    QCOMPARE(lines.getImageData(1, Photo, "", ""), "logo");

    VariantX same; // by the scroll's own value
    lines.getProperty(MemberId::Value, CVarArrayX::arguments({2, QString("PHOTO")}), same);
    lines.setProperty(MemberId::Value, CVarArrayX::arguments({0, QString("PHOTO")}), same);
    QCOMPARE(lines.getImageData(0, Photo, "", ""), "logo");

    // Besides a path, a cell takes the picture itself as Base64 text and gives back the decoded
    // bytes.
    const QByteArray gif = sample::gif({10});
    lines.cellPropertyChange("PHOTO", 0, MemberId::Value, QString::fromLatin1(gif.toBase64()));
    QCOMPARE(lines.getImageData(0, Photo, "", ""), gif);

    // The path leaves its starting folder by "..". It yields no picture, and row 2, with nothing
    // else filled in, returns to N.
    lines.cellPropertyChange("PHOTO", 2, MemberId::Value, QString("@GALLERY:/../download/logo.png"));
    QCOMPARE(lines.getImageData(2, Photo, "", ""), "");
    QCOMPARE(lines.getSaveFlag(2), "N");
}

// The test class is defined in a .cpp file, so the moc output for its Q_OBJECT has to be included
// after the definition.
static const TestCase s_case = testCase<tst_Scrollable>();
#include "tst_Scrollable.moc"
