#include "platform/core/Calls.h"
#include "platform/core/Clock.h"
#include "platform/core/Device.h"
#include "support/TestCase.h"

#include <QFile>
#include <QTemporaryDir>
#include <QTest>

using plat::Clock;
using plat::Device;

// The facts that device.ini tells, and the calendar that moves with the clock.
class tst_Device : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void factsComeFromTheFile();
    void onlyChangesAreTold();
    void calendarMovesWithTheClock();

private:
    QTemporaryDir m_folder;
};

void tst_Device::initTestCase()
{
    Clock::stop();
    QFile file(m_folder.filePath("device.ini"));
    QVERIFY(file.open(QFile::WriteOnly));
    file.write("screen=320, 568\nscale=many\ninsets=0,20,0,0\nname=Kim, Minsu\ntoday=2020-02-28T23:59:00\n"
               "zone=Asia/Tokyo\ntablet=true\nnetwork=1\n");
    file.close();
    qputenv("PLAT_DEVICE", m_folder.path().toUtf8());
}

void tst_Device::factsComeFromTheFile()
{
    const Device &device = Device::current();
    QCOMPARE(device.screen, QSizeF(320, 568));
    QCOMPARE(device.scale, 2); // not a number in the file
    QCOMPARE(device.insets, QMarginsF(0, 20, 0, 0));
    QCOMPARE(device.name, "Kim, Minsu");
    QCOMPARE(device.zone, "Asia/Tokyo");
    QVERIFY(device.tablet);
    QCOMPARE(device.keyboard, 0);
}

void tst_Device::onlyChangesAreTold()
{
    QStringList told;
    plat::Calls calls;
    for (const char *event : {"deviceTurned", "networkChanged"})
        calls.hear(event, [&told, event](const QVariantMap &) { told << event; });
    Device::current().landscape = true;
    Device::changed();
    QCOMPARE(told, QStringList{"deviceTurned"}); // the network of the file was there from the start
}

void tst_Device::calendarMovesWithTheClock()
{
    const QDateTime before = Device::now();
    Clock::step(86400);
    QCOMPARE(before.secsTo(Device::now()), 86400);
    QCOMPARE(Device::now().date(), QDate(2020, 2, 29));
    QCOMPARE(QDateTime(QDate(2020, 2, 29), QTime(9, 0)).toUTC().time(), QTime(0, 0)); // local times are the device's
}

static const TestCase s_case = testCase<tst_Device>();

#include "tst_Device.moc"
