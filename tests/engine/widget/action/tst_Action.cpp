/*
 * Drives action buttons on a test form by taps, holds and script calls, and checks what reaches
 * the page, which events are raised and how the button looks. The usual path is to describe a
 * stored button, build it through addButton, attach a Page that records its calls, tap, and step
 * the bench so that delayed work can run. The Page has to be attached before the tap. It is
 * declared ahead of the form, so it is destroyed later and its calls can be read even when the
 * form has gone.
 */
#include "engine/document/page/JobInfo.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/roles/AnimationGroup.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/action/Action.h"
#include "engine/widget/bases/Touch.h"
#include "engine/widget/bases/Virtual.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/Label.h"
#include "platform/core/Clock.h"
#include "platform/drawing/Drawing.h"
#include "platform/screen/Alert.h"
#include "support/TestCase.h"
#include "support/TestForm.h"

#include <QTest>

using Record = sample::ActionAttrib;

namespace {

// A page that writes down what its buttons ask of it.
class Page : public JobInfo
{
public:
    int DBIO(bool load, int operation, CAtom *, CAtom *) override
    {
        // Operation 1 of a load is noted as "load 1", operation 4 of a save as "save 4". The entry
        // is made before the hook runs, so the call stays on record even if the hook removes the
        // button or the form.
        calls << (load ? "load " : "save ") + QString::number(operation);
        if (onRecord)
            onRecord();
        return result;
    }
    void onButtonAction(int) override { calls << "new"; }
    bool review() override
    {
        calls << "review";
        return isComplete;
    }

    QStringList calls;
    std::function<void()> onRecord;
    int result = 1;
    // What review() answers; false plays a form in which a field is still empty.
    bool isComplete = true;
};

// Descriptions share their record, so each button needs a new one.
Action *addButton(TestForm &form, const std::function<void(sample::Action &)> &describe)
{
    auto written = std::make_shared<sample::Action>();
    describe(*written);
    return form.add<Action>(*written);
}

// Says that it is a bind popup and keeps the joined values with which it is opened.
class Popup : public Virtual
{
    STORED_CLASS(Popup, Virtual)
public:
    bool isBindPopup() const override { return true; }
    void onFormView(const QString &values) override { opened << values; }
    QStringList opened;
};

// Counts how often a button makes it do its job.
class Field : public Touch
{
    STORED_CLASS(Field, Touch)
public:
    // The counter is at least 1 after the increment, so the result converts to true.
    bool actionAtomExecute(CAtom *) override { return ++runs; }
    int runs = 0;
};

} // namespace

// Qt runs a slot once for each row that the slot of the same name with _data adds; a slot without
// such a partner runs once.
class tst_Action : public QObject
{
    Q_OBJECT

private slots:
    void places_data();
    void places();
    void states();
    void clicks_data();
    void clicks();
    void doubleTap_data();
    void doubleTap();
    void fieldsEmptiedSinceTheTap();
    void longPress();
    void handlerRefuses();
    void removalByItsAction_data();
    void removalByItsAction();
    void rights_data();
    void rights();
    void transparentButton();
    void toggleGroup();
    void saveFromScript();
    void textsOfTheRecord();
    void otherWidgets();
};

void tst_Action::places_data()
{
    QTest::addColumn<int>("contentAlign");
    QTest::addColumn<int>("across"); // -1 at the beginning, 1 at the end
    QTest::addColumn<int>("down");
    // The codes run from top left to bottom right, row by row. The index modulo 3 gives the column
    // and the index divided by 3 the row, each less 1: code 16 has index 3, so it means -1 across
    // and 0 down.
    const int codes[] = {1, 2, 4, 16, 32, 64, 256, 512, 1024};
    for (int i = 0; i < 9; ++i)
        QTest::addRow("%d", codes[i]) << codes[i] << i % 3 - 1 << i / 3 - 1;
    QTest::newRow("any other: in the middle") << 0 << 0 << 0;
}

void tst_Action::places()
{
    QFETCH(int, contentAlign);
    QFETCH(int, across);
    QFETCH(int, down);
    TestForm form;
    const Action *go = addButton(form, [&](sample::Action &written) {
        // The button is much larger than its short title, so the place of the title can be told by
        // thirds.
        written.rect = {20, 20, 300, 200};
        written.attrib.title = "Go";
        written.attrib.contentAlign = contentAlign;
    });
    form.bench.step();
    const QPointF title = go->Button()->label().frame().center();
    // Tells in which third of the length a point lies: of 300, below 100 gives -1, above 200 gives
    // 1, and the part between gives 0.
    const auto side = [](double at, double length) { return at < length / 3 ? -1 : at > length * 2 / 3 ? 1 : 0; };
    QCOMPARE(side(title.x(), 300), across);
    QCOMPARE(side(title.y(), 200), down);
}

