#include "foundation/device/DeviceInformation.h"
#include "foundation/device/SystemLib.h"
#include "platform/core/Device.h"
#include "platform/io/Keychain.h"
#include "support/Bench.h"
#include "support/TestCase.h"

#include <QTest>

// What the device answers about itself, by its model.
class tst_SystemLib : public QObject
{
    Q_OBJECT

private slots:
    void models_data();
    void models();
    void identifiers();
    void window();
};

void tst_SystemLib::models_data()
{
    QTest::addColumn<QString>("identifier");
    QTest::addColumn<bool>("tablet");
    QTest::addColumn<QString>("type");
    QTest::addColumn<QString>("readable");
    QTest::addColumn<double>("statusBar");
    QTest::addColumn<double>("notch");
    QTest::addColumn<double>("home");
    QTest::newRow("twelve") << "iPhone13,2" << false << "iPhone12"
                            << "iPhone12" << 47.0 << 47.0 << 37.0;
    QTest::newRow("older notch") << "iPhone11,8" << false << "iPhoneXR"
                                 << "iPhone XR" << 44.0 << 44.0 << 34.0;
    QTest::newRow("no notch") << "iPhone10,4" << false << "iPhone8"
                              << "iPhone 8" << 20.0 << 0.0 << 0.0;
    QTest::newRow("unknown") << "iPhone15,2" << false << "iP_unknown"
                             << "iPhone15,2" << 20.0 << 0.0 << 0.0;
    QTest::newRow("computer") << "x86_64" << false << "simulator"
                              << "Simulator" << 47.0 << 47.0 << 37.0;
    QTest::newRow("computer as tablet") << "x86_64" << true << "simulator"
                                        << "Simulator" << 20.0 << 0.0 << 0.0;
}

void tst_SystemLib::models()
{
    QFETCH(QString, identifier);
    QFETCH(bool, tablet);
    plat::Device device;
    device.model = identifier;
    device.tablet = tablet;
    const plat::Bench bench(device);
    QTEST(SystemLib::deviceType(), "type");
    QTEST(DeviceInformation().getModel(), "readable");
    QTEST(SystemLib::statusBarHeight(), "statusBar");
    QTEST(SystemLib::getNotchTopHeight(), "notch");
    QTEST(SystemLib::getHomeIndicatorBottomHeight(), "home");
}

void tst_SystemLib::identifiers()
{
    const plat::Bench bench;
    const QString uuid = SystemLib::getUUID();
    QCOMPARE(uuid.size(), 36);
    QCOMPARE(SystemLib::getUUID(), uuid);
    QVERIFY(plat::Keychain::remove("UUID"));
    QVERIFY(SystemLib::getUUID() != uuid);

    const QString hash = SystemLib::getUUIDToHash();
    QCOMPARE(hash.size(), 10);
    QCOMPARE(SystemLib::getUUIDToHash(), hash);
    QVERIFY(!hash.contains('-'));
    QCOMPARE(SystemLib::getUUIDSubString(), SystemLib::getUUIDString().left(15));
}

void tst_SystemLib::window()
{
    plat::Device device;
    device.screen = {320, 568};
    const plat::Bench bench(device);
    QCOMPARE(SystemLib::getDeviceWindowRect(), QRectF(0, 0, 320, 548));

    plat::Device::current().insets = {0, 20, 0, 0}; // as on a desktop
    QCOMPARE(SystemLib::statusBarHeight(), 20);
    QCOMPARE(SystemLib::getNotchTopHeight(), 0);
    QCOMPARE(SystemLib::getHomeIndicatorBottomHeight(), 0);
}

static const TestCase s_case = testCase<tst_SystemLib>();
#include "tst_SystemLib.moc"
