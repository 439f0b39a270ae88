/*
 * Puts text inputs on a test form, edits them as a user or a script would, and checks the stored
 * value, the shown text, the focus and the events raised. Most tests describe a record, add the
 * widget, and go through beginEdit() or typeInto(), which tap it, replace its text and, for the
 * latter, end the edit. Tests that depend on several widgets or a script write a whole sample form
 * and open it before they look widgets up by name. Events are counted by number for the form as a
 * whole, so a count can include more than one input.
 */
#include "engine/widget/bases/Virtual.h"
#include "foundation/containers/CMapStringToStringX.h"
#include "foundation/dialogs/SimplePopupView.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/Toolbar.h"
#include "platform/screen/Alert.h"
#include "samples/widgets/Inputs.h"
#include "support/DeviceFiles.h"
#include "support/NoRows.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "support/ViewsIn.h"
#include "widgets/input/InputClasses.h"
#include "widgets/input/choice/Check.h"
#include "widgets/input/choice/Combo.h"
#include "widgets/input/choice/Date.h"
#include "widgets/input/text/Input.h"
#include "widgets/input/text/InputAttrib.h"
#include "widgets/input/text/InputSpinner.h"

#include <QTest>

using Record = sample::InputAttrib;

namespace {

// Gives a record with a fixed place that is 200 wide and 60 high, starting at (20, 20); the
// caller's function then changes what its test is about. Without a function the default is empty,
// and calling it would throw, hence the check.
sample::Input described(const QString &name, const std::function<void(Record &)> &describe = {})
{
    sample::Input input;
    input.attrib.name = name;
    input.rect = {20, 20, 200, 60};
    if (describe)
        describe(input.attrib);
    return input;
}

// Leaves the input in the middle of an edit, with the typed text not yet committed. The step comes
// first so that the widget is laid out when the tap looks for it, and everything is selected so
// that the text replaces the old value instead of joining it.
void beginEdit(TestForm &form, Input &input, const QString &text)
{
    form.bench.step();
    form.bench.tap(input.VxTextView());
    plat::Screen::selectAll();
    // Typing nothing would leave the selected value in place; a backspace deletes it.
    form.bench.type(text.isEmpty() ? "\b" : text);
}

void typeInto(TestForm &form, Input &input, const QString &text)
{
    beginEdit(form, input, text);
    // Giving up the focus is what commits the text, so values and events are checked after this.
    input.resignAtom(nullptr);
    form.bench.step();
}

// A list with two rows of inputs that it was given.
class List : public Virtual, public NoRows
{
    STORED_CLASS(List, Virtual)
public:
    RowScroll *asRowScroll() override { return this; }
    QList<CAtom *> getScrollBindedAtom() const override { return rows[0]; }
    // Both rows hold inputs of the same names, so the row decides which one is meant. It has to be
    // 0 or 1, as nothing checks it.
    CAtom *findAtom(const QString &name, int row) override
    {
        for (CAtom *atom : rows[row])
            if (atom->getProperVar() == name)
                return atom;
        return nullptr;
    }
    // The direction is ignored. Asked with the list itself, it answers with the first input of the
    // second row; asked with another atom, it goes back to the first row. An input that passed
    // itself instead of its list would therefore land in the wrong place.
    CAtom *getNextRowFocusAtom(bool, CAtom *atom) override { return atom == this ? rows[1][0] : rows[0][0]; }

    QList<CAtom *> rows[2];
};

} // namespace

class tst_Input : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerInputClasses(); }
    void typing_data();
    void typing();
    void groupedNumber();
    void wholeResultOfAFormula();
    void resultWithoutDecimals_data();
    void resultWithoutDecimals();
    void events();
    void eventOfItsOwnHandler();
    void newValueDuringAnEdit();
    void changeOfSizeDuringAnEdit();
    void hiddenDuringAnEdit();
    void rule_data();
    void rule();
    void takesNoInput_data();
    void takesNoInput();
    void nextWidget();
    void nextInRows();
    void keyboardBar();
    void attachedKeyboard_data();
    void attachedKeyboard();
    void autoSize();
    void menu();
    void links_data();
    void links();
    void requiredValue();
    void strangeRecord();
};