// The seven buttons start 70 apart and are 60 high, so top + 30 is the middle of a button and the
// press at 230 falls on PRESSED, which reaches from 210 to 270.
void tst_Action::states()
{
    const QColor red(255, 0, 0);
    sample::Form written("Test");
    QImage picture(8, 8, QImage::Format_RGB32);
    picture.fill(red);
    const int key = written.gdi.add(sample::Picture{plat::png(picture), "red.png"});
    // Returns the record inside the written form, so an assignment changes what the form will
    // hold. It has to happen before the form is moved into TestForm.
    const auto add = [&](const QString &name, int top) -> Record & {
        return written.add<sample::Action>(name, {20, top, 200, 60}).attrib;
    };
    // With -1 the button shows the grey of 238 that is expected below.
    add("PLAIN", 0).backColor = -1;
    add("COLOURED", 70).backColor = sample::argb(0, 0, 255);
    add("PICTURE", 140).imageKey = key;
    // The same picture as above, but as the rollover picture it may appear only during a press:
    // grey is expected first, red while the finger is down.
    add("PRESSED", 210).rolloverKey = key;
    add("BORDER", 280).borderStyle = 1;
    add("HIDDEN", 350).flags = sample::Attrib::Hidden;
    add("DISABLED", 420).flags = sample::Attrib::Disabled;
    TestForm form(std::move(written));
    form.document->initAtomControl();
    form.bench.step();

    const auto colour = [&](double top) { return form.bench.pixel(30, top + 30); };
    QCOMPARE(colour(0), QColor(238, 238, 238));
    QCOMPARE(colour(70), QColor(0, 0, 255));
    QCOMPARE(colour(140), red);
    QCOMPARE(colour(210), QColor(238, 238, 238));
    // Samples the top edge itself, because the border does not fill the button.
    QCOMPARE(form.bench.pixel(100, 280), QColor(0, 0, 0));
    QVERIFY(form.find<Action>("HIDDEN")->Button()->isHidden());
    QVERIFY(!form.find<Action>("DISABLED")->Button()->isEnabled());

    // The finger stays down while the pixel is read; release() comes last so that no touch is left
    // over.
    plat::Screen::press({50, 230});
    form.bench.step();
    QCOMPARE(colour(210), red);
    plat::Screen::release();
}

void tst_Action::clicks_data()
{
    QTest::addColumn<int>("action");
    QTest::addColumn<QString>("message");
    QTest::addColumn<int>("answer"); // -1: no question is expected
    QTest::addColumn<bool>("isComplete");
    QTest::addColumn<QStringList>("calls");
    QTest::addColumn<int>("events");

    const QStringList none;
    // A plain button has a message as well, yet it asks nothing.
    QTest::newRow("plain") << int(Record::Plain) << "Sure?" << -1 << true << none << 1;
    QTest::newRow("new record") << int(Record::New) << "" << -1 << true << QStringList{"new"} << 1;
    // Without a question the page is reviewed twice: at the tap and again before the delayed save,
    // since fields can change in between. The next row shows that a failed first review ends the
    // job, with no save and no event.
    QTest::newRow("save") << int(Record::Save) << "" << -1 << true << QStringList{"review", "review", "save 4"} << 1;
    QTest::newRow("save with an empty field") << int(Record::Save) << "" << -1 << false << QStringList{"review"} << 0;
    // A confirmed save goes without a review, so it is carried out although isComplete is false.
    QTest::newRow("confirmed save") << int(Record::Save) << "Sure?" << 0 << false << QStringList{"save 4"} << 1;
    QTest::newRow("refused save") << int(Record::Save) << "Sure?" << 1 << true << none << 0;
    // This action asks no question in spite of its message and stores without a review, even if a
    // field is empty.
    QTest::newRow("save and close saves at once")
        << int(Record::SaveAndClose) << "Sure?" << -1 << false << QStringList{"save 4"} << 1;
    QTest::newRow("delete") << int(Record::Delete) << "" << -1 << true << QStringList{"save 3"} << 1;
    // A refusal stops both the job and the click event.
    QTest::newRow("refused delete") << int(Record::Delete) << "Sure?" << 1 << true << none << 0;
    QTest::newRow("previous") << int(Record::Previous) << "" << -1 << true << QStringList{"load 1"} << 1;
    QTest::newRow("next") << int(Record::Next) << "" << -1 << true << QStringList{"load 2"} << 1;
}

