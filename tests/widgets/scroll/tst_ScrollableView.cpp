/*
 * Drives a table of input rows, and at the end a matrix, by taps, drags and typed text, and checks
 * what the rows show, store and report to scripts. A test describes the form with Lines, adjusts
 * the description and hands it to LinesForm, which runs it. Rows are 50 high and five fit, so rows
 * 5 to 9 start out of sight and come into view in cell widgets that are used again. cell() gives
 * the view now showing a row, while text() also reads rows out of sight. bench.step() lets pending
 * work and drawing happen before a result is read.
 */
#include "LinesForm.h"

#include "engine/document/VudirERer.h"
#include "engine/document/page/OrderAtom.h"
#include "engine/widget/MemberId.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/Label.h"
#include "platform/controls/TextBox.h"
#include "platform/services/Contacts.h"
#include "samples/widgets/Shapes.h"
#include "support/TestCase.h"
#include "widgets/input/choice/Radio.h"
#include "widgets/input/lookup/BindPopup.h"
#include "widgets/input/text/Input.h"
#include "widgets/shape/ShapeClasses.h"

#include <QTest>

namespace {

// The view must be a text box or a label. Whatever is not a text box is taken for a label without
// a check, so neither null nor another kind of view may come here.
QString shownText(plat::View *view)
{
    auto *box = dynamic_cast<plat::TextBox *>(view);
    return box ? box->text() : static_cast<plat::Label *>(view)->text();
}

// A tap on a row asks the screen to close the form, where a test does what it likes.
sample::Form closingLines()
{
    Lines lines;
    // With this option the row's own click comes before that of the tapped cell, so the form
    // closes while the tap is still being worked off.
    lines.scroll.attrib.options = sample::ScrollAttrib::MarksSelectedRow;
    lines.form.script.text = "on LINES.click(row, name) { form.233(); }";
    // A plain return does not move a member of a local object, so without the explicit move the
    // form would be copied.
    return std::move(lines.form);
}

} // namespace

// Row scroll and matrix under a finger.
class tst_ScrollableView : public QObject
{
    Q_OBJECT

private slots:
    void typing();
    void typedTextStaysInItsRow();
    void clickTakesTypedText();
    void copiesAreReused();
    void endsWithThePage();
    // Qt runs a function ending in _data first and then its namesake once for each row of the
    // table it filled.
    void rowEvents_data();
    void rowEvents();
    void handlerDeletesItsRow();
    void handlerClosesTheForm();
    void scrollEvents();
    void touchedRowHoldsTheForm();
    void radioGroups();
    void lookup();
    void focusMoves();
    void takesReturnedValues();
    void cellProperties();
    void shadowInRow();
    void scriptChangesAShapeInRows();
    void buttonInRow();
    void buttonFillsItsRow();
    void shownBeforeItStarts();
    void matrix();
};

void tst_ScrollableView::typing()
{
    LinesForm form(Lines().form);
    form.tap(form.cell("QTY", 0));
    form.bench.type("3");
    form.tap(form.cell("QTY", 2));
    form.bench.type("4");
    form.tap(form.cell("PAID", 1)); // selects another row before the edit ends
    // A row's amount is twice its quantity here: 3 gives 6.00, 4 gives 8.00, and the column adds
    // up to 14.00.
    QCOMPARE(shownText(form.cell("AMOUNT", 0)), "6.00");
    QCOMPARE(shownText(form.cell("AMOUNT", 2)), "8.00");
    QCOMPARE(form.find<CAtom>("TOTAL")->getContentString(false), "14.00");
    // The flags count rows from 1. Rows 0 and 2 took typed text and turn to I, while ticking the
    // check box leaves row 1 at N.
    QCOMPARE(form.flags(3), "I#1 N#2 I#3");
    QVERIFY(form.lines().findCheckBoxStatus(1, "PAID"));
    form.lines().setContentString("7.5", "AMOUNT", 4); // as a table has it
    form.bench.step();
    QCOMPARE(shownText(form.cell("AMOUNT", 4)), "7.50");
}

