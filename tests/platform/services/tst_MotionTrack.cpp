/*
 * Checks that step counts, activities and angles are read from a motion.csv in the device folder.
 * A test makes its bench, writes a track with write(), asks the service and then moves the clock
 * with bench.step(), so that the rows fall due. The services are shared through plat::service, so
 * a test that has begun a watch stops it again.
 */
#include "platform/services/Gyroscope.h"
#include "platform/services/Pedometer.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QFile>
#include <QTest>
#include <QtMath>

using plat::Device;
using plat::Gyroscope;
using plat::Pedometer;

// Steps, activities and turns from a recorded track.
class tst_MotionTrack : public QObject
{
    Q_OBJECT

private slots:
    void withoutTrack();
    void steps();
    void activities();
    void turns();

private:
    static void write(const QByteArray &track)
    {
        QFile file(Device::folder() + "/motion.csv");
        QVERIFY(file.open(QFile::WriteOnly));
        file.write(track);
    }
};

void tst_MotionTrack::withoutTrack()
{
    plat::Bench bench;
    QVERIFY(!plat::service<Pedometer>().hasSteps());
    int answers = 0;
    plat::service<Pedometer>().between(Device::now(), Device::now(), [&](const Pedometer::Count *count) {
        QVERIFY(!count);
        ++answers;
    });
    bench.step();
    QCOMPARE(answers, 1);
    QVERIFY(!plat::service<Gyroscope>().start(0.5));
    QVERIFY(!plat::service<Gyroscope>().angles());
}

void tst_MotionTrack::steps()
{
    plat::Bench bench;
    write("seconds, steps, metres\n0,100,70\n10,105,73.5\n11,105,74\n20,108,75\n");
    const QDateTime begin = Device::now();
    bench.step(5);
    QList<int> heard;
    // Begun at 5 s, where the row at 0 still holds, so counting starts from 100. By 15 s the row
    // at 10 gives 105 - 100 = 5; the row at 11 has no new step and is not reported.
    plat::service<Pedometer>().live(Device::now(), [&](const Pedometer::Count *count) { heard << count->steps; });
    bench.step(10);
    QCOMPARE(heard, QList<int>{5});
    plat::service<Pedometer>().between(begin, begin.addSecs(86400), [&](const Pedometer::Count *count) {
        heard << count->steps;
        // 75 - 70, so the row at 20 is counted although the question was asked at 15 s.
        QCOMPARE(count->metres, 5.0);
    });
    bench.step(10);
    QCOMPARE(heard, QList<int>({5, 8, 8}));
    plat::service<Pedometer>().stop();
}

void tst_MotionTrack::activities()
{
    plat::Bench bench;
    write("activity,seconds\nstationary,0\nwalking,2\nwalking,3\nrunning,4\nstationary,9");
    QStringList heard;
    plat::service<Pedometer>().activity([&](const QString &kind) { heard << kind; });
    bench.step(5);
    plat::service<Pedometer>().stop();
    bench.step(5);
    // The second walking row is no change, and the row at 9 s falls after stop().
    QCOMPARE(heard, QStringList({"stationary", "walking", "running"}));
}

void tst_MotionTrack::turns()
{
    plat::Bench bench;
    write("seconds,roll,pitch,yaw\n0,90,0,-180\n2,45,10,20\n");
    auto &gyroscope = plat::service<Gyroscope>();
    QVERIFY(gyroscope.start(0.5));
    QVERIFY(!gyroscope.angles());
    bench.step(1);
    // The row at 0 holds until the next one is due; a value between the two would be 67.5 degrees
    // here. Degrees in the track come out as radians.
    QCOMPARE(gyroscope.angles()[0], M_PI / 2);
    QCOMPARE(gyroscope.angles()[2], -M_PI);
    bench.step(1);
    QCOMPARE(gyroscope.angles()[0], M_PI / 4);
    gyroscope.stop();
    QVERIFY(!gyroscope.angles());
}

static const TestCase s_case = testCase<tst_MotionTrack>();

#include "tst_MotionTrack.moc"
