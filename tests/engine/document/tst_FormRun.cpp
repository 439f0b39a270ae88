/*
 * Loads, runs and closes form documents and checks what that leaves behind: event numbers raised,
 * the state and counters of the screen, and what the Input widgets noted down. A TestForm supplies
 * the document, screen and bench; widgets come from Field records, added to the running form or
 * built into a sample::Form beforehand. The tests then call the document directly, send
 * application events, or let bench time pass for work that is put off, such as timers. Field and
 * initTestCase share the id 56, and QTest runs initTestCase before the other tests, so stored
 * fields can be turned into Input objects.
 */
#include "engine/document/FormRun.h"

#include "engine/document/FormEvents.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/roles/KeyboardField.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "engine/widget/bases/Touch.h"
#include "platform/controls/Toolbar.h"
#include "platform/core/AppEvents.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Screen.h"
#include "platform/scroll/ScrollView.h"
#include "support/TestCase.h"
#include "support/TestForm.h"

#include <QTest>

// How a form starts, runs and closes.
class tst_FormRun : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void start();
    void startInSteps();
    void takesOverValues();
    void close();
    void cancelledClose();
    void closeReturnsValues();
    void closeEndsTheForm();
    void timers();
    void searchEnd_data();
    void searchEnd();
    void requiredValues();
    void clearing();
    void focus();
    void keyboard();
    void tallField();
};

namespace {

// A text input, as far as a form deals with it.
class Input : public Touch, public KeyboardField
{
    STORED_CLASS(Input, Touch)
public:
    QString getContentString(bool) const override { return text; }
    void setContentString(const QString &value, bool) override { text = value; }
    QString getDisplayData() const override { return text; }
    bool clearContent(bool, bool) override
    {
        text.clear();
        return true;
    }
    // Notes who is to get the focus next and agrees to let go. The list lets focus() tell a real
    // change from selecting the same widget again.
    bool resignAtom(CAtom *nextAtom) override
    {
        resignedFor.append(nextAtom);
        return true;
    }
    // The single = is meant: it sets the flag and returns true.
    bool becomeFirstResponder() override { return hasKeyboard = true; }
    void closeAtom() override
    {
        // Calling an empty std::function throws, and most tests set no hook.
        if (onClose)
            onClose();
    }
    KeyboardField *asKeyboardField() override { return this; }
    void keyboardButton(Button button) override { buttons.append(button); }
    void setKeyboardToolbar(std::unique_ptr<plat::Toolbar> bar) override
    {
        // Take the pointer before release() empties bar. The root screen is handed the toolbar, so
        // this member only refers to it and must not delete it.
        toolbar = bar.get();
        plat::Screen::root().insert(bar.release());
        // This goes out while the form is still handing over the bar, so the form meets the event
        // a second time, nested in the first. If it answered each such event with a new bar, the
        // two would call each other without end.
        plat::AppEvents::send("keyboardDidShow", {{"height", 260}}); // as a text box does
    }

    QString text;
    QList<CAtom *> resignedFor;
    bool hasKeyboard = false;
    std::function<void()> onClose;
    QList<Button> buttons;
    plat::Toolbar *toolbar = nullptr;
};

struct Field : sample::WidgetOf<sample::InputScndAttrib>
{
    explicit Field(const QString &name = {}, const QRect &place = {})
    {
        // Must equal the id under which initTestCase registers Input; it decides which class is
        // made from the record.
        id = 56;
        attrib.id = 87;
        attrib.name = name;
        rect = place;
    }
};

// Makes a widget that belongs to no form and carries just a name and a text, as an entry for the
// value lists given to loadRefAtomList and closeModel.
std::shared_ptr<CAtom> carrier(const QString &name, const QString &text)
{
    const auto atom = std::make_shared<Input>();
    atom->getAttrib()->setProperVar(name);
    atom->text = text;
    return atom;
}

} // namespace

void tst_FormRun::initTestCase()
{
    TestForm::registerClasses();
    RuntimeClasses::add<Input>(56);
}

