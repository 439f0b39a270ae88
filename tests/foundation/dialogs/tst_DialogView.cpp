#include "foundation/dialogs/DialogView.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QTest>

namespace {

struct Question : DialogView
{
    Question() : DialogView({0, 0, 300, 200})
    {
        addConfirmCancelButton([this] { ++confirmed; });
    }
    int confirmed = 0;
};

} // namespace

class tst_DialogView : public QObject
{
    Q_OBJECT

private slots:
    void okAndCancel();
};

void tst_DialogView::okAndCancel()
{
    plat::Bench bench;
    const QPointer<Question> dialog = bench.screen().add<Question>();
    bench.step();
    bench.tap(dialog->dialogView(), {100, 165});
    bench.step();
    QVERIFY(dialog); // the dialog may refuse what was typed
    QCOMPARE(dialog->confirmed, 1);
    bench.tap(dialog->dialogView(), {200, 165});
    bench.step();
    QVERIFY(!dialog);
}

static const TestCase s_case = testCase<tst_DialogView>();
#include "tst_DialogView.moc"
