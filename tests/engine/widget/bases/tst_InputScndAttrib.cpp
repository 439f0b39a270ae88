#include "ReadRecord.h"

#include "engine/widget/bases/InputScndAttrib.h"
#include "support/TestCase.h"

#include <QTest>

class tst_InputScndAttrib : public QObject
{
    Q_OBJECT

private slots:
    void joinedFields();
    void types_data();
    void types();
    void saveFlag();
    void bindings();
};

void tst_InputScndAttrib::joinedFields()
{
    sample::InputScndAttrib written;
    written.joins = {{1, "SHOP", "ITEM", "NAME"}, {2, "SHOP", "PRICE", "AMOUNT"}};
    InputScndAttrib old, record;
    QVERIFY(readRecord(old, written, {{"__CAttrib", 125}}));
    QVERIFY(old.joinDataManager().joinData().empty());
    QVERIFY(readRecord(record, written, {{"__CAttrib", 126}}));
    QCOMPARE(record.joinDataManager().joinData().size(), 2U);
    QCOMPARE(record.joinDataManager().joinData()[1].tableName, "PRICE");

    sample::Archive damaged;
    damaged.int32(1000).int32(1).text("SHOP").text("ITEM").text("NAME");
    CArchiveX archive(damaged.file());
    archive.serializeVersionMap();
    JoinDataManager joined;
    joined.serialize(archive);
    QCOMPARE(joined.joinData().size(), 1U);
}

void tst_InputScndAttrib::types_data()
{
    QTest::addColumn<int>("stored");
    QTest::addColumn<QString>("name");
    QTest::addColumn<bool>("isText");
    QTest::newRow("a negative type is a text") << -3 << "char" << true;
    QTest::newRow("number") << 1 << "int" << false;
    QTest::newRow("times are written as texts") << 5 << "datetime" << true;
    QTest::newRow("image") << 6 << "image" << false;
    QTest::newRow("unknown") << 7 << "" << false;
}

void tst_InputScndAttrib::types()
{
    QFETCH(int, stored);
    sample::InputScndAttrib written;
    written.type = stored;
    InputScndAttrib record;
    QVERIFY(readRecord(record, written, {}));
    QTEST(record.getFieldType(), "name");
    QTEST(record.isCharType(), "isText");
}

void tst_InputScndAttrib::saveFlag()
{
    sample::InputScndAttrib written;
    written.dataFlags = sample::InputScndAttrib::NotSaved | sample::InputScndAttrib::FormatData;
    InputScndAttrib record, copy;
    QVERIFY(readRecord(record, written, {}));
    QVERIFY(!record.isSaveField());
    QVERIFY(record.isFormatData() && !record.isLoadField() && !record.isSureInput());
    copy.assignCopy(&record, CopyOption::Whole);
    QVERIFY(!copy.isSaveField());
}

void tst_InputScndAttrib::bindings()
{
    sample::InputScndAttrib written;
    written.table = "ITEM";
    written.field = "NAME";
    InputScndAttrib record;
    QVERIFY(readRecord(record, written, {}));
    QCOMPARE(record.getTableName(false), "ITEM");
    record.setTableName("ORDERS", false);
    QCOMPARE(record.getTableName(false), "ORDERS");
    QCOMPARE(record.getTableName(true), "ITEM");

    InputScndAttrib row, other;
    row.assignCopy(&record, CopyOption::ForRow); // a list row keeps what its list bound
    QCOMPARE(row.getTableName(false), "ORDERS");
    QCOMPARE(row.getTableName(true), "");
    other.assignCopy(&record, CopyOption::Whole);
    QCOMPARE(other.getTableName(false), "");
    QCOMPARE(other.getTableName(true), "ITEM");
}

static const TestCase s_case = testCase<tst_InputScndAttrib>();
#include "tst_InputScndAttrib.moc"
