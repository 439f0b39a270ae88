/*
 * Taps and types at a number spinner on a test form, then compares its text and the count of
 * raised events with a table of cases. addSpinner starts each spinner at "12" with a step of 5, so
 * the expected values follow from there: 17 after plus, 7 after minus. The other tests check that
 * a read-only spinner ignores taps and that a row label outside a list takes no focus and shows no
 * text.
 */
#include "platform/controls/TextBox.h"
#include "samples/widgets/Inputs.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/input/InputClasses.h"
#include "widgets/input/text/InputSpinner.h"
#include "widgets/input/text/LabelNum.h"

#include <QTest>

class tst_InputSpinner : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerInputClasses(); }
    void changes_data();
    void changes();
    void readOnly();
    void rowNumber();
};

namespace {

// Left end, middle and right end of the spinner's 200 by 44 view. They depend on the rect in
// addSpinner, so a new size there needs new points here.
const QPointF minus(10, 20), number(100, 20), plus(190, 20);

InputSpinner *addSpinner(TestForm &form, int smallest, int largest, bool readOnly = false)
{
    sample::InputSpinner spinner;
    spinner.rect = {20, 20, 200, 44};
    spinner.attrib.smallest = smallest;
    spinner.attrib.largest = largest;
    spinner.attrib.step = 5;
    spinner.attrib.readOnly = readOnly;
    auto *atom = form.add<InputSpinner>(spinner);
    // Setting the text from code raises no event: the cases that expect 0 events rely on it.
    atom->setContentString("12", false);
    form.bench.step();
    return atom;
}

} // namespace

void tst_InputSpinner::changes_data()
{
    QTest::addColumn<QPointF>("at");
    QTest::addColumn<QString>("typed");
    QTest::addColumn<int>("largest");
    QTest::addColumn<QString>("value");
    QTest::addColumn<int>("events");
    QTest::newRow("plus") << plus << "" << 100 << "17" << 1;
    QTest::newRow("minus") << minus << "" << 100 << "7" << 1;
    QTest::newRow("up to the largest value") << plus << "" << 15 << "15" << 1;
    // 12 + 5 is cut back to 12, so nothing has changed and no event is raised. With a limit of 15,
    // the case above, the cut value still differs from 12 and counts.
    QTest::newRow("at the largest value") << plus << "" << 12 << "12" << 0;
    // The smallest value is 0 here and the largest -1, a range that holds no number, so 17 stays
    // as it is.
    QTest::newRow("limits the wrong way round do not count") << plus << "" << -1 << "17" << 1;
    QTest::newRow("typed") << number << "8" << 100 << "8" << 1;
    QTest::newRow("typed above the largest value") << number << "999" << 100 << "100" << 1;
    QTest::newRow("no whole number: the value before") << number << "1-2" << 100 << "12" << 0;
    QTest::newRow("nor with a point") << number << "7.9" << 100 << "12" << 0;
    QTest::newRow("nor with a comma for it") << number << "7,9" << 100 << "12" << 0;
    QTest::newRow("a comma between thousands") << number << "1,000" << 2000 << "1000" << 1;
    // Too many digits must still count as a large number and end at the limit, not fall back to 12
    // as text that is no number does.
    QTest::newRow("more than 64 bits hold") << number << QString(30, '9') << 100 << "100" << 1;
    // The backspace deletes the selected text. Empty is a value of its own here, neither 12 nor
    // the smallest value.
    QTest::newRow("emptied") << number << "\b" << 100 << "" << 1;
}

void tst_InputSpinner::changes()
{
    QFETCH(QPointF, at);
    QFETCH(QString, typed);
    QFETCH(int, largest);
    TestForm form;
    auto *spinner = addSpinner(form, 0, largest);
    form.bench.tap(spinner->getAtomView(), at);
    // No typed text means that the tap alone is the case, which is why emptying the box needs a
    // "\b".
    if (!typed.isEmpty()) {
        // Without the selection the typed text would join the "12" that is already there. The Done
        // key then hands the text over to the spinner.
        plat::Screen::selectAll();
        form.bench.type(typed);
        spinner->keyboardButton(KeyboardField::TextViewDoneAction);
    }
    QTEST(spinner->getContentString(false), "value");
    QTEST(form.raisedCount(98), "events");
}

void tst_InputSpinner::readOnly()
{
    TestForm form;
    auto *spinner = addSpinner(form, 0, 100, true);
    // The tap on plus would show in the value, the tap on the number in the focus.
    for (const QPointF at : {plus, number})
        form.bench.tap(spinner->getAtomView(), at);
    QCOMPARE(spinner->getContentString(false), "12");
    QVERIFY(!plat::TextBox::focused());
}

void tst_InputSpinner::rowNumber()
{
    TestForm form;
    auto *label = form.add<LabelNum>();
    label->setLabelNum(3);
    form.bench.step();
    QVERIFY(!label->becomeFirstResponder());
    QCOMPARE(label->getContentString(false), ""); // its cell is the list's affair
}

static const TestCase s_case = testCase<tst_InputSpinner>();
#include "tst_InputSpinner.moc"