void tst_FormRun::start()
{
    TestForm test;
    // One wait is pending by hand, so the 0 below shows that starting the form takes back exactly
    // one.
    test.screen.waits = 1;
    test.open();
    QCOMPARE(test.raisedCount(34), 1);
    QCOMPARE(test.screen.waits, 0);
    QCOMPARE(test.document->modelStatus(), int(VudirERer::Open));
}

void tst_FormRun::startInSteps()
{
    TestForm test;
    test.screen.waits = 1;
    test.document->setRunmode();
    test.document->onLoadAsync({}, nullptr);
    QCOMPARE(test.raisedCount(68), 0);
    // The load is finished by the bench, not by the call itself: after one step, 34 has been
    // raised once and the wait is gone.
    test.bench.step();
    QCOMPARE(test.raisedCount(34), 1);
    QCOMPARE(test.screen.waits, 0);

    // A form that goes before it has started
    TestForm gone;
    gone.document->onLoadAsync({}, nullptr);
    // The load is still pending when the document goes. The step after it must cope with that;
    // nothing is compared, the test passes by getting through.
    gone.document.reset();
    gone.bench.step(1);
}

void tst_FormRun::takesOverValues()
{
    TestForm test;
    Field field("CITY");
    // CITY and PLACE differ as names, so TOWN is the only thing by which the value can find its
    // widget.
    field.attrib.field = "TOWN";
    auto *city = test.add<Input>(field);
    auto *name = test.add<Input>(Field("NAME"));
    name->text = "before";

    auto other = carrier("PLACE", "Seoul"); // another name, the same database field
    const auto record = std::make_shared<InputScndAttrib>();
    record->setProperVar("PLACE");
    record->setFieldName("TOWN", true);
    // This replaces the record that carrier() filled in, which is why the new one needs the name
    // as well as the field.
    other->setAttrib(record);
    // UNKNOWN matches no widget here and has to be passed over without disturbing the other
    // entries.
    test.document->loadRefAtomList({other, carrier("NAME", ""), carrier("UNKNOWN", "x")}, true);
    QCOMPARE(city->text, "Seoul");
    QCOMPARE(name->text, "before"); // an empty text changes nothing
}

void tst_FormRun::close()
{
    TestForm opener;
    TestForm test;
    test.document->onLoad({}, opener.document);
    auto *input = test.add<Input>(Field("A"));
    int nested = 0;
    input->onClose = [&] {
        // Counts how often the widget is closed. closeModel is called three times in all, once
        // from in here and twice below, yet widget, screen, event 35 and the opener's event 86
        // must each see one close.
        ++nested;
        test.document->closeModel(); // while it closes
    };
    test.document->scriptSetTimer(1, 100);
    test.document->closeModel();
    test.document->closeModel();
    QCOMPARE(nested, 1);
    QCOMPARE(test.screen.closed, 1);
    QCOMPARE(test.document->modelStatus(), int(VudirERer::Closed));
    QCOMPARE(test.raisedCount(35), 1);
    QCOMPARE(opener.raisedCount(86), 1);
    // One second is ten times the timer's interval of 100 ms, so a timer that outlived the close
    // would show up as event 39.
    test.bench.step(1);
    QCOMPARE(test.raisedCount(39), 0);
}

void tst_FormRun::cancelledClose()
{
    const auto hesitant = [] {
        sample::Form form("Stay");
        // The step runs ahead of event 35, and its result decides: -1 keeps the form open, 1 lets
        // it close. As asked counts the calls, the first attempt is refused and the second goes
        // through.
        form.processing.before(35).step<sample::ScriptStep>("mayClose");
        form.script.text = R"(
            var asked = 0;
            function mayClose() { asked = asked + 1; if (asked == 1) { return -1; } return 1; }
        )";
        return form;
    };
    TestForm test(hesitant());
    test.document->closeModel();
    QCOMPARE(test.document->modelStatus(), int(VudirERer::Open));
    QCOMPARE(test.screen.closed, 0);
    test.document->closeModel();
    QCOMPARE(test.document->modelStatus(), int(VudirERer::Closed));

    TestForm sure(hesitant()); // with values to return nothing can hold it up
    // Even a list without entries counts as returning values. The script would refuse this first
    // attempt, but the form closes at once and 35 is not raised.
    sure.document->closeModel(VudirERer::RefAtoms());
    QCOMPARE(sure.screen.closed, 1);
    QCOMPARE(sure.raisedCount(35), 0);
}

