/*
 * Plays a user who fills, filters, deletes and saves the rows of a list, and compares what the
 * rows show with what the database holds. orders() describes the form, RowForm builds it and turns
 * typing, choosing and tapping into events on a test bench, and the tests repeat their steps for
 * two kinds of scroll on three databases. Each step works on what the last one left in the form
 * and its tables, so the order within a test matters. shown() reads the list with its total, while
 * stored() and scalar() read the tables.
 */
#include "DetailForm.h"
#include "engine/widget/MemberId.h"
#include "platform/controls/TextBox.h"
#include "samples/widgets/PictureFields.h"
#include "samples/writer/Gif.h"
#include "support/TestCase.h"
#include "widgets/input/choice/Combo.h"
#include "widgets/picture/PictureClasses.h"

#include <QTest>

namespace {

using Record = sample::InputScndAttrib;

// What people put into a list: besides the item and its number a colour that belongs to the item, a check box, a date, a
// photo, an amount and a button that removes the row. Below it are the total and a search field.
DetailForm::Design orders(int database, bool isExtension, bool storesTotal = false)
{
    // The cells stand in two lines, at y 24 and 74, so a row needs a height of 100.
    DetailForm::Design design{.database = DetailForm::Database(database), .isExtension = isExtension, .rowHeight = 100};
    design.columns = ", KIND TEXT, PAID TEXT, DAY TEXT, PHOTO BLOB";
    // Code 1 means red beside a pen and wide beside a ruler, so a name can't be found by its code
    // alone.
    design.tables = {"CREATE TABLE KIND (CODE TEXT, NAME TEXT, ITEM TEXT)",
                     "INSERT INTO KIND VALUES ('1', 'red', 'pen'), ('2', 'blue', 'pen'), ('1', 'wide', 'ruler')"};
    // The condition is emptied first, so that clearing FIND brings back the lines that the last
    // search left out. Typing ul gives ITEM LIKE '%ul%', which ruler meets and pen doesn't.
    design.script = R"(
        on LINES.click(row, name) { if (name == "REMOVE") { LINES.379(row); } }
        on FIND.change() {
            LINES.355 = "";
            if (FIND.value != "") { LINES.355 = "ITEM LIKE '%" & FIND.value & "%'"; }
            LINES.345();
        }
    )";
    if (storesTotal)
        design.tables << "ALTER TABLE HEAD ADD TOTAL INTEGER";
    // The flag is captured by value, because the lambda leaves orders() inside the design and runs
    // when the parameter is gone.
    design.more = [storesTotal](sample::Form &form, const auto &bind) {
        auto &kind = form.add<sample::Combo>("KIND", {10, 74, 100, 42});
        kind.attrib.fromMemory = false;
        kind.attrib.listSqlIndex = form.data.add("KINDS", "SELECT CODE, NAME FROM KIND WHERE ITEM = '#ITEM'");
        form.data.tie(kind, {"LINE", "KIND", Record::Char, 5});
        auto &paid = form.add<sample::Check>("PAID", {115, 74, 40, 42});
        form.data.tie(paid, {"LINE", "PAID", Record::Char, 1});
        auto &day = form.add<sample::Date>("DAY", {160, 74, 100, 42});
        form.data.tie(day, {"LINE", "DAY", Record::Char, 8});
        auto &photo = form.add<sample::Scan>("PHOTO", {265, 74, 42, 42});
        form.data.tie(photo, {"LINE", "PHOTO", Record::Image, 0});
        auto &amount = form.add<sample::Input>("AMOUNT", {285, 24, 90, 42});
        // A formula is given twice, as text and as tokens in postfix order: QTY 3 gives 3 2 *,
        // which is 6.
        sample::setFormula(amount.attrib, "QTY*2", "QTY 2 *");
        auto &total = form.add<sample::Input>("TOTAL", {10, 560, 100, 42});
        sample::setFormula(total.attrib, "SUM(AMOUNT)", "AMOUNT SUM");
        total.attrib.tokens.back()->kind = 200; // a function
        if (storesTotal)
            form.data.tie(total, {"HEAD", "TOTAL", Record::Double});
        amount.attrib.type = total.attrib.type = Record::Double;
        amount.attrib.period = total.attrib.period = 0;
        form.add<sample::Input>("FIND", {120, 560, 100, 42});
        auto &remove = form.add<sample::Action>("REMOVE", {310, 74, 60, 42});
        // These cells are repeated in the rows of the list. TOTAL and FIND stay unbound, since
        // they stand once below it.
        for (const sample::Widget *cell :
             std::initializer_list<const sample::Widget *>{&kind, &paid, &day, &photo, &amount, &remove})
            bind(*cell);
    };
    return design;
}