void tst_ScrollableView::typedTextStaysInItsRow()
{
    LinesForm form(Lines().form);
    form.tap(form.cell("ITEM", 0));
    form.bench.type("nails");
    // The focus must be gone before the row is quite out of sight, because its widget will soon
    // serve another row and typing would go on there.
    form.scrollTo(49.5); // a hair of the row is left
    QVERIFY(!plat::TextBox::focused());
    form.scrollTo(250);
    QCOMPARE(form.text("ITEM", 0), "nails");
    // These rows appear in widgets that served other rows before, so a leftover "nails" would show
    // up here.
    for (int row = 5; row < 10; ++row)
        QCOMPARE(shownText(form.cell("ITEM", row)), "");

    form.tap(form.cell("ITEM", 6));
    form.bench.type("screws");
    // The edit is still open when row 0 goes. The typed text must follow its row from index 6 to 5
    // and leave nothing behind at 6.
    form.lines().deleteRowWithIndex(0);
    QCOMPARE(form.text("ITEM", 5), "screws");
    QCOMPARE(form.text("ITEM", 6), "");
}

// A shape takes no focus.
void tst_ScrollableView::clickTakesTypedText()
{
    registerShapeClasses();
    Lines lines;
    lines.form.add<sample::Square>("GO", {10, 400, 100, 40});
    lines.form.script.text = R"(var read = ""; on GO.click() { read = "ITEM"[0].value; })";
    LinesForm form(std::move(lines.form));
    form.tap(form.cell("ITEM", 0));
    form.bench.type("nails");
    // The focus stays in the text box, so nothing ends the edit by itself: the text has to reach
    // row 0 before the script of GO reads it.
    form.tap(form.find<CAtom>("GO")->getAtomView());
    QCOMPARE(form.value("read"), "nails");
}

void tst_ScrollableView::copiesAreReused()
{
    Lines lines;
    lines.scroll.attrib.allRows = 100;
    LinesForm form(std::move(lines.form));
    // Halfway into a row, six rows are in view (25 to 275 touches rows 0 to 5), one more than at
    // rest. The count taken here is therefore the largest the table needs.
    form.scrollTo(25);
    const int widgets = form.document->getOrderAtom()->getCount();
    for (int offset = 0; offset < 2000; offset += 130)
        form.scrollTo(offset);
    QCOMPARE(form.document->getOrderAtom()->getCount(), widgets);
    // The last offset was 15 x 130 = 1950, which puts row 39 at the top and row 40 below it.
    QCOMPARE(shownText(form.cell("NO", 40)), "40");
    form.lines().setSelectedIndex(40);
    form.lines().setContentString("far", "ITEM", 40);
    // The call names no row, so the answer comes from the selected one.
    QCOMPARE(form.lines().getColumnContentString("ITEM", false), "far");
}

void tst_ScrollableView::endsWithThePage()
{
    Lines lines;
    // A hundred visible rows would take 100 x 50 = 5000, so the table has to be cut off at the
    // lower edge of the page.
    lines.scroll.attrib.allRows = lines.scroll.attrib.visibleRows = 100;
    LinesForm form(std::move(lines.form));
    QCOMPARE(form.lines().getAtomView()->frame().bottom(), form.bench.screen().bounds().height());
}

void tst_ScrollableView::rowEvents_data()
{
    QTest::addColumn<bool>("marksRow");
    QTest::addColumn<QString>("tapped");
    QTest::addColumn<QString>("heard");
    // The expected text holds row, name and a blank for each event in the order heard. A plain
    // cell such as NO has no click of its own, so without the option nothing is heard.
    QTest::newRow("a row without the option") << false << "NO"
                                              << "";
    QTest::newRow("a row with it") << true << "NO"
                                   << "3LINES ";
    QTest::newRow("a check box") << false << "PAID"
                                 << "3PAID ";
    QTest::newRow("the row comes first") << true << "PAID"
                                         << "3LINES 3PAID ";
}