// The child knows its opener from onLoad; on closing, the value goes to the opener's widget of the
// same name.
void tst_FormRun::closeReturnsValues()
{
    TestForm opener;
    auto *name = opener.add<Input>(Field("NAME"));
    TestForm child;
    child.document->onLoad({}, opener.document);
    child.document->closeModel({carrier("NAME", "Ann")});
    QCOMPARE(name->text, "Ann");
}

void tst_FormRun::closeEndsTheForm()
{
    TestForm test;
    test.add<Input>(Field("A"));
    // The document loses its owner in the middle of its own closeModel, which must still return
    // properly. The check below only proves that this callback ran.
    test.screen.onClose = [&] { test.document.reset(); }; // nobody else holds it
    test.document->closeModel();
    QVERIFY(!test.document);
}

void tst_FormRun::timers()
{
    TestForm test;
    // A negative number starts no timer. At 10 ms it would add about 35 events to the count below.
    test.document->scriptSetTimer(-1, 10);
    test.document->scriptSetTimer(3, 100);
    test.document->scriptSetTimer(3, 10); // keeps its interval
    // 350 ms hold three intervals of 100 ms. Had the second call changed timer 3 to 10 ms, there
    // would be far more.
    test.bench.step(0.35);
    QCOMPARE(test.raisedCount(39), 3);
    // This 3 is the number of the timer that fired last, not the count of events.
    QCOMPARE(test.document->PMVariable().lookup(PMVariableName::EventNumber).toString(), "3");
    test.document->scriptKillTimer(3);
    // Number 7 was never set; stopping it has to be harmless.
    test.document->scriptKillTimer(7);
    test.bench.step(0.35);
    QCOMPARE(test.raisedCount(39), 3);
    // Once stopped, the number is free again and the new interval counts: 15 ms hold one tick of
    // 10 ms, which takes the count from 3 to 4.
    test.document->scriptSetTimer(3, 10);
    test.bench.step(0.015);
    QCOMPARE(test.raisedCount(39), 4);
}

void tst_FormRun::searchEnd_data()
{
    QTest::addColumn<int>("kind");
    QTest::addColumn<int>("result");
    QTest::addColumn<QString>("variable");
    // The expected variable is 1153 plus the kind, whether the result is 1 or 0. With -1 it stays
    // empty, though event 42 is raised all the same.
    QTest::newRow("found") << 0 << 1 << "1153";
    QTest::newRow("previous record") << 1 << 1 << "1154";
    QTest::newRow("next record, none there") << 2 << 0 << "1155";
    QTest::newRow("failed: only the script hears of it") << 0 << -1 << "";
}

void tst_FormRun::searchEnd()
{
    QFETCH(int, kind);
    QFETCH(int, result);
    QFETCH(QString, variable);
    TestForm test;
    test.document->events().callSearchEndMessage(kind, result, -1);
    QCOMPARE(test.raisedCount(42), 1);
    QCOMPARE(test.document->PMVariable().lookup(PMVariableName::SearchKind).toString(), variable);
}

void tst_FormRun::requiredValues()
{
    sample::Form form("Review");
    const auto add = [&](const QString &name, bool isRequired) {
        const auto field = std::make_shared<Field>(name, QRect(20, 20, 400, 60));
        if (isRequired)
            field->attrib.dataFlags = sample::InputScndAttrib::Required;
        form.add(field);
        return field;
    };
    add("FREE", false);
    const auto first = add("NAME", true);
    const auto second = add("TOWN", true);
    // The form shares this object, so the change still reaches it. TOWN now has NAME's number and
    // drops out of the review, which is why the last check succeeds while TOWN is still empty.
    second->order = first->order; // only the first of a number is looked at
    TestForm test(std::move(form));
    QVERIFY(!test.document->review());
    QVERIFY(plat::shownAlert());
    QVERIFY(plat::shownAlert()->text.startsWith("NAME "));
    auto *name = test.find<Input>("NAME");
    plat::answer(0);
    // The focus moves to the missing field only after the alert has been answered and some time
    // has passed.
    test.bench.step(0.1);
    QVERIFY(name->hasKeyboard);
    name->text = "Ann";
    QVERIFY(test.document->review());
}