void tst_Action::clicks()
{
    QFETCH(int, action);
    QFETCH(QString, message);
    QFETCH(int, answer);
    QFETCH(bool, isComplete);
    QFETCH(QStringList, calls);
    QFETCH(int, events);
    Page page;
    page.isComplete = isComplete;
    page.result = -1; // so that nothing closes the form
    TestForm form;
    Action *go = addButton(form, [&](sample::Action &written) {
        written.attrib.action = action;
        written.attrib.message = message;
    });
    go->setInformation(&page);

    form.bench.tap(go->Button());
    // The question has to be on the screen right after the tap, before the bench moves on.
    QCOMPARE(plat::shownAlert() != nullptr, answer >= 0);
    if (answer >= 0) {
        QCOMPARE(plat::shownAlert()->text, message);
        plat::answer(answer);
    }
    // The job is delayed, so the calls can be compared only after some time has passed.
    form.bench.step(0.5);
    QCOMPARE(page.calls, calls);
    QCOMPARE(form.raisedCount(53), events);
    // Event 40 is expected after operation 4 even though the page answers -1, but not after a
    // delete, which is stored as operation 3.
    QCOMPARE(form.raisedCount(40), calls.contains("save 4") ? 1 : 0);
}

void tst_Action::doubleTap_data()
{
    QTest::addColumn<int>("opacity");
    // Seconds between the two taps; request is how long the first save sleeps inside the page.
    QTest::addColumn<double>("pause");
    QTest::addColumn<double>("request");
    QTest::newRow("a button that is seen") << 100 << 0.0 << 0.0;
    QTest::newRow("a transparent one") << 0 << 0.0 << 0.0;
    QTest::newRow("the first save has ended meanwhile") << 100 << 0.15 << 0.0;
    // The hook sleeps 2 seconds inside the save, so by the clock the taps lie much further apart
    // than in the row above, and the second one must still be dropped.
    QTest::newRow("it was made while the first save waited for its server") << 100 << 0.15 << 2.0;
}

// The second save would store the form that the first one has emptied.
void tst_Action::doubleTap()
{
    QFETCH(int, opacity);
    QFETCH(double, pause);
    QFETCH(double, request);
    Page page;
    page.onRecord = [request] { plat::Clock::sleep(request); };
    TestForm form;
    Action *save = addButton(form, [&](sample::Action &written) {
        written.rect = {20, 20, 100, 50};
        written.attrib.action = Record::Save;
        written.attrib.opacity = opacity;
    });
    save->setInformation(&page);
    // Taps the view of the widget instead of Button(), because one of the rows has a transparent
    // button.
    form.bench.tap(save->getAtomView());
    form.bench.step(pause);
    form.bench.tap(save->getAtomView());
    form.bench.step(0.5);
    QCOMPARE(page.calls, (QStringList{"review", "review", "save 4"}));
    // The button must not stay blocked: half a second later a further tap saves again, which makes
    // two saves in total.
    form.bench.tap(save->getAtomView());
    form.bench.step(0.5);
    QCOMPARE(page.calls.count("save 4"), 2);
}

void tst_Action::fieldsEmptiedSinceTheTap()
{
    Page page;
    TestForm form;
    Action *save = addButton(form, [&](sample::Action &written) { written.attrib.action = Record::Save; });
    save->setInformation(&page);
    form.bench.tap(save->Button());
    // Changed after the tap and before the step, so the first review has passed and only the
    // second one can stop the save.
    page.isComplete = false;
    form.bench.step(0.5);
    QVERIFY(!page.calls.contains("save 4"));
}

void tst_Action::longPress()
{
    TestForm form;
    const auto *go = form.add<Action>("GO");
    // A hold of one second raises event 50 and must not count as a click too, which would be event
    // 53.
    form.bench.hold(go->Button(), 1);
    form.bench.step(0.5);
    QCOMPARE(form.raisedCount(50), 1);
    QCOMPARE(form.raisedCount(53), 0);
}