// Every row runs with a field length of 10, grouping by commas switched on, and "7" as the value
// before the edit.
void tst_Input::typing_data()
{
    QTest::addColumn<int>("type");
    QTest::addColumn<int>("period");
    QTest::addColumn<QString>("prefix");
    QTest::addColumn<QString>("text");
    QTest::addColumn<QString>("value");
    QTest::addColumn<QString>("shown");
    const int text = Record::Char, whole = Record::Int, number = Record::Float;
    QTest::newRow("text") << text << -1 << ""
                          << "O'Neil \\"
                          << "O'Neil \\"
                          << "O'Neil \\";
    QTest::newRow("trailing blanks never count") << text << -1 << ""
                                                 << "Kim  "
                                                 << "Kim"
                                                 << "Kim";
    // The text has 14 characters, and the first 10 are kept.
    QTest::newRow("no more than the field holds") << text << -1 << ""
                                                  << "twelve letters"
                                                  << "twelve let"
                                                  << "twelve let";
    // "nine more" takes 9 of the 10 places and the emoji needs two UTF-16 units. A plain cut at 10
    // would keep the first half of the pair, so the whole emoji is dropped.
    QTest::newRow("no half of an emoji") << text << -1 << ""
                                         << "nine more😀"
                                         << "nine more"
                                         << "nine more";
    // The half goes up: rounding to the even neighbour would give 1234. The typed comma isn't
    // stored, while the shown text gets one again.
    QTest::newRow("a number is rounded") << number << 0 << ""
                                         << "1,234.5"
                                         << "1235"
                                         << "1,235";
    QTest::newRow("as typed without a period") << number << -1 << ""
                                               << "1234.50"
                                               << "1234.50"
                                               << "1,234.50";
    QTest::newRow("letters are no number keys") << whole << -1 << ""
                                                << "1a2"
                                                << "12"
                                                << "12";
    // Each of these keys is accepted, but together they make no number, so the edit falls back to
    // the earlier 7.
    QTest::newRow("no number: the value before") << whole << -1 << ""
                                                 << "1-2"
                                                 << "7"
                                                 << "7";
    // Here the comma doesn't separate thousands, so the text is turned down rather than read as 25
    // or 2.5. The earlier 7 comes back with the two decimals of the period.
    QTest::newRow("a comma is no point") << number << 2 << ""
                                         << "2,5"
                                         << "7.00"
                                         << "7.00";
    // The quotes around the prefix belong to the way it is written in the record and aren't shown.
    QTest::newRow("the prefix stands before the value") << text << -1 << "\"KR-\""
                                                        << "12"
                                                        << "12"
                                                        << "KR-12";
    // Taking the prefix off wherever a text begins with it would store "pple".
    QTest::newRow("a text that begins like the prefix") << text << -1 << "A"
                                                        << "Apple"
                                                        << "Apple"
                                                        << "AApple";
    // The decimals are cut off, not rounded, or this would be 9.
    QTest::newRow("a whole number ends at the point") << whole << -1 << ""
                                                      << "8.9"
                                                      << "8"
                                                      << "8";
    // Cutting leaves a minus with no digits, which has to become a plain 0 and neither "-" nor
    // "-0".
    QTest::newRow("also with nothing before it") << whole << -1 << ""
                                                 << "-.9"
                                                 << "0"
                                                 << "0";
    // An empty text is a valid value, so unlike a malformed number it doesn't bring the 7 back.
    QTest::newRow("emptied: the prefix alone") << text << -1 << "KR"
                                               << ""
                                               << ""
                                               << "KR";
}