void tst_FormRun::clearing()
{
    sample::Form form("Clear");
    form.addPage();
    form.add(std::make_shared<Field>("MAIN", QRect(0, 0, 50, 50)));
    form.add(std::make_shared<Field>("TAB", QRect(0, 0, 50, 50)), 1);
    TestForm test(std::move(form));
    auto *main = test.find<Input>("MAIN");
    auto *tab = test.find<Input>("TAB");
    main->text = tab->text = "x";
    // clearScreen counts tab pages from 0 and takes -1 for the main page, while the sample form
    // has TAB on page 1. One of the two texts is left afterwards.
    test.document->clearScreen(0, true); // the first tab page
    QCOMPARE(main->text + tab->text, "x");
    test.document->clearScreen(-1, true);
    QCOMPARE(main->text, "");
}

void tst_FormRun::focus()
{
    TestForm test;
    auto *first = test.add<Input>(Field("A"));
    auto *second = test.add<Input>(Field("B"));
    QVERIFY(test.document->setSelectedAtom(first));
    // Selecting the focused widget again succeeds without asking it to resign.
    QVERIFY(test.document->setSelectedAtom(first));
    QVERIFY(first->resignedFor.isEmpty());
    QVERIFY(test.document->setSelectedAtom(second));
    QCOMPARE(first->resignedFor, QList<CAtom *>{second});
    // Taking the focused widget out of the list must also clear the selection, or the form would
    // keep a pointer to a widget that is no longer there.
    test.document->getFirstView()->getAtomList()->remove(second);
    QCOMPARE(test.document->selectedAtom(), nullptr);
}

void tst_FormRun::keyboard()
{
    TestForm test;
    auto *input = test.add<Input>(Field("A", {20, 500, 400, 60}));
    const auto show = [] { plat::AppEvents::send("keyboardDidShow", {{"height", 260}}); };
    show();
    QVERIFY(!input->toolbar); // without focus
    test.document->setSelectedAtom(input);
    show();
    QVERIFY(input->toolbar);
    // Top 500 plus height 60. After the widget has grown to 160, the same event has to give 660,
    // so the frame is read anew each time and not remembered.
    QCOMPARE(test.screen.visibleBottom, 560);
    input->getAtomView()->setFrame({20, 500, 400, 160}); // it has grown with its text
    show();
    QCOMPARE(test.screen.visibleBottom, 660);
    test.document->hideToolbar();
    QCOMPARE(test.screen.visibleBottom, 0);

    // The buttons belong to the widget.
    test.bench.tap(input->toolbar, {370, 22});
    // The bar was hidden but still takes the tap, and the form passes it on to the widget whose
    // bar it is.
    QCOMPARE(input->buttons, QList<KeyboardField::Button>{KeyboardField::TextViewDoneAction});
}

void tst_FormRun::tallField()
{
    TestForm test;
    test.screen.scroll = test.bench.screen().add<plat::ScrollView>(QRectF(0, 0, 390, 800));
    test.screen.scroll->setContent({480, 1000});
    auto *input = test.add<Input>(Field("NOTES", {20, 100, 400, 400}));
    test.document->setSelectedAtom(input);
    plat::AppEvents::send("keyboardDidShow", {{"height", 260}});
    // Only 190 of the widget's 400 fit above the keyboard. The missing 210 are added to the
    // content, giving 1210, so that the rest can be scrolled into view, and the visible bottom is
    // 100 + 190 = 290 instead of 500.
    QCOMPARE(test.screen.scroll->content().height(), 1000 + 400 - 190);
    QCOMPARE(test.screen.visibleBottom, 100 + 190);
    test.document->hideToolbar();
    // The extra 210 must go again, or the form would keep an empty strip at its end.
    QCOMPARE(test.screen.scroll->content().height(), 1000);
}

static const TestCase s_case = testCase<tst_FormRun>();
#include "tst_FormRun.moc"