void tst_ScrollableView::rowEvents()
{
    QFETCH(bool, marksRow);
    QFETCH(QString, tapped);
    Lines lines;
    lines.scroll.attrib.options = marksRow ? unsigned(sample::ScrollAttrib::MarksSelectedRow) : 0;
    lines.form.script.text = R"(var heard = ""; on LINES.click(row, name) { heard = heard & row & name & " "; })";
    LinesForm form(std::move(lines.form));
    form.tap(form.cell(tapped, 3));
    // The tap selects the row with or without the option. The mark depends on it, and -1 means
    // that no row is marked.
    QCOMPARE(form.lines().getSelectedIndex(), 3);
    QCOMPARE(form.lines().markedRow(), marksRow ? 3 : -1);
    QTEST(form.value("heard"), "heard");
}

void tst_ScrollableView::handlerDeletesItsRow()
{
    LinesForm form(closingLines());
    form.lines().setContentString("nails", "ITEM", 1);
    // Runs inside the row's click, before the check box has changed. Row 1 moves up to index 0
    // meanwhile, and the tick must not land there.
    form.screen.onClose = [&] { form.lines().deleteRowWithIndex(0); };
    form.tap(form.cell("PAID", 0));
    QCOMPARE(form.text("ITEM", 0), "nails");
    QVERIFY(!form.lines().findCheckBoxStatus(0, "PAID")); // the tap was for the row that has gone
}

void tst_ScrollableView::handlerClosesTheForm()
{
    LinesForm form(closingLines());
    form.tap(form.cell("ITEM", 1));
    form.bench.type("nails");
    // Destroys the document while its own click is still on the stack and typed text is pending.
    // Whatever runs after the script must not touch the table again; reaching the last check is
    // the real test.
    form.screen.onClose = [&] { form.document.reset(); };
    form.tap(form.cell("PAID", 0));
    QVERIFY(!form.document);
}

void tst_ScrollableView::scrollEvents()
{
    Lines lines;
    lines.form.script.text = R"(var heard = "";
        on LINES.47() { heard = heard & "first "; } on LINES.48() { heard = heard & "last "; })";
    LinesForm form(std::move(lines.form));
    // Ten rows take 500 and the table shows 250, so a drag of 300 reaches the end with row 5 on
    // top. The long steps let the motion run out.
    form.bench.drag(&form.table(), {0, -300});
    form.bench.step(5);
    QCOMPARE(form.lines().scrollPageStart(), 5);
    form.bench.drag(&form.table(), {0, 300});
    form.bench.step(5);
    // Standing at the top when the form opens raises nothing: "first" is heard after the way back.
    QCOMPARE(form.value("heard"), "last first ");
}

void tst_ScrollableView::touchedRowHoldsTheForm()
{
    // Remembers whether scrolling was switched off at some time. wasHeld stays set until the test
    // clears it, while scrolls follows the latest call.
    struct Page : TestScreen
    {
        void setScrollable(bool on) override
        {
            scrolls = on;
            wasHeld |= !on;
        }
        bool scrolls = true;
        bool wasHeld = false;
    } page;
    // Declared after page, so the document goes first and does not outlive the screen it was
    // given.
    LinesForm form(Lines().form);
    form.document->setUIViewController(&page);
    plat::Device::current().tablet = true;
    for (const double seconds : {0.3, 1.0}) { // a tap, and a long press, which ends the touch in its own way
        page.wasHeld = false;
        form.bench.hold(form.cell("NO", 1), seconds);
        QVERIFY(page.wasHeld && page.scrolls);
    }
}

void tst_ScrollableView::radioGroups()
{
    Lines lines;
    for (int i = 0; i < 4; ++i) {
        auto &radio = lines.column<sample::Radio>(QString("R%1").arg(i), 340 + 10 * i, 10);
        radio.attrib.value = QString("v%1").arg(i);
        // R0 and R2 start groups, which pairs R0 with R1 and R2 with R3. The first of a group is
        // checked unless notDefault is set, so an untouched row reads x---.
        radio.attrib.startsGroup = i % 2 == 0;
        radio.attrib.notDefault = i == 2;
    }
    LinesForm form(std::move(lines.form));
    const auto checked = [&](int row) {
        QString marks;
        for (const char *name : {"R0", "R1", "R2", "R3"})
            marks += static_cast<Radio *>(form.lines().findAtom(name, row))->isCheckedStatus() ? 'x' : '-';
        return marks;
    };
    form.tap(form.cell("R1", 1));
    form.tap(form.cell("R3", 2));
    QCOMPARE(checked(0), "x---");
    QCOMPARE(checked(1), "-x--");
    QCOMPARE(checked(2), "x--x");
    QCOMPARE(form.text("R0", 2), "v0"); // a row with input holds what it shows
}