void tst_Input::typing()
{
    QFETCH(int, type);
    QFETCH(int, period);
    QFETCH(QString, prefix);
    QFETCH(QString, text);
    TestForm form;
    auto *input = form.add<Input>(described("VALUE", [&](Record &record) {
        record.type = type;
        record.period = period;
        record.prefix = prefix;
        record.length = 10;
        record.comma = true;
    }));
    input->setContentString("7", false);
    typeInto(form, *input, text);
    input->setContentString(input->getContentString(true), true); // as another form gives it back
    // QTEST compares with the column of that name in the current row. The value has been read and
    // set again by now, so a prefix added twice or a comma taken for a point would show up here.
    QTEST(input->getContentString(false), "value");
    QTEST(input->VxTextView()->text(), "shown");
}

void tst_Input::groupedNumber()
{
    TestForm form;
    for (const int type : {Record::Int, Record::Double}) {
        auto *input = form.add<Input>(described("VALUE", [type](Record &record) {
            record.type = type;
            record.comma = true;
        }));
        // The commas come with the value this time, not from the keyboard: they must be gone from
        // the stored number and be back in the shown one.
        input->setContentString("1,234,567", true);
        QCOMPARE(input->getContentString(false), "1234567");
        QCOMPARE(input->VxTextView()->text(), "1,234,567");
    }
}

void tst_Input::wholeResultOfAFormula()
{
    TestForm form;
    auto *input = form.add<Input>(described("VALUE", [](Record &record) {
        record.type = Record::Int;
        // Without a table and a field the input is bound to no column. The comparison below makes
        // sure of that before the value is set, since the test is about this case.
        record.table = record.field = "";
    }));
    QCOMPARE(input->getFieldIndex(), CAtom::Unbound);
    input->setContentString("-170.0000000000", true);
    QCOMPARE(input->VxTextView()->text(), "-170");
}

void tst_Input::resultWithoutDecimals_data()
{
    QTest::addColumn<int>("type");
    QTest::newRow("a text") << int(Record::Char);
    QTest::newRow("a number") << int(Record::Double);
}

// The designer has said nothing about decimals, and a formula gives ten.
void tst_Input::resultWithoutDecimals()
{
    QFETCH(int, type);
    TestForm form;
    auto *input = form.add<Input>(described("VALUE", [type](Record &record) {
        record.type = type;
        record.formula = "A*B";
        record.length = 8; // "60.00000" and "1234567." are what a database field keeps of a result
    }));
    // The first four results reach or exceed the field length of 8 and are shown without their
    // trailing zeros or bare point: "60.00000" has exactly 8 characters. "5.00" has 4, so its
    // decimals count as intended and stay.
    for (const auto &[result, shown] : {std::pair("3000.0000000000", "3000"),
                                        {"12.5000000000", "12.5"},
                                        {"60.00000", "60"},
                                        {"1234567.", "1234567"},
                                        {"5.00", "5.00"}}) {
        input->setContentString(result, true);
        QCOMPARE(input->VxTextView()->text(), shown);
        QCOMPARE(input->getContentString(false), result); // as a text column may hold it
    }
}

void tst_Input::events()
{
    TestForm form;
    auto *input = form.add<Input>("FIRST");
    auto *other = form.add<Input>(described("SECOND", [](Record &) {}));
    // Both inputs would start near the top of the screen; a view of its own at 300 keeps the
    // second one clear of the first, so that each tap meets the right input.
    other->setMainView(form.bench.screen().add(QRectF(0, 300, 390, 200)));
    other->setRunmode();
    typeInto(form, *input, "Kim");
    // One edit with a new text raises 55 when it begins, 98 for the change and 56 when it ends.
    QCOMPARE(form.raisedCount(55), 1);
    QCOMPARE(form.raisedCount(98), 1);
    QCOMPARE(form.raisedCount(56), 1);

    form.bench.tap(input->VxTextView());
    QCOMPARE(form.document->selectedAtom(), input);
    form.bench.tap(other->VxTextView()); // which takes the focus away
    // The counts cover both inputs: 55 rises from 1 to 3 because the first and then the second
    // begin an edit, while 56 rises to 2 because only the first has ended its own again.
    QCOMPARE(form.raisedCount(55), 3);
    QCOMPARE(form.raisedCount(56), 2);
    QCOMPARE(form.raisedCount(98), 1); // nothing was changed
    QCOMPARE(form.document->selectedAtom(), other);
}

