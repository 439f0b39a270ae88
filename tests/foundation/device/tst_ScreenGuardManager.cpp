#include "foundation/device/ScreenGuardManager.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QTest>

// Forms that forbid captures hear of screen recordings.
class tst_ScreenGuardManager : public QObject
{
    Q_OBJECT

private slots:
    void tellsEachChangeOnce();
    void formClosedByAnotherHearsNothing();
};

namespace {

struct Form : ScreenGuardDelegate
{
    Form() { ScreenGuardManager::sharedInstance()->addDelegate(this); }
    ~Form() override { ScreenGuardManager::sharedInstance()->removeDelegate(this); }
    void screenGuardDetectRecordStarted() override
    {
        heard << "started";
        inner.reset();
    }
    void screenGuardDetectRecordEnded() override { heard << "ended"; }

    QStringList heard;
    std::unique_ptr<Form> inner; // closed when a recording starts
};

void record(plat::Bench &bench, bool isCaptured)
{
    plat::Device::current().isCaptured = isCaptured;
    plat::Device::changed();
    bench.step();
}

} // namespace

void tst_ScreenGuardManager::tellsEachChangeOnce()
{
    plat::Bench bench;
    Form below, above;
    record(bench, true);
    record(bench, true);
    record(bench, false);
    QCOMPARE(below.heard, (QStringList{"started", "ended"}));
    QCOMPARE(above.heard, below.heard);
}

void tst_ScreenGuardManager::formClosedByAnotherHearsNothing()
{
    plat::Bench bench;
    Form outer;
    outer.inner = std::make_unique<Form>();
    record(bench, true);
    QCOMPARE(outer.heard, QStringList{"started"});
}

static const TestCase s_case = testCase<tst_ScreenGuardManager>();

#include "tst_ScreenGuardManager.moc"