void tst_ScrollableView::lookup()
{
    Lines lines;
    auto &popup = lines.column<sample::BindPopup>("FIND", 340, 30);
    popup.attrib.fromMemory = true;
    // An entry is a code and a name parted by $, which belong to the two bound inputs in the order
    // of binding.
    popup.attrib.memory = {"1$Nails", "2$Screws"};
    popup.bind(lines.form.add<sample::Input>("CODE", {340, 24, 10, 40}));
    popup.bind(lines.form.add<sample::Input>("NAME", {350, 24, 30, 40}));
    LinesForm form(std::move(lines.form));
    // Kept so that the atom can be asked for its row again after work on another row.
    CAtom *shared = form.lines().findAtom("CODE", 1)->getAtomtoPatchOccur();
    VariantX none;
    // Rows 0 to 4 are in view: the popup is refused for row 8 and opened for row 1.
    QCOMPARE(form.lines().runCellAction("CODE", 8, MemberId::OpenPopup, none), ScriptResult::NoRecord);
    QCOMPARE(form.lines().runCellAction("CODE", 1, MemberId::OpenPopup, none), ScriptResult::Done);

    form.lines().setContentString("2", "CODE", 3);
    form.bench.step();
    QCOMPARE(shownText(form.cell("NAME", 3)), "Screws");
    QCOMPARE(shared->rowIndex(), 1); // its dialog is still open for that row
}

void tst_ScrollableView::focusMoves()
{
    LinesForm form(Lines().form);
    VariantX none;
    // Row 7 is out of sight, so the table must scroll before a text box can take the focus, hence
    // the two steps. It stops at 5, its last position.
    form.lines().bindAtomAction("ITEM", 7, MemberId::Focus, none);
    form.bench.step();
    form.bench.step(0.1);
    QCOMPARE(form.lines().scrollPageStart(), 5);
    // The list is the expected path: along the row, then to the first input of the next one. Each
    // turn checks the focus and then moves it on.
    for (const auto &[name, row] : {std::pair{"ITEM", 7}, {"QTY", 7}, {"ITEM", 8}}) {
        QCOMPARE(plat::TextBox::focused(), form.cell(name, row));
        form.document->selectedAtom()->asKeyboardField()->keyboardButton(KeyboardField::MoveNextTabAtom);
    }

    form.scrollTo(0);
    form.tap(form.cell("QTY", 4)); // in the last row on the screen
    form.document->selectedAtom()->asKeyboardField()->keyboardButton(KeyboardField::MoveNextTabAtom);
    form.bench.step();
    form.bench.step(0.1);
    // Guards the comparison below, which two null pointers would pass.
    QVERIFY(plat::TextBox::focused());
    QCOMPARE(plat::TextBox::focused(), form.cell("ITEM", 5));
}

// Another form was opened from the second row.
void tst_ScrollableView::takesReturnedValues()
{
    LinesForm form(std::move(Lines().form));
    form.lines().setContentString("first", "ITEM", 0);
    form.tap(form.cell("ITEM", 1));
    const auto carrier = std::make_shared<CAtom>();
    // The carrier finds its column by this name, and its value goes to the row tapped last, not to
    // row 0.
    carrier->getAttrib()->setProperVar("ITEM");
    carrier->setDisplayData("chosen");
    form.document->loadRefAtomList({carrier}, true);
    QCOMPARE(form.text("ITEM", 0), "first");
    QCOMPARE(form.text("ITEM", 1), "chosen");
}