class RowForm : public DetailForm
{
public:
    using DetailForm::DetailForm;

    // A negative row means a field outside the list. The old text is selected before typing, so
    // the new one replaces it; for an empty text a backspace deletes the selection. Leaving the
    // text box ends the edit, on which formulas and change scripts depend.
    void write(const QString &name, int row, const QString &text)
    {
        tap(row < 0 ? find<CAtom>(name) : cell(name, row));
        plat::Screen::selectAll();
        bench.type(text.isEmpty() ? "\b" : text);
        plat::TextBox::leaveAll(&bench.screen());
        bench.step(0.5);
    }
    void tap(const QString &name, int row) { tap(cell(name, row)); }
    // Items count from 0 and are 30 high, so item 0 is tapped at y 70 and item 1 at y 100.
    void choose(const QString &name, int row, int item) { answer(name, row, {100, 55 + 30 * (item + 0.5)}); }
    void takeToday(const QString &name, int row) { answer(name, row, {285, 286}); }
    QString shown() // the built rows as the user sees them, and the total
    {
        QString text;
        for (int row = 0; row < lines().builtContent(); ++row) {
            const auto *kind = dynamic_cast<Combo *>(lines().findAtom("KIND", row));
            const QString amount = lines().getData(row, "AMOUNT", true);
            if (!amount.isEmpty()) // else the row has been emptied
                text += lines().getData(row, "ITEM", true) + ' ' + kind->displayValue() + ' ' + amount + ", ";
        }
        return text + find<CAtom>("TOTAL")->getContentString(false);
    }

private:
    // The tap on the cell opens a dialog as the last view of the form's screen. It has to be
    // inserted into the bench's screen before a tap at the given place can reach it.
    void answer(const QString &name, int row, QPointF place)
    {
        tap(name, row);
        auto *dialog = dynamic_cast<DialogView *>(screen.screen()->view()->views().back());
        bench.screen().insert(dialog);
        bench.step();
        bench.tap(dialog->dialogView(), place);
        bench.step(0.5);
    }
    CAtom *cell(const QString &name, int row) { return lines().findAtomInScrollTableAtomList(name, row); }
    void tap(CAtom *atom)
    {
        // Ends the run at once, because the next line would dereference the null pointer.
        if (!atom)
            qFatal("The row is not on the screen");
        bench.tap(atom->getOwnView());
        bench.step(0.5);
    }
};

} // namespace

// A form with a list, as people work with it.
class tst_RowForm : public QObject
{
    Q_OBJECT

private slots:
    // QTest runs this once before the tests; the PHOTO cell needs the picture classes.
    void initTestCase() { registerPictureClasses(); }
    void dayOfWork_data();
    void dayOfWork();
    // QTest finds the data of a test by the name of its slot, so each test needs a slot of its
    // own, even for the same rows.
    void totalOfAllRows_data() { dayOfWork_data(); }
    void totalOfAllRows();
    void storedTotalBesideAFilter_data() { dayOfWork_data(); }
    void storedTotalBesideAFilter();
    void namesOfNewCodes_data() { dayOfWork_data(); }
    void namesOfNewCodes();
};

void tst_RowForm::dayOfWork_data()
{
    QTest::addColumn<int>("database");
    QTest::addColumn<bool>("isExtension");
    const char *const names[] = {"file", "JSON", "XML"};
    for (bool isExtension : {false, true}) {
        // The index is cast to DetailForm::Database later, so the names must keep the order of
        // that enumeration.
        for (int database = 0; database < 3; ++database)
            QTest::addRow("%s, %s", isExtension ? "extension" : "rows", names[database]) << database << isExtension;
    }
}

