/*
 * Checks how a change in the size of one widget is passed on to the widgets bound to it. A test
 * widget keeps its bindings as BoundsStatus entries in its record, and changeBoundStatus moves or
 * stretches the widgets they name, which pass the change on to their own followers. The helpers
 * build widgets from sample records and add them to a TestForm, and the tests then compare frames
 * or ask whether a control can be seen.
 */
#include "TestWidgets.h"
#include "engine/document/FrameAttrib.h"
#include "engine/widget/BoundsStatus.h"
#include "engine/widget/BoundsStatusManager.h"
#include "support/TestCase.h"

#include <QTest>

namespace {

class InputRecord : public LabelAttrib
{
    STORED_CLASS(InputRecord, LabelAttrib)
public:
    // Hands out the list by address, so entries added later are seen without setting the record
    // again.
    const CObArray *oaBoundsStatus() const override { return &list; }
    CObArray list;
};

// A widget that grows with its text.
class Input : public Label
{
    STORED_CLASS(Input, Label)
public:
    // Which widgets follow this one, as "name status".
    void bind(const QStringList &entries)
    {
        // An entry is split at its space: "BELOW 1" becomes the name BELOW and status 1.
        for (const QString &entry : entries) {
            const auto status = std::make_shared<BoundsStatus>();
            status->setProperVar(entry.section(' ', 0, 0));
            status->setBoundStatus(entry.section(' ', 1).toInt());
            record->list.add(status);
        }
        setAttrib(record);
    }
    QRectF frame() const { return getAtomView()->frame(); }
    std::shared_ptr<InputRecord> record = std::make_shared<InputRecord>();
};

class Check : public Card
{
    STORED_CLASS(Check, Card)
public:
    bool isSeen() const { return !control()->isHidden(); }
};

Check *addCheck(TestForm &form, const QString &name, int top)
{
    // The class number is registered once, however many tests call this helper, and has to match
    // the one in the written record.
    if (!RuntimeClasses::getRuntimeClass(9202))
        RuntimeClasses::add<Check>(9202);
    sample::WidgetOf<sample::ActionAttrib> written(9202);
    written.attrib.name = name;
    written.rect = {10, top, 200, 50};
    return form.add<Check>(written);
}

// Inputs start on the same rectangle, so an expected frame shows nothing but the change that was
// passed on.
Input *add(TestForm &form, const QString &name)
{
    if (!RuntimeClasses::getRuntimeClass(9201))
        RuntimeClasses::add<Input>(9201);
    sample::WidgetOf<sample::ActionAttrib> written(9201);
    written.attrib.name = name;
    written.rect = {10, 100, 200, 50};
    return form.add<Input>(written);
}

} // namespace

// How widgets follow one that grows.
class tst_BoundsStatusManager : public QObject
{
    Q_OBJECT

private slots:
    void inputGrows();
    void circle();
    void pictureShrinks();
    void pushedBelowTheForm();
    void grownWhileHidden();
};

void tst_BoundsStatusManager::inputGrows()
{
    TestForm form;
    Input *grown = add(form, "GROWN");
    const Input *higher = add(form, "HIGHER");
    Input *below = add(form, "BELOW");
    const Input *wider = add(form, "WIDER");
    const Input *beside = add(form, "BESIDE");
    const Input *last = add(form, "LAST");
    // Status 0 changes the height, 1 the top, 2 the width and 3 the left edge. A name without a
    // widget and the unknown status 7 must have no effect; BELOW moves by 20 once.
    grown->bind({"HIGHER 0", "BELOW 1", "WIDER 2", "BESIDE 3", "NOBODY 1", "BELOW 7"});
    below->bind({"LAST 1"});

    BoundsStatusManager manager;
    QCOMPARE(manager.changeBoundStatus(grown, grown->record->list, 20, false), 220);
    // The widget that started the change keeps its frame here; the call deals with its followers.
    QCOMPARE(grown->frame(), QRectF(10, 100, 200, 50));
    QCOMPARE(higher->frame(), QRectF(10, 100, 200, 70));
    QCOMPARE(below->frame(), QRectF(10, 120, 200, 50));
    QCOMPARE(wider->frame(), QRectF(10, 100, 220, 50));
    QCOMPARE(beside->frame(), QRectF(30, 100, 200, 50));
    QCOMPARE(last->frame(), QRectF(10, 120, 200, 50)); // follows the one that moved
    // Widgets that followed are marked by doBoundsStatus, the starting one is not.
    QVERIFY(last->doBoundsStatus() && !grown->doBoundsStatus());
    QCOMPARE(BoundsStatusManager().changeBoundStatus(grown, CObArray(), 20, false), 0);
}

