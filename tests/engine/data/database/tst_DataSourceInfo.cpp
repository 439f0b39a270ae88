#include "support/TestCase.h"

#include "engine/data/database/CTransXMgr.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/ModuleKeyManager.h"

#include <QTest>

// What a data source is called on its server, and the steps of a transaction.
class tst_DataSourceInfo : public QObject
{
    Q_OBJECT

private slots:
    void cleanup() { ModuleKeyManager::sharedInstance().clearModulKey(); }
    void ownerPrefix_data();
    void ownerPrefix();
    void alias();
    void transaction();
};

void tst_DataSourceInfo::ownerPrefix_data()
{
    QTest::addColumn<int>("kind");
    QTest::addColumn<QString>("owner");
    QTest::newRow("MS SQL") << 0 << "db.dbo.";
    QTest::newRow("MySQL") << 5 << "db.";
    QTest::newRow("by schema") << 4 << "dbo.";
    QTest::newRow("on the device") << 7 << "";
}

void tst_DataSourceInfo::ownerPrefix()
{
    QFETCH(int, kind);
    QFETCH(QString, owner);
    QCOMPARE(DataSourceInfo("", "", "db", "K", "dbo", kind, 0).owner(), owner);
}

void tst_DataSourceInfo::alias()
{
    ModuleKeyManager &keys = ModuleKeyManager::sharedInstance();
    const DataSourceInfo source("", "", "db", "K1", "dbo", 5, 0);
    keys.changeModuleKey("K1", "K2");
    keys.changeModuleKey("K1", "K3");
    keys.changeModuleKey("db", "other");
    QCOMPARE(source.getModuleKey(), "K3");
    QCOMPARE(source.getModuleKeyRaw(), "K1");
    QCOMPARE(source.owner(), "other.");
    QCOMPARE(keys.getActiveOwner("db."), "other.");
    QCOMPARE(keys.getActiveOwner("db.dbo."), "other.dbo.");
    QCOMPARE(keys.getActiveOwner("db"), "db");
    keys.changeModuleKey("K1", "");
    QCOMPARE(source.getModuleKey(), "K1");
    QCOMPARE(source.owner(), "db.");
}

void tst_DataSourceInfo::transaction()
{
    CTransXMgr manager;
    QCOMPARE(manager.getTransactionStatusString(), "TRANSACTION");
    manager.beginTrans();
    QVERIFY(!manager.commitTrans() && !manager.rollBackTrans()); // nothing was written
    QCOMPARE(manager.getTransactionStatusString(), "BEGIN");
    manager.getTransctionX().start();
    QCOMPARE(manager.getTransactionStatusString(), "DB");
    QVERIFY(manager.commitTrans());
    QCOMPARE(manager.getTransactionStatusString(), "COMMIT");
    QVERIFY(!manager.rollBackTrans());
    manager.endTrans();
    QCOMPARE(manager.getTransactionStatusString(), "");
}

static const TestCase s_case = testCase<tst_DataSourceInfo>();

#include "tst_DataSourceInfo.moc"