void tst_RowForm::dayOfWork()
{
    QFETCH(int, database);
    QFETCH(bool, isExtension);
    RowForm form(orders(database, isExtension));
    for (int row = 0; row < 3; ++row) {
        form.write("ITEM", row, row == 1 ? "ruler" : "pen");
        form.write("QTY", row, QString::number(row + 3));
        // Rows 0 and 1 take the first choice and row 2 the second: red, wide and blue.
        form.choose("KIND", row, row / 2);
    }
    form.tap("PAID", 0);
    form.takeToday("DAY", 0);
    const QString photo = QString::fromLatin1(sample::gif({10}).toBase64());
    form.lines().cellPropertyChange("PHOTO", 1, MemberId::Value, photo);
    QCOMPARE(form.shown(), "pen red 6, ruler wide 8, pen blue 10, 24");
    QVERIFY(form.save());
    const QString cells = "ITEM || QTY || KIND || PAID || ifnull(DAY, '') || (PHOTO NOTNULL)";
    // Read pen31Y202405150 as pen, 3, code 1, Y, 20240515 and 0 for no photo. The day shows that
    // the form's today is a fixed date.
    QCOMPARE(form.stored(cells), "pen31Y202405150 ruler41N1 pen52N0");

    form.load();
    QCOMPARE(form.shown(), "pen red 6, ruler wide 8, pen blue 10, 24");
    form.write("QTY", 1, "7");
    form.tap("REMOVE", 0);
    // The total follows the deletion before any save: 7*2 + 5*2 = 24.
    QCOMPARE(form.shown(), "ruler wide 14, pen blue 10, 24");
    QVERIFY(form.save());
    QCOMPARE(form.stored(cells), "ruler71N1 pen52N0");

    form.write("FIND", -1, "ul");
    QCOMPARE(form.shown(), "ruler wide 14, 14");
    // Row 0 of the filtered list is the ruler, which was row 0 of the full list as well; the pen
    // must keep its 5.
    form.write("QTY", 0, "8");
    QVERIFY(form.save());
    form.write("FIND", -1, "");
    QCOMPARE(form.shown(), "ruler wide 16, pen blue 10, 26");

    for (int row = 2; row < 9; ++row)
        form.type(row, QStringLiteral("x%1").arg(row));
    // Scrolls past five rows of 100, so that the next taps meet rows that were out of sight. Row 7
    // holds x7 and row 6 holds x6.
    form.table().setOffset({0, 500});
    form.bench.step(0.5);
    form.write("QTY", 7, "9");
    form.tap("REMOVE", 6);
    QVERIFY(form.save());
    QCOMPARE(form.stored("ITEM || ifnull(QTY, '')"), "ruler8 pen5 x2 x3 x4 x5 x79 x8");
}

void tst_RowForm::totalOfAllRows()
{
    QFETCH(int, database);
    QFETCH(bool, isExtension);
    DetailForm::Design design = orders(database, isExtension);
    design.allRows = isExtension ? 10 : 15; // an extension scroll would load the others later
    RowForm form(design);
    form.store({1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15});
    // Fifteen lines with QTY 1 make 15*2 = 30, also where the list has loaded just ten of them.
    QCOMPARE(form.find<CAtom>("TOTAL")->getContentString(false), "30");
}

void tst_RowForm::storedTotalBesideAFilter()
{
    QFETCH(int, database);
    QFETCH(bool, isExtension);
    RowForm form(orders(database, isExtension, true));
    for (int row = 0; row < 3; ++row) {
        form.write("ITEM", row, row == 1 ? "ruler" : "pen");
        form.write("QTY", row, QString::number(row + 3));
    }
    QVERIFY(form.save());
    QCOMPARE(form.scalar("SELECT TOTAL FROM HEAD"), "24");
    form.write("FIND", -1, "ul");
    // Two edits before one save: the total must move from the stored 4 to 8 and not count the 7 as
    // well. With the hidden pens that is 6 + 16 + 10 = 32.
    form.write("QTY", 0, "7");
    form.write("QTY", 0, "8");
    QVERIFY(form.save());
    QCOMPARE(form.scalar("SELECT TOTAL FROM HEAD"), "32");
    form.load();
    // The filter outlasts the load, so this removes the ruler: 32 - 16 = 16.
    form.tap("REMOVE", 0);
    QVERIFY(form.save());
    QCOMPARE(form.scalar("SELECT TOTAL FROM HEAD"), "16");
}

void tst_RowForm::namesOfNewCodes()
{
    QFETCH(int, database);
    QFETCH(bool, isExtension);
    RowForm form(orders(database, isExtension));
    form.write("ITEM", 0, "pen");
    form.write("QTY", 0, "3");
    form.choose("KIND", 0, 0);
    QVERIFY(form.save());
    // The code is added after the combo has already listed its names, so the load has to read the
    // names anew to show green.
    form.run("INSERT INTO KIND VALUES ('3', 'green', 'pen')");
    form.run("UPDATE LINE SET KIND = '3' WHERE NO = 1");
    form.load();
    QCOMPARE(form.shown(), "pen green 6, 6");
}

static const TestCase s_case = testCase<tst_RowForm>();
#include "tst_RowForm.moc"