void tst_Action::handlerRefuses()
{
    Page page;
    sample::Form written("Test");
    written.add<sample::Action>("GO").attrib.action = Record::Next;
    // The handler returns -1, written as a subtraction. The button then has to leave out its own
    // job, so no load reaches the page.
    written.script.text = "on GO.click() { return 0 - 1; }";
    TestForm form(std::move(written));
    form.document->initAtomControl();
    auto *go = form.find<Action>("GO");
    go->setInformation(&page);
    form.bench.tap(go->Button());
    form.bench.step(0.5);
    QCOMPARE(page.calls, QStringList());
}

void tst_Action::removalByItsAction_data()
{
    QTest::addColumn<QString>("what");
    QTest::newRow("the button") << "button";
    QTest::newRow("its control") << "control";
    QTest::newRow("the form") << "form";
}

void tst_Action::removalByItsAction()
{
    QFETCH(QString, what);
    Page page;
    TestForm form;
    Action *go = addButton(form, [&](sample::Action &written) { written.attrib.action = Record::Save; });
    go->setInformation(&page);
    // The hook runs in the middle of the save and takes away what the running action stands on:
    // the widget, its control or the whole document. Code that follows the save in the button must
    // not use these without finding out whether they still exist.
    page.onRecord = [&] {
        if (what == "button")
            form.document->getFirstView()->getAtomList()->remove(go);
        else if (what == "control")
            go->initControl();
        else
            form.document.reset();
    };
    form.bench.tap(go->Button());
    form.bench.step(0.5);
    QCOMPARE(page.calls, (QStringList{"review", "review", "save 4"}));
}

void tst_Action::rights_data()
{
    QTest::addColumn<QString>("userLevel");
    QTest::addColumn<QString>("userGroup");
    QTest::addColumn<QString>("buttonGroup");
    QTest::addColumn<bool>("isEnabled");
    // The button has level 5 in each row. Level 5 may use it and 6 may not, so a lower number
    // carries more rights.
    QTest::newRow("level as high as the button's") << "5"
                                                   << "12"
                                                   << "" << true;
    QTest::newRow("level above it") << "6"
                                    << "12"
                                    << "" << false;
    // From here on the level is 1, which passes, so the group alone decides. The user's 12 is the
    // beginning of 123, but it does not occur in 213.
    QTest::newRow("group inside the user's") << "1"
                                             << "12"
                                             << "123" << true;
    QTest::newRow("another group") << "1"
                                   << "12"
                                   << "213" << false;
    QTest::newRow("group 0 is for all") << "1"
                                        << "12"
                                        << "0" << true;
}

void tst_Action::rights()
{
    QFETCH(QString, userLevel);
    QFETCH(QString, userGroup);
    QFETCH(QString, buttonGroup);
    QFETCH(bool, isEnabled);
    TestForm form;
    form.appSetting->loggedinUserData().docLevel = userLevel;
    form.appSetting->loggedinUserData().groupCode = userGroup;
    const Action *go = addButton(form, [&](sample::Action &written) {
        written.attrib.docLevel = 5;
        written.attrib.groupLevel = buttonGroup;
    });
    form.bench.step();
    QCOMPARE(go->Button()->isEnabled(), isEnabled);
}

void tst_Action::transparentButton()
{
    TestForm form;
    // Adds a new button at the same place, taps it and returns the clicks raised. The count has to
    // start afresh with each call, or the 0 below could not follow a 1.
    const auto tap = [&](int docLevel) {
        const Action *go = addButton(form, [&](sample::Action &written) {
            written.rect = {20, 20, 100, 50};
            written.attrib.opacity = 0;
            written.attrib.docLevel = docLevel;
        });
        form.bench.tap(go->getAtomView());
        form.bench.step(0.5);
        return form.raisedCount(53);
    };
    QCOMPARE(tap(0), 1);
    // Level 3 is above the 0 of the next button, which therefore ignores its tap; a button of
    // level 3 answers again.
    form.appSetting->loggedinUserData().docLevel = "3";
    QCOMPARE(tap(0), 0); // not for this user
    QCOMPARE(tap(3), 1);
}

