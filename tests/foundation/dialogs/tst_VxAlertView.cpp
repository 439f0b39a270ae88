/*
 * Checks that a message equal to one still waiting adds no second alert, that the newest alert is
 * answered first, and that an answered message may show again.
 */
#include "foundation/dialogs/VxAlertView.h"
#include "platform/screen/Alert.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QTest>

class tst_VxAlertView : public QObject
{
    Q_OBJECT

private slots:
    void repeatedMessageNeedsOneAnswer();
};

void tst_VxAlertView::repeatedMessageNeedsOneAnswer()
{
    const plat::Bench bench;
    const auto say = [](const QString &text) { VxAlertView::showSimpleAlertViewWithTitle("Shop", text, "OK"); };
    for (const char *text : {"No price", "No price", "No name"})
        say(text);
    // Three calls left two alerts, with the last one on top.
    QCOMPARE(plat::shownAlert()->text, "No name");
    plat::answer(0);
    QCOMPARE(plat::shownAlert()->text, "No price");
    plat::answer(0);
    QVERIFY(!plat::shownAlert());
    say("No price");
    QVERIFY(plat::shownAlert());
}

static const TestCase s_case = testCase<tst_VxAlertView>();

#include "tst_VxAlertView.moc"
