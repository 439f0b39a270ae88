#include "engine/app/GlobalInfo.h"
#include "engine/data/DBMaster.h"
#include "engine/data/DataClasses.h"
#include "engine/data/FieldMaster.h"
#include "engine/data/TableMaster.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/query/DocQueryMgr.h"
#include "engine/data/query/SqlConditionExprNode.h"
#include "engine/widget/TestWidgets.h"
#include "engine/widget/WidgetClasses.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/io/SqliteLib.h"
#include "platform/screen/Alert.h"
#include "samples/widgets/Inputs.h"
#include "samples/writer/DataBinding.h"
#include "support/AppServer.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/input/InputClasses.h"

#include <QTest>

namespace {

const char *const g_lineTable = "CREATE TABLE LINE (NO INTEGER PRIMARY KEY, ITEM TEXT CHECK (ITEM <> 'bad'))";

// A list with two columns of a table.
class LineForm : public TestForm
{
public:
    LineForm() : TestForm(description())
    {
        for (CAtom *atom : *document->getOrderAtom())
            if (atom->getProperVar() != "LINES")
                atom->setAtomtoPatchOccur(find<Rows>("LINES"));
    }
    QList<int> fields() const // of the cells of a row
    {
        constexpr int ofForm = 1; // a field of table 0, which no column of the table is
        return {CAtom::Unbound, find<CAtom>("NO")->getFieldIndex(), find<CAtom>("ITEM")->getFieldIndex(), ofForm};
    }

private:
    static sample::Form description()
    {
        using Record = sample::InputScndAttrib;
        sample::Form form("Lines");
        form.dataSources = {"SHOP"};
        auto &number = form.add<sample::Input>("NO", {20, 20, 200, 60});
        form.data.tie(number, {"LINE", "NO", Record::Int, 3, Record::LoadField});
        auto &item = form.add<sample::Input>("ITEM", {220, 20, 200, 60});
        form.data.tie(item, {"LINE", "ITEM"});
        const auto list = std::make_shared<RowsDescription>("LINES");
        list->bind(number);
        list->bind(item);
        form.add(list);
        return form;
    }
};

} // namespace

// The data binding of a form, as its file holds it.
class tst_DBMaster : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void reading_data();
    void reading();
    void fieldValues_data();
    void fieldValues();
    void rows_data();
    void rows();
    void rowThatIsGone();
};

void tst_DBMaster::initTestCase()
{
    registerWidgetClasses();
    registerDataClasses();
    registerInputClasses();
}

void tst_DBMaster::reading_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<int>("queryVersion");
    QTest::addColumn<int>("symbol");
    QTest::addColumn<QList<int>>("fieldIndexes");
    QTest::newRow("first version") << -1 << -1 << -1 << QList<int>{65536, 65537};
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

void tst_DBMaster::fieldValues_data()
{
    using Record = sample::InputScndAttrib;
    QTest::addColumn<int>("type");
    QTest::addColumn<int>("length");
    QTest::addColumn<QString>("prefix");
    QTest::addColumn<QString>("text");
    QTest::addColumn<QString>("value");
    QTest::addColumn<QString>("filter");
    const auto row = [](const char *name, int type, int length, const char *prefix, const char *text, const char *value,
                        const char *filter) {
        QTest::newRow(name) << type << length << prefix << text << value << "T.F" + QString(filter);
    };
    row("a text", Record::Char, 20, "", "O'Neil\r\n", "O'Neil", "='O''Neil'");
    row("as long as the field", Record::Char, 4, "", "12345", "1234", "='1234'");
    row("a field without length", Record::Char, 0, "", "12345", "12345", "='12345'");
    row("a whole number", Record::Int, 20, "", "12.50", "12", "=12");
    row("a whole number of a double", Record::Int, 20, "", "1.2345678E7", "12345678", "=12345678");
    row("no number", Record::Int, 20, "", "1 OR 1=1", "1 OR 1=1", "='1 OR 1=1'");
    row("a prefix", Record::Char, 3, "\"KR-\"", "KR-001", "001", "='KR-001'");
    row("a prefix that the app knows", Record::Char, 3, "BRANCH", "S1001", "001", "='S1001'");
    row("a prefix that it does not know", Record::Char, 3, "AREA", "AREA001", "001", "='AREA001'");
}