void tst_Action::toggleGroup()
{
    class Group : public Visual, public AnimationGroup
    {
    public:
        const QStringList &groupAtomNameListForSerialize() const override { return m_members; }
        bool isToggleGroup() const override { return true; }
        // Hands the given state straight back to the button, so the group adds no rules of its own
        // to the test.
        void executeToggleButton(Action *button, bool isSelected) override { button->setIsSelected(isSelected); }

    private:
        QStringList m_members;
    };
    TestForm form;
    const auto group = std::make_shared<Group>();
    auto *go = form.add<Action>("GO");
    go->setAtominAnimationGroup(group.get());
    form.bench.tap(go->Button());
    QVERIFY(go->isSelected() && go->Button()->isSelected());
    // The new control knows nothing of the earlier tap and has to take the selected state from the
    // widget.
    go->initControl(); // as after a change of size
    QVERIFY(go->Button()->isSelected());
    // Setting property 370 to 0 clears the selection in the widget and in its control alike.
    QCOMPARE(go->setProperty(370, {}, 0), ScriptResult::Done);
    QVERIFY(!go->isSelected() && !go->Button()->isSelected());
}

void tst_Action::saveFromScript()
{
    Page page;
    page.result = 7;
    TestForm form;
    Action *go = addButton(form, [&](sample::Action &written) { written.attrib.message = "Sure?"; });
    go->setInformation(&page);
    // The message from the script holds only during the save: the page sees "Saved", and
    // afterwards the record has "Sure?" again. A failed comparison here leaves only the lambda,
    // but it still marks the test as failed.
    page.onRecord = [&] { QCOMPARE(go->getAttrib<ActionAttrib>()->message(), "Saved"); };
    VariantX value;
    QCOMPARE(go->action(289, CVarArrayX::arguments({1136, 1, QString("Saved")}), value), ScriptResult::Done);
    QCOMPARE(page.calls, QStringList{"save 5"}); // the form keeps its values
    // The script receives what the page returned from DBIO.
    QCOMPARE(value.toInt(), 7);
    QVERIFY(!go->getAttrib<ActionAttrib>()->isAfterSave());
    QCOMPARE(go->getAttrib<ActionAttrib>()->message(), "Sure?");
    // An action number that the button does not know is reported as such and not as done.
    QCOMPARE(go->action(293, {}, value), ScriptResult::NotServed);
}

void tst_Action::textsOfTheRecord()
{
    TestForm form;
    auto *go = form.add<Action>("GO");
    auto *other = form.add<Action>("OTHER");
    // Text in quotes stands for itself without them, the name of a widget stands for its content,
    // and other text, such as an address or an empty one, comes back unchanged.
    QCOMPARE(go->getValueWithProperty("\"12\""), "12");
    QCOMPARE(go->getValueWithProperty("OTHER"), other->getContentString(false));
    QCOMPARE(go->getValueWithProperty("http://a.b"), "http://a.b");
    QCOMPARE(go->getValueWithProperty(""), "");
}

// A form for the values of a popup's widgets, and a button that makes a widget do its job.
void tst_Action::otherWidgets()
{
    RuntimeClasses::add<Popup>(9301);
    RuntimeClasses::add<Field>(9302);
    sample::Form written("Test");
    const auto add = [&written](const std::shared_ptr<sample::Widget> &widget, const QString &name) {
        widget->record()->name = name;
        written.add(widget);
    };
    add(std::make_shared<sample::WidgetOf<sample::Attrib>>(9302), "FIRST");
    add(std::make_shared<sample::WidgetOf<sample::Attrib>>(9302), "SECOND");
    const auto popup = std::make_shared<sample::VirtualWidget<sample::Attrib>>(9301);
    add(popup, "POPUP");
    // The popup names its widgets by their order numbers, which are read after both have been
    // added to the page. FIRST stands before SECOND, as do their values in the joined text.
    popup->orders = {written.page().widgets[0]->order, written.page().widgets[1]->order};
    Record &open = written.add<sample::Action>("OPEN").attrib;
    open.action = Record::OpenForm;
    open.options = Record::FormPopup;
    open.refName = "POPUP";
    written.add<sample::Action>("RUN").attrib.refName = "SECOND";
    TestForm form(std::move(written));
    auto *second = form.find<Field>("SECOND");

    form.find<Field>("FIRST")->setContentString("a", false);
    second->setContentString("b", false);
    VariantX value;
    // Both jobs are started through action(), as a script would do it, so no tap or delay is
    // involved.
    form.find<Action>("OPEN")->action(295, {}, value);
    // The contents "a" and "b" are joined by $$ and handed to the popup in one string.
    QCOMPARE(form.find<Popup>("POPUP")->opened, QStringList{"a$$b"});
    form.find<Action>("RUN")->action(567, {}, value);
    QCOMPARE(second->runs, 1);
}

static const TestCase s_case = testCase<tst_Action>();
#include "tst_Action.moc"
