#include "engine/data/DBMaster.h"
#include "engine/data/DataClasses.h"
#include "engine/data/DocQueryMgr.h"
#include "engine/data/FieldMaster.h"
#include "engine/data/SqlConditionExprNode.h"
#include "engine/data/TableMaster.h"
#include "engine/widget/InputScndAttrib.h"
#include "engine/widget/WidgetClasses.h"
#include "foundation/CArchiveX.h"
#include "samples/DataBinding.h"
#include "support/TestCase.h"

#include <QTest>

// The data binding of a form, as its file holds it.
class tst_DBMaster : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void reading_data();
    void reading();
};

void tst_DBMaster::initTestCase()
{
    registerWidgetClasses();
    registerDataClasses();
}

void tst_DBMaster::reading_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<int>("queryVersion");
    QTest::addColumn<int>("symbol");
    QTest::addColumn<QList<int>>("fieldIndexes");
    QTest::newRow("first version") << -1 << -1 << -1 << QList<int>();
    QTest::newRow("variables, fields of results") << 101 << 101 << 7 << QList<int>{65536, 65537};
    QTest::newRow("before the English names") << 106 << 102 << 7 << QList<int>{65536, 65537};
    QTest::newRow("today") << 107 << 102 << 7 << QList<int>{65536, 65537};
}

void tst_DBMaster::reading()
{
    QFETCH(int, version);
    QFETCH(int, queryVersion);
    QFETCH(int, symbol);
    QFETCH(QList<int>, fieldIndexes);

    sample::WidgetOf<sample::InputScndAttrib> code, name;
    code.attrib.id = name.attrib.id = 87;
    code.attrib.name = "CODE";
    name.attrib.name = "NAME";
    sample::DataBinding data;
    data.dbIndex = 2;
    data.tie(code, {"CUSTOMER", "CODE", sample::InputScndAttrib::Char, 3, sample::InputScndAttrib::LoadField});
    data.tie(name, {"CUSTOMER", "NAME"});
    data.add("COUNT", "SELECT COUNT(*) FROM CUSTOMER");

    sample::Archive writer({{"__Encoding", 1}, {"__DM", version}, {"__DQM", queryVersion}});
    data.write(writer, {{"total", 7}});
    CArchiveX archive(writer.int32(4711).file());
    archive.serializeVersionMap();
    DBMaster master;
    master.serialize(archive);
    QCOMPARE(archive.toInt(), 4711);
    QVERIFY(archive.atEnd());

    const TableMaster *table = master.getTable(1);
    QVERIFY(table);
    QCOMPARE(table->getDBIndex(), 2);
    QCOMPARE(table->getSize(), 2);
    const auto *record = dynamic_cast<const InputScndAttrib *>(table->getField(1)->getAttrib());
    QVERIFY(record);
    QCOMPARE(record->getFieldName(), "NAME");
    QCOMPARE(master.scriptVarMap().lookup("total"), symbol);

    const DocQueryMgr *load = master.getSqlManager(SqlKind::Load, 1);
    QVERIFY(load);
    QVERIFY(load->isAutoSQL() && !load->isUserEdit());
    QCOMPARE(load->SQLIndex(), 1);
    QCOMPARE(load->getFieldIndexList(), fieldIndexes);
    QCOMPARE(load->getPrevNextKeyInfo().at(0)->toQuery(), "CODE = '#CODE'");
    QCOMPARE(static_cast<const SQLNode *>(load)->toQuery(),
             "SELECT CODE, NAME\r\nFROM CUSTOMER\r\nWHERE CODE = '#CODE'");

    const DocQueryMgr *count = master.getSqlManager(SqlKind::List, 0);
    QVERIFY(count);
    QCOMPARE(count->getText(), "COUNT");
    QCOMPARE(count->getUserDefineSQL(), "SELECT COUNT(*) FROM CUSTOMER");
    QVERIFY(!master.getSqlManager(SqlKind::List, 1));
}

static const TestCase s_case = testCase<tst_DBMaster>();

#include "tst_DBMaster.moc"
