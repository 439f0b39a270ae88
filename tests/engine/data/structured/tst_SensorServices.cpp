#include "engine/data/structured/PedometerService.h"
#include "foundation/values/CVarArrayX.h"
#include "support/TestCase.h"
#include "support/TestForm.h"

#include <QFile>
#include <QTest>

// Steps and turns of the device as events of a form whose script asked for them.
class tst_SensorServices : public QObject
{
    Q_OBJECT

private slots:
    void turns();
    void steps();
    void withoutSensors();
};

namespace {

// A form whose script turns the sensors on and off, on a device that moves as the track says.
struct SensorForm : TestForm
{
    explicit SensorForm(const QByteArray &track) : TestForm(written())
    {
        QFile file(plat::Device::folder() + "/motion.csv");
        if (!track.isEmpty() && (!file.open(QFile::WriteOnly) || file.write(track) < 0))
            qFatal("Cannot write the track");
    }
    void call(const QString &function)
    {
        VariantX unused;
        document->callFunction(function, CVarArrayX::arguments({}), unused);
    }

private:
    static sample::Form written()
    {
        sample::Form form("Sensors");
        form.script.text = R"(
            var turns = "";
            on 45(x, y, z) { turns = turns & format("{0}:{1}:{2} ", x, y, z); }
            function startTurns() { InitSensorManager(1, 5000, 30, 20, 9); }
            function startSteps() { InitSensorManager(1, 0); }
            function stop() { InitSensorManager(0); })";
        return form;
    }
};

} // namespace

void tst_SensorServices::turns()
{
    SensorForm form("seconds,roll,pitch,yaw\n0,30.5,-21.5,10.5\n2,40.5,-21.5,10.5\n");
    form.call("startTurns");
    form.bench.step(2.2);
    QCOMPARE(form.value("turns"), ""); // the roll is at its limit, not above
    form.bench.step(1);
    QCOMPARE(form.value("turns"), "40:-21:10 40:-21:10 ");
    form.call("stop");
    form.bench.step(2);
    QCOMPARE(form.value("turns"), "40:-21:10 40:-21:10 ");
    form.call("startTurns"); // the sample from before the stop counts
    form.bench.step(0.6);
    QCOMPARE(form.value("turns").count("40:"), 3);
    form.call("stop");
}

void tst_SensorServices::steps()
{
    SensorForm form("seconds,steps,metres\n0,100\n2,105\n3.5,107\n6,110\n7.5,116\n10,117,81.5\n");
    form.call("startSteps");
    form.bench.step(2.05);
    QCOMPARE(form.raisedCount(88), 0);
    form.bench.step(0.1);
    QCOMPARE(form.raisedCount(88), 5);
    form.bench.step(2.05);
    QCOMPARE(form.raisedCount(88), 7);

    form.call("startSteps"); // without a stop: the new count must pass the old one
    form.bench.step(2);
    QCOMPARE(form.raisedCount(88), 7);
    form.bench.step(2);
    QCOMPARE(form.raisedCount(88), 9);

    form.call("stop");
    form.call("startSteps");
    form.bench.step(2);
    QCOMPARE(form.raisedCount(88), 10);
    form.call("stop");

    QStringList today;
    const auto answer = [&](const QString &number) { today << number; };
    PedometerService::getStepCount(answer);
    PedometerService::getDistance(answer);
    form.bench.step();
    QCOMPARE(today, (QStringList{"117", "81.500000"}));
}

void tst_SensorServices::withoutSensors()
{
    SensorForm form("");
    form.call("startTurns");
    form.call("startSteps");
    form.bench.step(3);
    QCOMPARE(form.value("turns"), "");
    QCOMPARE(form.raisedCount(88), 0);
    form.call("stop");
}

static const TestCase s_case = testCase<tst_SensorServices>();
#include "tst_SensorServices.moc"