void tst_Input::eventOfItsOwnHandler()
{
    sample::Form written("Test");
    written.add<sample::Input>("NAME", {20, 20, 200, 60});
    written.script.text = R"(
        var calls;
        on NAME.change() { calls = calls + 1; NAME.value = NAME.value & "!"; }
    )";
    TestForm form(std::move(written));
    form.open();
    auto *input = form.find<Input>("NAME");
    // Setting the value this way runs the change handler, which sets the value of the same input.
    // That second change must not call the handler again, or it would never come to an end; the
    // count of 1 shows that it ran once.
    input->setContentString("Kim", true);
    QCOMPARE(form.value("calls"), "1");
}

void tst_Input::newValueDuringAnEdit()
{
    TestForm form;
    auto *input = form.add<Input>("NAME");
    beginEdit(form, *input, "Ki");
    // A redraw in the middle of an edit must not put the stored value over what has been typed so
    // far.
    input->refresh(); // draws the widget anew
    form.bench.step();
    QCOMPARE(input->VxTextView()->text(), "Ki");
    // A value set by the program wins over the unfinished text. When the edit ends, "Ki" must not
    // be written back, and since the user's text was dropped no change event is raised.
    input->setContentString("Lee", false);
    QCOMPARE(input->VxTextView()->text(), "Lee");
    input->resignAtom(nullptr);
    QCOMPARE(input->getContentString(false), "Lee");
    QCOMPARE(form.raisedCount(98), 0);
}

void tst_Input::changeOfSizeDuringAnEdit()
{
    TestForm form;
    auto *input = form.add<Input>("NAME");
    beginEdit(form, *input, "Kim");
    // Property 300 sets the width. The edit has to survive the new layout with its text and
    // cursor, so that "my" is added to "Kim".
    input->setProperty(300, {}, VariantX(100));
    form.bench.type("my");
    input->resignAtom(nullptr);
    QCOMPARE(input->getContentString(false), "Kimmy");
    QCOMPARE(input->VxTextView()->frame().width(), 100);
}

void tst_Input::hiddenDuringAnEdit()
{
    TestForm form;
    auto *input = form.add<Input>("NAME");
    beginEdit(form, *input, "Kim");
    // Property 286 hides the input. That ends the edit as a loss of focus does: the typed text is
    // kept and no hidden box goes on taking keys.
    input->setProperty(286, {}, VariantX(true));
    QVERIFY(!plat::TextBox::focused());
    QCOMPARE(input->getContentString(false), "Kim");
}

// Each rule is tried on the text "12". Event 1544 is raised when there is a rule, whether the text
// passes or not; the mark tells the two apart.
void tst_Input::rule_data()
{
    QTest::addColumn<QString>("rule");
    QTest::addColumn<int>("events");
    QTest::addColumn<bool>("marked");
    QTest::newRow("none") << "" << 0 << false;
    QTest::newRow("passed") << "[0-9]+" << 1 << false;
    // The expression finds a digit in "12" but doesn't cover both, so the text fails.
    QTest::newRow("counts for the whole text") << "[0-9]" << 1 << true;
    // The first alternative covers just the "1". The second must be tried as well, since it covers
    // the whole text.
    QTest::newRow("either side of a bar") << "1|12" << 1 << false;
    QTest::newRow("no expression: every text passes") << "[0-9" << 1 << false;
}

void tst_Input::rule()
{
    QFETCH(QString, rule);
    TestForm form;
    auto *input = form.add<Input>(described("VALUE", [&](Record &record) { record.rule = rule; }));
    typeInto(form, *input, "12");
    QTEST(form.raisedCount(1544), "events");
    // The point lies on the left edge of the input, which begins at x = 20 and reaches from y = 20
    // to 80, so this is the colour of its border.
    const QColor border = form.bench.pixel(20, 50);
    QTEST(border.red() > 200 && border.green() < 100, "marked");
    // A text that breaks the rule is marked but not thrown away.
    QCOMPARE(input->getContentString(false), "12");
}

