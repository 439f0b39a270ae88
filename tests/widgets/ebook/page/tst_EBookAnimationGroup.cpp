/*
 * Checks that a group passes selection, hiding, disabling and moving on to the widgets it names,
 * and reports their clicks to the script. Each test opens a fresh Page, acts on the group or taps
 * a button, then asks which of A, B and C are in a given state. C is not a member, so its absence
 * from the answers shows that the group leaves others alone. The stored version and flags are
 * chosen per test.
 */
#include "engine/widget/action/Action.h"
#include "foundation/values/CVarArrayX.h"
#include "samples/widgets/EBookFigures.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/ebook/EBookClasses.h"

#include <QTest>

namespace {

// The buttons A, B and C under a group that names the first two, a widget that is missing, and itself.
struct Page : TestForm
{
    explicit Page(int version = 114, unsigned flags = 0) : TestForm(described(version, flags))
    {
        open();
        bench.step();
    }
    // Static because it builds the form for the base class, before the Page itself exists.
    static sample::Form described(int version, unsigned flags)
    {
        sample::Form form;
        form.versions["__CEBookAttrib"] = version;
        for (int i = 0; i < 3; ++i)
            form.add<sample::Action>(QChar('A' + i), {20, 100 + 60 * i, 100, 50});
        // This reference is used again after two more widgets are added, so adding to the form
        // must not move those already in it.
        auto &group = form.add<sample::EBookAnimationGroup>("GROUP", {0, 80, 300, 300});
        form.add<sample::EBookVoice>("VOICE", {20, 300, 50, 50}); // has no such members of its own
        form.add<sample::EBookFigure>("FIGURE", {150, 300, 100, 50}).attrib.rtf = sample::rtf("Text", 20);
        group.members = {"A", "GONE", "B", "GROUP", "VOICE", "FIGURE"};
        group.attrib.toggleButton = true;
        group.attrib.flags = flags;
        form.script.text = R"(var heard = ""; on GROUP.click(name) { heard = heard & name; })";
        return form;
    }
    void tap(const QString &name)
    {
        bench.tap(find<Action>(name)->Button());
        bench.step(0.5);
    }
    // Joins the names of the buttons that pass the test, in the order A, B, C; the result is empty
    // if none does.
    QString those(const std::function<bool(Action &)> &holds) const
    {
        QString names;
        for (const char *name : {"A", "B", "C"})
            names += holds(*find<Action>(name)) ? name : "";
        return names;
    }
    QString selected() const { return those(&Action::isSelected); }
    QString hidden() const
    {
        return those([](Action &button) { return button.getAtomView()->isHidden(); });
    }

    // Looked up after the base class is built but before open() runs in the constructor body.
    CAtom *group = find<CAtom>("GROUP");
};

} // namespace

class tst_EBookAnimationGroup : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerEBookClasses(); }
    void toggles();
    void olderGroupOnlyHearsEvents();
    void storedHidden();
    void disablesAndMoves();
};

void tst_EBookAnimationGroup::toggles()
{
    Page page;
    page.tap("A");
    page.tap("B");
    QCOMPARE(page.selected(), "B");
    // A lost its selection when B was tapped, yet setting this on A clears B as well.
    page.find<Action>("A")->setProperty(370, {}, false);
    QCOMPARE(page.selected(), "");
}

void tst_EBookAnimationGroup::olderGroupOnlyHearsEvents()
{
    Page page(113);
    for (const char *name : {"B", "C", "A"})
        page.tap(name);
    QCOMPARE(page.selected(), "");
    page.bench.tap(page.find<CAtom>("FIGURE")->getAtomView(), {15, 15}); // on its text
    // C was tapped between B and A but is not heard. Only the beginning is compared, so further
    // clicks from the figure do no harm.
    QVERIFY(page.value("heard").startsWith("BAFIGURE"));
}

void tst_EBookAnimationGroup::storedHidden()
{
    Page page(114, sample::Attrib::Hidden);
    QCOMPARE(page.hidden(), "AB");
    page.group->setProperty(286, {}, false);
    page.tap("A");
    QCOMPARE(page.hidden(), "");
    QCOMPARE(page.value("heard"), "A");
    const plat::View *voice = page.find<CAtom>("VOICE")->getAtomView();
    QVERIFY(!voice->isHidden());
    // Hides the members again, this time with the voice and the group's own flag checked too.
    page.group->setProperty(0, {}, -1);
    QCOMPARE(page.hidden(), "AB");
    QVERIFY(voice->isHidden());
    QVERIFY(page.group->getAttrib()->isHidden());
}

void tst_EBookAnimationGroup::disablesAndMoves()
{
    Page page;
    page.group->setProperty(253, {}, true);
    QCOMPARE(page.those([](Action &button) { return button.getAttrib()->isDisabled(); }), "AB");
    VariantX value;
    page.group->getProperty(1, {}, value);
    QVERIFY(value.toBool());
    QCOMPARE(page.group->action(306, CVarArrayX::arguments({10, 0}), value), ScriptResult::Done);
    // The buttons start at x = 20, so a move by 10 puts the members at 30 and leaves C where it
    // was.
    QCOMPARE(page.those([](Action &button) { return button.getAtomView()->frame().left() == 30; }), "AB");
}

static const TestCase s_case = testCase<tst_EBookAnimationGroup>();
#include "tst_EBookAnimationGroup.moc"