void tst_BoundsStatusManager::circle()
{
    TestForm form;
    const QStringList names = {"A", "B", "C", "D", "E", "F", "G", "H", "I", "J", "K", "L"};
    QList<Input *> inputs;
    QStringList all;
    for (const QString &name : names) {
        inputs << add(form, name);
        // Each widget names all twelve, itself included, once to move and once to grow. Followed
        // without a limit, this circle would never end.
        all << name + " 1" << name + " 0";
    }
    for (Input *input : inputs) // everyone names everyone
        input->bind(all);
    BoundsStatusManager().changeBoundStatus(inputs[0], inputs[0]->record->list, 20, false);
    QCOMPARE(inputs[0]->frame(), QRectF(10, 100, 200, 50));
    // Named by every widget, the last one still moves by 20 and grows by 20 just once, and the
    // starting one does not change at all.
    QCOMPARE(inputs[11]->frame(), QRectF(10, 120, 200, 70));
    BoundsStatusManager().changeBoundStatus(inputs[0], inputs[0]->record->list, -20);
    QCOMPARE(inputs[11]->frame(), QRectF(10, 100, 200, 50));
}

void tst_BoundsStatusManager::pictureShrinks()
{
    TestForm form;
    Input *picture = add(form, "PICTURE");
    const Input *smaller = add(form, "SMALLER");
    const Input *below = add(form, "BELOW");
    picture->bind({"SMALLER 0", "BELOW 1", "BELOW 2"});
    BoundsStatusManager().changeBoundStatus(picture, picture->record->list, -60);
    // A height of 50 less 60 stops at 0 instead of turning negative, while the top moves by the
    // full 60, from 100 to 40.
    QCOMPARE(smaller->frame(), QRectF(10, 100, 200, 0));
    QCOMPARE(below->frame(), QRectF(10, 40, 200, 50)); // no change of width here
}

void tst_BoundsStatusManager::pushedBelowTheForm()
{
    TestForm form;
    Input *panel = add(form, "PANEL");
    const int height = form.document->getFrameAttrib()->designHeight();
    // LAST is 50 high and begins 60 above the designed lower end, so it fits on the form; BESIDE
    // begins 10 below that end.
    const Check *last = addCheck(form, "LAST", height - 60);
    const Check *beside = addCheck(form, "BESIDE", height + 10);
    panel->bind({"LAST 1", "BESIDE 1"});
    // Pushed down by 500, LAST must stay visible because it was designed inside the form, and
    // BESIDE stays hidden even so. Going back and forth twice shows that nothing adds up.
    for (const int diff : {500, -500, 500, -500}) {
        BoundsStatusManager().changeBoundStatus(panel, panel->record->list, diff);
        form.document->getAtomByVaName("LAST")->refresh();
        form.document->getAtomByVaName("BESIDE")->refresh();
        form.bench.step();
        QVERIFY(last->isSeen());
        QVERIFY(!beside->isSeen());
    }
}

void tst_BoundsStatusManager::grownWhileHidden()
{
    TestForm form;
    Input *grown = add(form, "GROWN");
    const Check *hidden = addCheck(form, "HIDDEN", 200);
    // The widget is hidden before the change, yet its control has to take the new height, 50 + 20,
    // to be right once it is shown.
    hidden->getAttrib()->setHidden(true);
    grown->bind({"HIDDEN 0"});
    BoundsStatusManager().changeBoundStatus(grown, grown->record->list, 20, false);
    QCOMPARE(hidden->control()->frame().height(), 70);
}

static const TestCase s_case = testCase<tst_BoundsStatusManager>();
#include "tst_BoundsStatusManager.moc"
