/*
 * Checks that State::frame() gives the upright rectangle around a view, worked out from its
 * bounds, position and pose.
 */
#include "platform/Motion.h"
#include "support/TestCase.h"

#include <QTest>

// The geometry of a view that is scaled and turned.
class tst_Motion : public QObject
{
    Q_OBJECT

private slots:
    void frameOfATurnedView();
};

void tst_Motion::frameOfATurnedView()
{
    plat::State state;
    state.bounds = {0, 0, 100, 40};
    state.position = {200, 100};
    QCOMPARE(state.frame(), QRectF(150, 80, 100, 40));
    // A quarter turn swaps width and height. The sides are rounded below because the cosine of
    // M_PI / 2 is not quite zero.
    state.pose.turnZ = M_PI / 2;
    const QRectF turned = state.frame();
    QCOMPARE(qRound(turned.width()), 40);
    QCOMPARE(qRound(turned.height()), 100);
    QCOMPARE(turned.center(), QPointF(200, 100));
}

static const TestCase s_case = testCase<tst_Motion>();

#include "tst_Motion.moc"