void tst_Input::takesNoInput_data()
{
    QTest::addColumn<unsigned>("flags");
    QTest::addColumn<bool>("readOnly");
    QTest::newRow("disabled") << unsigned(Record::Disabled) << false;
    QTest::newRow("hidden") << unsigned(Record::Hidden) << false;
    QTest::newRow("read only") << 0u << true;
}

void tst_Input::takesNoInput()
{
    QFETCH(unsigned, flags);
    QFETCH(bool, readOnly);
    TestForm form;
    auto *input = form.add<Input>(described("VALUE", [&](Record &record) {
        record.flags = flags;
        record.readOnly = readOnly;
    }));
    form.bench.step();
    // The focus can come from the program or from a tap, and both ways have to be closed.
    QVERIFY(!input->becomeFirstResponder());
    form.bench.tap(input->VxTextView());
    QVERIFY(!plat::TextBox::focused());
    QCOMPARE(form.raisedCount(55), 0);
}

void tst_Input::nextWidget()
{
    sample::Form written("Test");
    const auto add = [&](const QString &name, int order) -> Record & {
        auto &input = written.add<sample::Input>(name, {20, 60 * order, 200, 50});
        input.order = order;
        return input.attrib;
    };
    // The inputs are added out of order on purpose: Tab has to follow the order numbers and pass
    // over 2, which is hidden, and 3, which is read only.
    add("LAST", 4);
    add("FIRST", 1);
    add("HIDDEN", 2).flags = Record::Hidden;
    add("FIXED", 3).readOnly = true;
    TestForm form(std::move(written));
    form.open();
    form.bench.step();
    auto *first = form.find<Input>("FIRST");
    QVERIFY(first->becomeFirstResponder());
    form.bench.type("Kim");
    form.find<Input>("LAST")->setContentString("3", true);
    // Tab commits "Kim" and moves on to LAST. Its old "3" is selected on arrival, so the 7
    // replaces it; otherwise the text would hold both digits.
    form.bench.type("\t7");
    QCOMPARE(plat::TextBox::focused(), form.find<Input>("LAST")->VxTextView());
    QCOMPARE(plat::TextBox::focused()->text(), "7");
    QCOMPARE(first->getContentString(false), "Kim");
    QCOMPARE(form.document->PMVariable().lookup("키값"), "Kim");
    QCOMPARE(form.raisedCount(64), 1);
}

void tst_Input::nextInRows()
{
    TestForm form;
    List list;
    for (int row = 0; row < 2; ++row) {
        auto *place = form.bench.screen().add(QRectF(0, 200 * row, 390, 200));
        for (const QString &name : QStringList{"A", "FIXED", "B"}) {
            auto *input = form.add<Input>(described(name, [&](Record &record) { record.readOnly = name == "FIXED"; }));
            input->setAtomtoPatchOccur(&list);
            input->setRowIndex(row);
            input->setMainView(place);
            input->setRunmode();
            list.rows[row] << input;
        }
    }
    form.bench.step();
    list.rows[0][0]->becomeFirstResponder();
    // The button of the keyboard bar goes from A past the read-only input to B, the third in the
    // row. The Tab key then leaves from the end of the row, where the input has to ask the list
    // for the next one.
    static_cast<Input *>(list.rows[0][0])->keyboardButton(KeyboardField::MoveNextTabAtom);
    QCOMPARE(form.document->selectedAtom(), list.rows[0][2]);
    form.bench.type("\t");
    QCOMPARE(form.document->selectedAtom(), list.rows[1][0]);
}

void tst_Input::keyboardBar()
{
    TestForm form;
    auto *first = form.add<Input>(described("A"));
    sample::Input below = described("B");
    below.rect.translate(0, 100);
    auto *second = form.add<Input>(below);
    double height = 0;
    plat::Calls calls;
    calls.hear("keyboardDidShow", [&](const QVariantMap &data) {
        height = data["height"].toDouble();
        first->resignAtom(nullptr); // an edit that ends while the keyboard comes
    });
    form.bench.step();
    // The first round ends its edit while the keyboard is still coming up, which must not spoil
    // the bar for later edits. The second input is then edited twice, to see that the bar comes
    // back at its full height after it has been closed.
    for (Input *input : {first, second, second}) {
        form.bench.tap(input->VxTextView());
        form.bench.step(1);
        if (input == second)
            QCOMPARE(height, 260. + 44); // the keys, and the bar above them
        input->resignAtom(nullptr);
        form.bench.step(1);
    }
}

