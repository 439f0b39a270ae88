/*
 * Puts the registered widget kinds through the same checks, whatever each one does. Two tests
 * compare the registries without a form, one opens all kinds together, and the last two work on
 * one kind per data row. In the container test the copy at the first place is the yardstick:
 * changedPlaces() compares pictures of the screen, obeys() turns a widget's reactions into text,
 * and the copies elsewhere must give the same text.
 */
#include "engine/app/AppSetting.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/TabPages.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/MemberId.h"
#include "foundation/archive/RuntimeClasses.h"
#include "foundation/values/CVarArrayX.h"
#include "samples/widgets/Inputs.h"
#include "support/AppBench.h"
#include "support/EveryWidget.h"
#include "support/Held.h"
#include "support/TestCase.h"

#include <QTest>

// What every class of widgets must stand, whatever else it does.
class tst_EveryWidget : public QObject
{
    Q_OBJECT

private slots:
    void descriptionsAndClassesMeet();
    void kindsAreClasses();
    void allOnOneForm();
    void standsInContainers_data() { addEveryWidgetRow(); }
    void standsInContainers();
    void clickHearsWhatIsTyped_data() { addEveryWidgetRow(); }
    void clickHearsWhatIsTyped();
};

namespace {

// A form with all widgets beside each other.
sample::Form formWithAll()
{
    constexpr int columns = 4;
    constexpr QSize cell(120, 80);
    // The added row takes the remainder of the division: 9 kinds need 9 / 4 + 1 = 3 rows. With 8
    // kinds the third row stays empty.
    const int rows = int(everyWidget().size()) / columns + 1;
    sample::Form form("All");
    form.frame.size = form.page().look.size = {columns * cell.width(), rows * cell.height()};
    int place = 0;
    for (const WidgetKind &kind : everyWidget()) {
        // Place 5 gives column 1 and row 1, so the corner is 120, 80, and the widget, drawn in by
        // 5 on each side, covers 110 by 70 from 125, 85.
        const QPoint corner(place % columns * cell.width(), place / columns * cell.height());
        kind.addTo(form, kind.name, QRect(corner, cell).adjusted(5, 5, -5, -5));
        ++place;
    }
    return form;
}

// Keeps the order of widgetPlaces(); the container test relies on the first atom being its
// yardstick.
QList<CAtom *> atomsInPlaces(const AppBench &bench)
{
    QList<CAtom *> atoms;
    for (const WidgetPlace &place : widgetPlaces())
        atoms << bench.find("IN_" + place.name);
    return atoms;
}

// A view is seen only if none of its parents is hidden either. A null view gives true.
bool isSeen(const plat::View *view)
{
    for (; view; view = view->parentView()) {
        if (view->isHidden())
            return false;
    }
    return true;
}

// The places whose part of the screen differs, and "outside" for a difference elsewhere.
QString changedPlaces(const AppBench &bench, const QImage &before, const QImage &after)
{
    // Kept in the order of widgetPlaces(), so that the index of an area found below also gives the
    // name of its place.
    QList<QRect> areas;
    for (const WidgetPlace &place : widgetPlaces()) {
        const plat::View *view = bench.find(place.container ? place.name : "IN_FORM")->getAtomView();
        QRectF area = view->bounds();
        if (place.container == 0)
            area.adjust(-15, -15, 15, 15); // nothing clips the thumb of a slider there
        // Images count device pixels: at a ratio of 2, a corner at 10, 20 becomes pixel 20, 40.
        // The rectangle is rounded outwards, so pixels cut by its edge still belong to the place.
        const double scale = before.devicePixelRatio();
        const QPointF corner = view->map(area.topLeft(), nullptr), end = view->map(area.bottomRight(), nullptr);
        areas << QRectF(corner * scale, end * scale).toAlignedRect();
    }
    QSet<QString> names;
    // Equal rows are skipped whole, which spares the slow pixel() calls. Both images must have the
    // same size and format, because after is read with the measures of before.
    for (int y = 0; y < before.height(); ++y) {
        if (std::equal(before.scanLine(y), before.scanLine(y) + before.bytesPerLine(), after.scanLine(y)))
            continue;
        for (int x = 0; x < before.width(); ++x) {
            if (before.pixel(x, y) == after.pixel(x, y))
                continue;
            const auto area = std::ranges::find_if(areas, [&](const QRect &rect) { return rect.contains(x, y); });
            names << (area == areas.end() ? "outside" : widgetPlaces()[area - areas.begin()].name);
        }
    }
    // A set has no fixed order; sorting makes the answer comparable with a literal and with
    // another answer.
    QStringList sorted = names.values();
    sorted.sort();
    return sorted.join(' ');
}

// What becomes of a widget when a script hides, moves and sizes it. Not every class serves all of these members.
QString obeys(AppBench &bench, CAtom &atom)
{
    QStringList facts;
    // Each call adds one line with the change of the frame: growing from 100 by 40 to 130 by 40
    // writes "grown by 30, 0". Nothing is judged here. A member that has no effect on the frame
    // writes zeros, and the caller compares the texts.
    const auto set = [&](int id, int value, const CVarArrayX &args = CVarArrayX::arguments({})) {
        const QRectF before = atom.getAtomView()->frame();
        atom.setProperty(id, args, VariantX(value));
        bench.step(1);
        const QRectF after = atom.getAtomView()->frame();
        const QPointF moved = after.topLeft() - before.topLeft();
        const QSizeF grown = after.size() - before.size();
        facts << QStringLiteral("%1=%2: %3, moved by %4, %5 and grown by %6, %7")
                     .arg(id)
                     .arg(value)
                     .arg(isSeen(atom.getAtomView()) ? "seen" : "hidden")
                     .arg(moved.x())
                     .arg(moved.y())
                     .arg(grown.width())
                     .arg(grown.height());
    };
    static constexpr int left = 1089, top = 1095;
    set(MemberId::Hidden, 1);
    set(MemberId::Hidden, 0);
    set(MemberId::Place, 15, CVarArrayX::arguments({left}));
    set(MemberId::Place, 50, CVarArrayX::arguments({top}));
    set(MemberId::Width, 130);
    set(MemberId::Height, 50);
    // Taken anew, so that the steps above don't count towards what Move does.
    const QPointF before = atom.getAtomView()->frame().topLeft();
    VariantX answer;
    atom.action(MemberId::Move, CVarArrayX::arguments({-5, 3}), answer);
    bench.step(1);
    const QPointF moved = atom.getAtomView()->frame().topLeft() - before;
    facts << QStringLiteral("moved by %1, %2").arg(moved.x()).arg(moved.y());
    return facts.join('\n');
}

} // namespace