void tst_ScrollableView::cellProperties()
{
    LinesForm form(Lines().form);
    Scrollable &lines = form.lines();
    lines.cellPropertyChange("ITEM", 7, MemberId::Hidden, true);
    lines.cellPropertyChange("ITEM", 1, MemberId::Width, 60);
    // P marks rows with a property of their own. Counted from 1, row 1 is #2 and row 7 is #8.
    QCOMPARE(form.flags(8), "N#1 P#2 N#3 N#4 N#5 N#6 N#7 P#8");
    // Scrolls down and back so that the widgets change rows. A hidden or narrowed one must regain
    // the designed width of 110 for its next row.
    for (const int first : {5, 0}) {
        form.scrollTo(first * 50);
        for (int row = first; row < first + 5; ++row) {
            QCOMPARE(form.cell("ITEM", row)->isHidden(), row == 7);
            QCOMPARE(form.cell("ITEM", row)->frame().width(), row == 1 ? 60 : 110);
        }
    }
    // Row -1 stands for the whole column: row 9 answers the new value, while the designed atom
    // keeps its own.
    lines.cellPropertyChange("QTY", -1, MemberId::Disabled, true);
    VariantX value;
    lines.getCellProperty("QTY", 9, MemberId::Disabled, value);
    QVERIFY(value.toBool());
    QVERIFY(!form.find<CAtom>("QTY")->getAttrib()->isDisabled());
}

void tst_ScrollableView::shadowInRow()
{
    Lines lines;
    lines.item.attrib.flags = sample::Attrib::Shadow;
    LinesForm form(std::move(lines.form));
    QVERIFY(form.bench.pixel(100, 68) != QColor(Qt::white)); // below the item of the first row
    QCOMPARE(form.bench.pixel(180, 68), QColor(Qt::white));  // below its quantity
}

// The rows show copies of the shape. The designed one has no place of its own.
void tst_ScrollableView::scriptChangesAShapeInRows()
{
    registerShapeClasses();
    Lines lines;
    lines.scroll.bind(lines.form.add<sample::Square>("MARK", {340, 24, 30, 42}));
    LinesForm form(std::move(lines.form));
    const size_t views = form.bench.screen().views().size();
    // Writing 0 to Hidden asks for the shape to be shown, which must not bring the designed one
    // onto the page as an extra view.
    for (const int id : {MemberId::Hidden, MemberId::Width}) {
        form.find<CAtom>("MARK")->setProperty(id, {}, VariantX(0));
        QCOMPARE(form.bench.screen().views().size(), views);
    }
}

void tst_ScrollableView::buttonInRow()
{
    Lines lines;
    lines.column<sample::Action>("GO", 340, 40);
    lines.form.script.text = R"(var heard = ""; on LINES.click(row, name) { heard = heard & row & name; })";
    LinesForm form(std::move(lines.form));
    form.scrollTo(200);
    form.tap(form.cell("GO", 6));
    QCOMPARE(form.value("heard"), "6GO");
    QCOMPARE(form.find<CAtom>("GO")->getOwnView(), form.cell("GO", 6)); // what an animation of it moves

    // Disabling the table covers the buttons in its rows, so the next tap adds nothing to what was
    // heard.
    form.lines().set_GdiProperty(MemberId::Disabled, {}, true);
    form.bench.step();
    form.tap(form.cell("GO", 5));
    QCOMPARE(form.value("heard"), "6GO");
}