void tst_Input::attachedKeyboard_data()
{
    QTest::addColumn<int>("link");
    QTest::addColumn<int>("buttons");
    QTest::newRow("an empty bar doesn't show") << 0 << 0;
    QTest::newRow("call and message") << 2 << 2;
}

// The tab, return and escape keys do the work of "Next" and "Done", which would cover the lowest buttons of the form.
void tst_Input::attachedKeyboard()
{
    QFETCH(int, link);
    TestForm form;
    // With a height of 0 there are no keys on the screen. It has to be set before the tap that
    // starts the edit.
    plat::Device::current().keyboard = 0;
    auto *input = form.add<Input>(described("PHONE", [&](Record &record) { record.linkType = link; }));
    form.bench.step();
    form.bench.tap(input->VxTextView());
    form.bench.step(1);
    const plat::View *bar = viewIn<plat::Toolbar>(&form.bench.screen());
    QTEST(bar ? int(viewsIn<plat::Button>(bar).size()) : 0, "buttons");
}

void tst_Input::autoSize()
{
    sample::Form written("Test");
    auto &notes = written.add<sample::Input>("NOTES", {20, 20, 200, 50});
    notes.attrib.multiline = notes.attrib.autoSize = true;
    // Names the widget that has to make room when NOTES grows.
    notes.attrib.boundsStatus = {std::make_shared<sample::BoundsStatus>("BELOW", sample::BoundsStatus::MoveDown)};
    written.add<sample::Input>("BELOW", {20, 80, 200, 50});
    TestForm form(std::move(written));
    form.open();
    form.bench.step();
    auto *input = form.find<Input>("NOTES");
    const auto heights = [&] {
        form.bench.step();
        const double below = form.find<Input>("BELOW")->getAtomView()->frame().top() - 80;
        // Three numbers that must agree: the height of the widget, that of its text box, and the
        // one worked out from how far BELOW has moved. If NOTES grows from 50 to 130, BELOW goes
        // from 80 to 160, and 160 - 80 + 50 is 130 again.
        return QList<double>{input->getAtomView()->frame().height(), input->VxTextView()->frame().height(), below + 50};
    };
    input->setContentString("1\n2\n3\n4\n5\n6", false);
    const double high = heights()[0];
    QVERIFY(high > 80);
    QCOMPARE(heights(), QList<double>(3, high));

    VariantX none;
    input->action(306, CVarArrayX::arguments({5, 0}), none); // a script moves it
    QCOMPARE(heights(), QList<double>(3, high));
    auto *below = form.find<Input>("BELOW"); // stays where it was pushed
    below->setProperty(300, {}, VariantX(150));
    below->setProperty(301, {}, VariantX(40));
    // Sets the left edge to 30. With its new place and size, BELOW still keeps the push: its top
    // is 80 + (high - 50), which is 30 + high.
    below->setProperty(251, CVarArrayX::arguments({1089}), VariantX(30));
    QCOMPARE(below->getAtomView()->frame(), QRectF(30, 30 + high, 150, 40));
    input->setContentString("1", false);
    // With one line left, NOTES shrinks to its designed height of 50 and no further, and BELOW
    // returns to 80.
    QCOMPARE(heights(), QList<double>(3, 50));
}