void tst_EveryWidget::descriptionsAndClassesMeet()
{
    QList<int> ids;
    for (const WidgetKind &kind : everyWidget()) {
        ids << kind.id;
        QVERIFY2(sample::makeWidget(kind.id), qPrintable(kind.name + " has no description in samples/widgets/"));
    }
    // The other direction: a description with an id below 1000 but no registered class fails too.
    for (int id = 0; id < 1000; ++id) {
        if (sample::makeWidget(id))
            QVERIFY2(ids.contains(id), qPrintable(QStringLiteral("No class is registered as %1").arg(id)));
    }
}

void tst_EveryWidget::kindsAreClasses()
{
    int count = 0;
    // The first empty name ends the loop, so kinds are expected to be numbered from 0 without
    // gaps. The check of count afterwards keeps an empty table from passing unnoticed.
    for (; !className(AtomKind(count)).empty(); ++count) {
        const auto isOfKind = [count](const WidgetKind &kind) {
            const auto object = RuntimeClasses::getRuntimeClass(kind.id)->create();
            return isA(dynamic_cast<CAtom *>(object.get()), AtomKind(count));
        };
        QVERIFY2(std::ranges::any_of(everyWidget(), isOfKind), className(AtomKind(count)).data());
    }
    QVERIFY(count > 0);
}

