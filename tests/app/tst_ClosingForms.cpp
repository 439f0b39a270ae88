#include "engine/widget/CAtom.h"
#include "engine/widget/Events.h"
#include "support/AppBench.h"
#include "support/EveryWidget.h"
#include "support/Held.h"
#include "support/TestCase.h"

#include <QTest>

// A form may close at any moment, whatever widgets it has, and leaves nothing behind.
class tst_ClosingForms : public QObject
{
    Q_OBJECT

private slots:
    void inEventOfWidget_data() { addEveryWidgetRow(); }
    void inEventOfWidget();
    void whileItLoads_data() { addEveryWidgetRow(); }
    void whileItLoads();
};

void tst_ClosingForms::inEventOfWidget()
{
    QFETCH(WidgetKind, kind);
    sample::Form form = formWithPlaces(kind);
    for (const WidgetPlace &place : widgetPlaces()) {
        for (const int event : {50, 52, 53, 55, 56, 67, 76, 77, 83, 98})
            form.script.text += QStringLiteral("on IN_%1.%2() { form.233(); }").arg(place.name).arg(event);
    }
    AppBench bench;
    const QStringList left = leftBehind([&] {
        for (const WidgetPlace &place : widgetPlaces()) {
            if (!bench.isOpen())
                bench.open(form);
            plat::View *view = bench.find("IN_" + place.name)->getAtomView();
            bench.tap(view);
            if (bench.isOpen() && view == bench.find("IN_" + place.name)->getAtomView())
                bench.drag(view, {30, 10});
            bench.type("1");
            bench.rest();
        }
        if (bench.isOpen()) // no finger does it for some kinds
            bench.find("IN_TABS")->raiseNestedEvent(WidgetEvent::ValueChanged);
        bench.close();
    });
    QVERIFY(!bench.isOpen());
    QCOMPARE(left.join('\n'), "");
}

void tst_ClosingForms::whileItLoads()
{
    QFETCH(WidgetKind, kind);
    sample::Form closing = formWithPlaces(kind);
    closing.script.text = "on open() { form.233(); }";
    AppBench bench;
    const QStringList left = leftBehind([&] {
        bench.open(closing);
        for (const double moment : {0.0, 0.3, 0.6}) { // it slides in, loads, and has just loaded
            QVERIFY(!bench.isOpen());
            bench.begin(formWithPlaces(kind));
            bench.step(moment);
            bench.close();
        }
    });
    QVERIFY(!bench.isOpen());
    QCOMPARE(left.join('\n'), "");
    QCOMPARE(bench.faults().join('\n'), "");
}

static const TestCase s_case = testCase<tst_ClosingForms>();
#include "tst_ClosingForms.moc"
