#include "engine/document/VudirERer.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/CAtom.h"
#include "foundation/archive/RuntimeClasses.h"
#include "support/AppBench.h"
#include "support/EveryWidget.h"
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
};

namespace {

// Beside each other.
sample::Form formWithAll()
{
    constexpr int columns = 4;
    constexpr QSize cell(120, 80);
    const int rows = int(everyWidget().size()) / columns + 1;
    sample::Form form("All");
    form.frame.size = form.page().look.size = {columns * cell.width(), rows * cell.height()};
    int place = 0;
    for (const WidgetKind &kind : everyWidget()) {
        const QPoint corner(place % columns * cell.width(), place / columns * cell.height());
        kind.addTo(form, kind.name, QRect(corner, cell).adjusted(5, 5, -5, -5));
        ++place;
    }
    return form;
}

} // namespace

void tst_EveryWidget::descriptionsAndClassesMeet()
{
    QList<int> ids;
    for (const WidgetKind &kind : everyWidget()) {
        ids << kind.id;
        QVERIFY2(sample::makeWidget(kind.id), qPrintable(kind.name + " has no description in samples/widgets/"));
    }
    for (int id = 0; id < 1000; ++id) {
        if (sample::makeWidget(id))
            QVERIFY2(ids.contains(id), qPrintable(QStringLiteral("No class is registered as %1").arg(id)));
    }
}

void tst_EveryWidget::kindsAreClasses()
{
    int count = 0;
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
    plat::Screen::picture();
    bench.close();
    QVERIFY(!bench.isOpen());
    QCOMPARE(bench.faults(), QStringList());
}

static const TestCase s_case = testCase<tst_EveryWidget>();
#include "tst_EveryWidget.moc"