void tst_Input::menu()
{
    TestForm form;
    auto *input = form.add<Input>(described("UNIT", [](Record &record) {
        record.menu = {"box", "piece"};
        record.prefix = "p"; // no part of the item that begins like it
        record.table = record.field = "";
    }));
    form.bench.step();
    const QRectF box = input->VxTextView()->bounds();
    // A tap near the right end of the box opens the menu instead of starting an edit.
    form.bench.tap(input->VxTextView(), {box.right() - 10, box.center().y()});
    form.bench.step();
    const auto &shown = form.screen.screen()->view()->views();
    QCOMPARE(shown.size(), 1);
    auto *popup = dynamic_cast<SimplePopupView *>(shown.front());
    QVERIFY(popup);
    // The popup comes up on the form's screen and has to be on the bench's screen to be tapped.
    form.bench.screen().insert(popup);
    form.bench.step();
    // The rows begin at 55, so one and a half row heights further down is the middle of the second
    // row, "piece".
    form.bench.tap(popup->dialogView(), {100, 55 + 1.5 * DialogView::getDialogViewTableRowHeight()});
    QCOMPARE(input->getContentString(false), "piece");
    QCOMPARE(form.raisedCount(98), 1);
    QCOMPARE(form.raisedCount(81), 1);
}

void tst_Input::links_data()
{
    QTest::addColumn<int>("type");
    QTest::addColumn<QString>("text");
    QTest::addColumn<QString>("called");
    QTest::newRow("a call takes the number alone") << int(Record::Phone) << "02) 123-4567"
                                                   << "open tel:021234567";
    QTest::newRow("a mail") << int(Record::Mail) << "kim@example.org"
                            << "mail {\"to\":\"kim@example.org\"}";
    QTest::newRow("no value") << int(Record::Phone) << ""
                              << "";
    QTest::newRow("no link") << int(Record::NoLink) << "123"
                             << "";
}

void tst_Input::links()
{
    QFETCH(int, type);
    QFETCH(QString, text);
    TestForm form;
    feedDevice("opens.txt", "tel");
    auto *input = form.add<Input>(described("VALUE", [&](Record &record) { record.linkType = type; }));
    input->setContentString(text, false);
    input->executeLink();
    // The device's calls are compared as text. An empty one means that executeLink() called
    // nothing, as for an empty value or an input without a link.
    QTEST(deviceCalls().trimmed(), "called");
}

void tst_Input::requiredValue()
{
    sample::Form written("Test");
    auto &name = written.add<sample::Input>("NAME", {20, 20, 200, 50});
    name.attrib.dataFlags = Record::Required;
    name.attrib.prefix = "Mr ";
    name.attrib.help = "Name";
    TestForm form(std::move(written));
    form.open();
    form.bench.step();
    auto *input = form.find<Input>("NAME");
    QVERIFY(!form.document->review()); // the prefix is no value
    // The failed review asks the user something. Once that is answered, the focus goes to the
    // input that lacks a value, so "Kim" can be typed without a tap.
    plat::answer(0);
    form.bench.step(0.2);
    QCOMPARE(plat::TextBox::focused(), input->VxTextView());
    form.bench.type("Kim");
    input->resignAtom(nullptr);
    QVERIFY(form.document->review());

    // The red border goes with the reason for it, also when nobody types.
    const auto colour = [&] { return form.bench.pixel(100, input->getAtomView()->map({0, 0}, nullptr).y() + 1); };
    // Taken one pixel below the top edge of the input, where its border is drawn. The usual colour
    // has to be read before the red one is set.
    const QColor usual = colour();
    input->setRequiredInputBorderColor();
    QVERIFY(colour() != usual);
    input->setContentString("Lee", true);
    QCOMPARE(colour(), usual);
}

// In a damaged form a widget can have the record of another one.
void tst_Input::strangeRecord()
{
    TestForm form;
    const auto tap = [&form](Land *widget) {
        // The record replaces the widget's own before it is drawn and tapped. Nothing is compared
        // afterwards: the test passes if each widget gets through drawing, the tap and the second
        // that follows without a crash.
        widget->setAttrib(std::make_shared<InputScndAttrib>());
        form.bench.step();
        form.bench.tap(widget->getAtomView());
        form.bench.step(1);
    };
    tap(form.add<Check>());
    tap(form.add<Combo>());
    tap(form.add<Date>());
    tap(form.add<InputSpinner>());
    tap(form.add<Input>());
}

static const TestCase s_case = testCase<tst_Input>();
#include "tst_Input.moc"