void tst_ScrollableView::buttonFillsItsRow()
{
    // Keeps the callback instead of calling it, so a test can change the rows before the user
    // answers. The person passed on lives no longer than the call.
    struct Book : plat::Contacts
    {
        QList<Person> all() override { return {}; }
        bool add(const Person &) override { return false; }
        void pick(std::function<void(const Person *)> done) override { picked = done; }
        void answer(const QString &name) const
        {
            const Person person{.name = name};
            picked(&person);
        }
        std::function<void(const Person *)> picked;
    };
    Lines lines;
    auto &find = lines.column<sample::Action>("FIND", 340, 40).attrib;
    find.action = 46; // a contact
    find.typeTexts = {"ITEM", "", "", "", ""};
    LinesForm form(std::move(lines.form));
    // The slot owns the book, so the reference holds until something else is put there.
    auto &book = static_cast<Book &>(*(plat::slot<plat::Contacts>() = std::make_unique<Book>()));
    form.tap(form.cell("FIND", 2));
    book.answer("Kim");
    QCOMPARE(form.text("ITEM", 0), "");
    QCOMPARE(form.text("ITEM", 2), "Kim");
    QCOMPARE(form.flags(3), "N#1 N#2 I#3"); // the row will be saved

    form.lines().setContentString("nails", "ITEM", 0);
    form.tap(form.cell("FIND", 2));
    // The pending answer belongs to the row and not to its index, so it must arrive at 1 instead
    // of 2.
    form.lines().deleteRowWithIndex(0); // while the user looks for the name
    book.answer("Lee");
    QCOMPARE(form.text("ITEM", 1), "Lee");
    QCOMPARE(form.text("ITEM", 2), "");
}

void tst_ScrollableView::shownBeforeItStarts()
{
    // Starts the form by hand to get in between building it and run mode. Text set and drawn there
    // must survive the start.
    TestForm form(Lines().form);
    form.document->initAtomControl();
    form.bench.step();
    auto *lines = form.find<Scrollable>("LINES");
    lines->setContentString("nails", "ITEM", 0);
    form.document->setRunmode();
    form.bench.step();
    QCOMPARE(shownText(lines->findAtom("ITEM", 0)->getOwnView()), "nails");
    QCOMPARE(form.bench.screen().views().size(), 2); // scroll and total: the designed widgets stay unseen
}

void tst_ScrollableView::matrix()
{
    registerInputClasses();
    registerScrollClasses();
    sample::Form sizes("Sizes");
    auto &matrix = sizes.add<sample::MatrixScroll>("LINES", {10, 20, 100, 50});
    matrix.attrib.allRows = 4;
    // Four lines of three items make the 12 rows checked below, and two visible items of width 100
    // make the frame 200 wide.
    matrix.attrib.itemsInLine = 3;
    matrix.attrib.visibleItems = 2;
    matrix.attrib.options = sample::ScrollAttrib::MarksSelectedRow;
    matrix.bind(sizes.add<sample::LabelNum>("NO", {10, 24, 40, 40}));
    matrix.bind(sizes.add<sample::Check>("HAS", {50, 24, 40, 40}));
    sizes.script.text = R"(var heard = "";
        on LINES.click(row, name) { heard = heard & row & name; } on LINES.47() { heard = "first"; })";
    LinesForm form(std::move(sizes));
    Scrollable &lines = form.lines();
    QCOMPARE(lines.rows().size(), 12);
    QCOMPARE(lines.getAtomView()->frame().width(), 200);

    // Counted line by line, item 5 is the third of the second line (1 x 3 + 2), out of sight until
    // the matrix moves sideways.
    form.bench.drag(lines.getOwnView(), {-150, 0});
    form.bench.step(5);
    form.tap(form.cell("HAS", 5));
    QCOMPARE(lines.getSelectedIndex(), 5);
    QCOMPARE(form.text("HAS", 5), "Y");
    QCOMPARE(shownText(form.cell("NO", 5)), "5");
    // The script for 47 would have put "first" in front, so the sideways drag did not raise it.
    QCOMPARE(form.value("heard"), "5HAS");
    QCOMPARE(lines.setProperty(MemberId::Value, {}, 1), ScriptResult::NotServed);
    VariantX visible;
    lines.getProperty(440, {}, visible); // the visible rows: a matrix answers all its items
    QCOMPARE(visible.toInt(), 12);

    lines.setBuiltContent(13); // by a record with more rows than it holds: what is typed there would be lost
    lines.layout()->reload();
    form.bench.step();
    // Index 12 is the thirteenth item, one past the last place, and stays hidden although the
    // content now has a row for it.
    QVERIFY(lines.layout()->shownItem(12)->isHidden());
}

// The moc include that follows is needed because a class with Q_OBJECT is defined in a .cpp file.
static const TestCase s_case = testCase<tst_ScrollableView>();
#include "tst_ScrollableView.moc"