void tst_DBMaster::fieldValues()
{
    QFETCH(int, type);
    QFETCH(int, length);
    QFETCH(QString, prefix);
    QFETCH(QString, text);
    QFETCH(QString, value);
    QFETCH(QString, filter);
    sample::Form form("Values");
    auto &input = form.add<sample::Input>("V", {20, 20, 200, 60});
    input.attrib.prefix = prefix;
    form.data.tie(input, {"T", "F", sample::InputScndAttrib::Type(type), length});
    const int field = input.fieldIndex;
    TestForm test(std::move(form));
    test.appSetting->globalInfo()->addGlobalInfo("BRANCH", "S1");
    DBMaster &master = *test.document->getDBMaster();
    QVERIFY(master.setFieldValue(text, field));
    QCOMPARE(master.getFieldValue(field, false), value);
    QCOMPARE(master.getFilterWithOperator(field, "="), filter);
    QVERIFY(!master.setFieldValue(text, field + 1));
    QCOMPARE(master.getFieldValue(field + (1 << 16), true), "");
    QCOMPARE(master.getInsertMode(-1), SqlKind::Update);
}

void tst_DBMaster::rows_data()
{
    QTest::addColumn<int>("mode");
    QTest::addColumn<bool>("hasDeleted");
    QTest::addColumn<QStringList>("statements"); // their first words
    QTest::addColumn<QString>("lines");
    QTest::newRow("a present record") << 1 << true << QStringList{"DELETE", "INSERT", "UPDATE"} << "2x,3same,4new";
    QTest::newRow("a new record") << 0 << true << QStringList{"INSERT"} << "1gone,2old,3same,4new";
    QTest::newRow("deleted rows alone") << 2 << true << QStringList{"DELETE"} << "2old,3same";
    QTest::newRow("the record goes") << 2 << false << QStringList{"DELETE"} << "1gone,2old,3same";
}

// The rows of a list go to the server in one request.
void tst_DBMaster::rows()
{
    QFETCH(int, mode);
    QFETCH(bool, hasDeleted);
    QFETCH(QStringList, statements);
    QFETCH(QString, lines);
    AppServer server;
    server.run(g_lineTable);
    server.run("INSERT INTO LINE VALUES (1, 'gone'), (2, 'old'), (3, 'same')");
    LineForm test;
    server.serve(*test.appSetting, AppServer::Json);

    DBMaster &master = *test.document->getDBMaster();
    const QList<QVariantList> deleted{{"D#1", "1", "gone"}};
    ScrollSave save;
    save.lastRow = 3;
    save.rows = {
        {"I#4", "4", "new", "sum"}, {"C#2", "2", "x", "sum"}, {"U#3", "3", "other"}, {"N#5"}, {"I#6", "6", "beyond"}};
    save.fieldIndexes = test.fields();
    save.deletedRows = hasDeleted ? &deleted : nullptr;
    QCOMPARE(master.saveOrDeleteRows(SqlKind(mode), 1, save), mode);
    QStringList words;
    for (const QString &sql : server.statements())
        words.append(sql.section(' ', 0, 0));
    QCOMPARE(words, statements);
    QCOMPARE(server.value("SELECT group_concat(NO || ITEM) FROM LINE"), lines);

    // All rows are saved, or none.
    save.rows = {{"I#7", "7", "good"}, {"I#8", "8", "bad"}};
    QCOMPARE(master.saveOrDeleteRows(SqlKind::Insert, 1, save), -1);
    QCOMPARE(server.value("SELECT COUNT(*) FROM LINE WHERE NO = 7"), "0");
}

// Another form has deleted the row from the file of this device.
void tst_DBMaster::rowThatIsGone()
{
    QTemporaryDir folder;
    SqliteLib file;
    QVERIFY(file.open(folder.filePath("shop.db")) && file.execute(g_lineTable));
    QVERIFY(file.execute("INSERT INTO LINE VALUES (1, 'old')"));
    LineForm test;
    const auto source = std::make_shared<DataSourceInfo>("D", "", "shop.db", "SHOP", "", DataSourceInfo::Sqlite, 0);
    source->setDbFullPath(folder.filePath("shop.db"));
    test.appSetting->setDataSourceInfo(0, source);
    DBMaster &master = *test.document->getDBMaster();
    const QList<QVariantList> deleted{{"D#3", "3", "gone too"}};
    ScrollSave save{.lastRow = 1, .rows = {{"C#1", "1", "a"}}, .fieldIndexes = test.fields(), .deletedRows = &deleted};
    QCOMPARE(master.saveOrDeleteRows(SqlKind::Update, 1, save), 1);
    save.rows = {{"C#2", "2", "b"}, {"C#1", "1", "c"}};
    QCOMPARE(master.saveOrDeleteRows(SqlKind::Update, 1, save), -1);
    QVERIFY(plat::shownAlert());
    QCOMPARE(file.openScalar("SELECT group_concat(ITEM) FROM LINE"), "c");
}

static const TestCase s_case = testCase<tst_DBMaster>();

#include "tst_DBMaster.moc"