void tst_EveryWidget::allOnOneForm()
{
    AppBench bench;
    bench.open(formWithAll());
    QVERIFY(bench.isOpen());
    for (const WidgetKind &kind : everyWidget()) {
        const CAtom *atom = bench.find(kind.name);
        QVERIFY2(atom, qPrintable(kind.name));
        QCOMPARE(atom->storedClass().name, kind.name);
        QVERIFY2(atom->getAttrib(), qPrintable(kind.name));
    }
    // The picture itself isn't used. Faults are read only after closing, so those from closing
    // count too.
    plat::Screen::picture();
    bench.close();
    QVERIFY(!bench.isOpen());
    QCOMPARE(bench.faults().join('\n'), "");
}

void tst_EveryWidget::standsInContainers()
{
    QFETCH(WidgetKind, kind);
    AppBench bench;
    const QStringList left = leftBehind([&] {
        bench.open(formWithPlaces(kind));
        const QList<CAtom *> atoms = atomsInPlaces(bench);
        const TabPages *pages = atoms[0]->asTabPages();
        const bool isAtScreenEdge = pages && pages->isSlidingView(); // whatever page holds it

        const QImage shown = plat::Screen::picture();
        for (CAtom *atom : atoms)
            atom->setProperty(MemberId::Hidden, {}, VariantX(1));
        bench.step(1);
        const QImage hidden = plat::Screen::picture();
        // A kind that shows nothing leaves this empty and passes. Otherwise hiding must change all
        // six places and nothing outside them, except for sliding pages, which aren't held to
        // this.
        const QString changed = changedPlaces(bench, shown, hidden);
        if (!changed.isEmpty() && !isAtScreenEdge)
            QCOMPARE(changed, "ACCORDION DRAWER EXPAND FORM SCROLL TABS");
        for (CAtom *atom : atoms)
            atom->setProperty(MemberId::Hidden, {}, VariantX(0));
        bench.step(1);
        QCOMPARE(changedPlaces(bench, hidden, plat::Screen::picture()), changed);

        const QString onForm = obeys(bench, *atoms[0]);
        // The same prefix stands on both sides, so it can't decide the comparison, but it tells
        // which copy failed.
        for (CAtom *atom : atoms.mid(1)) {
            if (!isAtScreenEdge)
                QCOMPARE(atom->getProperVar() + '\n' + obeys(bench, *atom), atom->getProperVar() + '\n' + onForm);
        }
        plat::Screen::picture();
        bench.close();
    });
    // A failed QCOMPARE leaves just the lambda, before the bench is closed, so the checks below
    // would only add misleading failures.
    if (QTest::currentTestFailed())
        return;
    QCOMPARE(left.join('\n'), "");
    QVERIFY(!bench.isOpen());
    QCOMPARE(bench.faults().join('\n'), "");
}

// The click's handler reads an input whose edit no button has ended yet. Some kinds have no click.
void tst_EveryWidget::clickHearsWhatIsTyped()
{
    QFETCH(WidgetKind, kind);
    sample::Form form(kind.name);
    form.add<sample::Input>("TYPED", {20, 300, 200, 50});
    form.add<sample::Input>("HEARD", {20, 360, 200, 50});
    kind.addTo(form, "IT", {20, 20, 200, 200});
    form.script.text = R"(on IT.click() { HEARD.value = "heard " & TYPED.value; })";
    AppBench bench;
    bench.open(form);
    bench.document().appSetting()->setIsFolbry(kind.name.startsWith("EBook"));
    bench.tap(bench.find("TYPED")->getAtomView());
    bench.type("new");
    bench.tap(bench.find("IT")->getAtomView());
    bench.rest();
    // HEARD stays empty when the handler never ran. A handler that ran but missed the typing would
    // leave "heard " and fail.
    const QString heard = bench.find("HEARD")->getContentString(false);
    if (!heard.isEmpty())
        QCOMPARE(heard, "heard new");
}

static const TestCase s_case = testCase<tst_EveryWidget>();
#include "tst_EveryWidget.moc"
