#include "engine/data/DBMaster.h"
#include "engine/data/DataSourceInfo.h"
#include "engine/widget/Action.h"
#include "foundation/CVarArrayX.h"
#include "foundation/SqliteLib.h"
#include "platform/Alert.h"
#include "samples/Files.h"
#include "samples/customers/Customers.h"
#include "support/AppServer.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/input/Input.h"
#include "widgets/input/InputClasses.h"
#include "widgets/shape/ShapeClasses.h"

#include <QTest>

namespace {

enum Place { File, Json, Xml };

// The database of the sample shop, on this device or behind an app server.
class Shop
{
public:
    explicit Shop(Place place, int dbKind = DataSourceInfo::MsSql) : m_place(place), server(dbKind)
    {
        for (const QByteArray &sql : sample::readFile("customers/shop.sql").split('\n'))
            if (!sql.trimmed().isEmpty())
                run(QString::fromUtf8(sql));
    }
    void open(TestForm &form)
    {
        if (m_place != File) {
            server.serve(*form.appSetting, m_place == Json ? AppServer::Json : AppServer::Xml);
        } else {
            const auto source =
                std::make_shared<DataSourceInfo>("D", "", "shop.db", "SHOP", "", DataSourceInfo::Sqlite, 0);
            source->setDbFullPath(path());
            form.appSetting->setDataSourceInfo(0, source);
        }
        form.document->initDbIndexToKeyArray();
        form.open();
    }
    void run(const QString &sql)
    {
        SqliteLib file;
        if (m_place != File)
            server.run(sql);
        else if (!file.open(path()) || !file.execute(sql))
            qFatal("%s", qPrintable(sql));
    }
    QString value(const QString &sql)
    {
        SqliteLib file;
        return m_place != File ? server.value(sql) : file.open(path()) ? file.openScalar(sql) : QString();
    }

private:
    QString path() const { return m_folder.filePath("shop.db"); }

    Place m_place;
    QTemporaryDir m_folder;

public:
    AppServer server;
};

QString text(const TestForm &form, const QString &name)
{
    return form.document->getAtomByVaName(name)->getContentString(true);
}

void type(TestForm &form, const QString &name, const QString &value)
{
    auto *input = form.find<Input>(name);
    form.bench.step(1);
    form.bench.tap(input->VxTextView());
    plat::Screen::selectAll();
    form.bench.type(value.isEmpty() ? "\b" : value);
    input->resignAtom(nullptr);
    form.bench.step();
}

void tap(TestForm &form, const QString &button)
{
    form.bench.step(1);
    form.bench.tap(form.find<Action>(button)->getAtomView());
    form.bench.step(1);
}

void addPlaces()
{
    QTest::addColumn<int>("place");
    QTest::newRow("a file of this device") << int(File);
    QTest::newRow("a server that speaks JSON") << int(Json);
    QTest::newRow("a server that speaks XML") << int(Xml);
}

// Notes that number themselves. Each may have a second part, in a table of its own.
sample::Form noteForm(sample::InputScndAttrib::Type type = sample::InputScndAttrib::Char, bool hasParts = false)
{
    using Record = sample::InputScndAttrib;
    sample::Form form("Notes");
    form.dataSources = {"SHOP"};
    const unsigned key = Record::LoadField | Record::AutoLoad | Record::AutoIncrease;
    auto &number = form.add<sample::Input>("NO", {20, 20, 200, 60});
    number.attrib.prefix = type == Record::Char ? "\"N-\"" : "";
    form.data.tie(number, {"NOTE", "NO", type, 3, key});
    form.data.tie(form.add<sample::Input>("BODY", {20, 100, 200, 60}), {"NOTE", "BODY"});
    if (hasParts) {
        form.data.tie(form.add<sample::Input>("PART", {20, 180, 200, 60}), {"PART", "NO", type, 3, Record::LoadField});
        form.data.tie(form.add<sample::Input>("MORE", {20, 260, 200, 60}), {"PART", "MORE"});
    }
    auto &save = form.add<sample::Action>("SAVE", {20, 340, 200, 60});
    save.attrib.action = sample::ActionAttrib::Save;
    save.attrib.options = sample::ActionAttrib::AfterSave;
    return form;
}

QString alertText()
{
    return plat::shownAlert() ? plat::shownAlert()->text : QString();
}

} // namespace

// The record of a form, from the buttons to the database.
class tst_FormRecords : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void customers_data();
    void customers();
    void keyOfTwoFields();
    void newKeys_data();
    void newKeys();
    void deletedMeanwhile();
    void refused_data();
    void refused();
    void brokenTransaction_data();
    void brokenTransaction();
    void userQueries_data();
    void userQueries();
};

void tst_FormRecords::initTestCase()
{
    registerInputClasses();
    registerShapeClasses();
}

void tst_FormRecords::customers_data()
{
    QTest::addColumn<int>("place");
    QTest::addColumn<int>("dbKind");
    QTest::newRow("a file of this device") << int(File) << int(DataSourceInfo::Sqlite);
    QTest::newRow("a server that speaks JSON") << int(Json) << int(DataSourceInfo::MsSql);
    QTest::newRow("a server that speaks XML") << int(Xml) << int(DataSourceInfo::MsSql);
    QTest::newRow("MySQL, JSON") << int(Json) << int(DataSourceInfo::MySql);
    QTest::newRow("MySQL, XML") << int(Xml) << int(DataSourceInfo::MySql);
}

void tst_FormRecords::customers()
{
    QFETCH(int, place);
    QFETCH(int, dbKind);
    Shop shop(Place(place), dbKind);
    TestForm form(sample::customerForm());
    shop.open(form);

    // The last customer shows first. Then the form walks.
    QCOMPARE(text(form, "CODE"), "003");
    QCOMPARE(text(form, "NAME"), "Weber");
    tap(form, "PREVIOUS");
    QCOMPARE(text(form, "NAME"), "김민지");
    tap(form, "PREVIOUS");
    QCOMPARE(text(form, "NAME"), "O'Neil");
    tap(form, "PREVIOUS");
    QCOMPARE(alertText(), "This is the first one.");
    QCOMPARE(text(form, "NAME"), "O'Neil");
    plat::answer(0);
    tap(form, "NEXT");
    QCOMPARE(text(form, "CODE"), "002");

    // A change, with what no statement may take for a part of itself.
    const QString name = R"(\' OR 1=1 -- #CODE [SYSDATE] [<9>] ⓐ)";
    type(form, "NAME", name);
    type(form, "CITY", "");
    tap(form, "SAVE");
    QCOMPARE(alertText(), QString());
    QCOMPARE(shop.value("SELECT NAME FROM CUSTOMER WHERE CODE = '002'"), name);
    QCOMPARE(shop.value("SELECT COUNT(*) FROM CUSTOMER WHERE CITY IS NULL"), "1");
    QCOMPARE(shop.value("SELECT COUNT(*) FROM CUSTOMER"), "3");

    // A new one
    tap(form, "NEW");
    QCOMPARE(text(form, "CODE"), "");
    type(form, "CODE", "004");
    type(form, "NAME", "Ito");
    tap(form, "SAVE");
    QCOMPARE(shop.value("SELECT NAME FROM CUSTOMER WHERE CODE = '004'"), "Ito");
    type(form, "CITY", "Osaka");
    tap(form, "SAVE");
    QCOMPARE(shop.value("SELECT CITY FROM CUSTOMER WHERE CODE = '004'"), "Osaka");

    tap(form, "DELETE");
    if (plat::shownAlert())
        plat::answer(1);
    form.bench.step(1);
    QCOMPARE(shop.value("SELECT group_concat(CODE) FROM CUSTOMER"), "001,002,003");
    QCOMPARE(text(form, "NAME"), "");
}

// Walks by the second field, one record at a time.
void tst_FormRecords::keyOfTwoFields()
{
    using Record = sample::InputScndAttrib;
    sample::Form lines("Lines");
    lines.dataSources = {"SHOP"};
    lines.data.tie(lines.add<sample::Input>("NO", {20, 20, 200, 60}),
                   {"LINE", "NO", Record::Int, 3, Record::LoadField});
    lines.data.tie(lines.add<sample::Input>("ROW", {20, 100, 200, 60}),
                   {"LINE", "ROW", Record::Int, 3, Record::LoadField});
    lines.data.tie(lines.add<sample::Input>("ITEM", {20, 180, 200, 60}), {"LINE", "ITEM"});
    Shop shop(File);
    shop.run("CREATE TABLE LINE (NO INTEGER, ROW INTEGER, ITEM TEXT)");
    shop.run("INSERT INTO LINE VALUES (1, 1, 'a'), (1, 2, 'b'), (1, 3, 'c'), (2, 4, 'd')");
    TestForm form(std::move(lines));
    shop.open(form);
    type(form, "NO", "1");
    type(form, "ROW", "1");
    QCOMPARE(text(form, "ITEM"), "a");
    QCOMPARE(form.document->DBIO(true, 2, nullptr, nullptr), 1);
    QCOMPARE(text(form, "ITEM"), "b");
    QCOMPARE(form.document->DBIO(true, 2, nullptr, nullptr), 1);
    QCOMPARE(text(form, "ITEM"), "c");
    QCOMPARE(form.document->DBIO(true, 2, nullptr, nullptr), 0);
    QCOMPARE(text(form, "ITEM"), "c");
}

void tst_FormRecords::newKeys_data()
{
    addPlaces();
}

// Two forms have the same number for their new records.
void tst_FormRecords::newKeys()
{
    QFETCH(int, place);
    using Record = sample::InputScndAttrib;
    for (Record::Type type : {Record::Char, Record::Int}) {
        const bool isText = type == Record::Char;
        Shop shop((Place(place)));
        shop.run(isText ? "CREATE TABLE NOTE (NO TEXT PRIMARY KEY, BODY TEXT)"
                        : "CREATE TABLE NOTE (NO INTEGER PRIMARY KEY, BODY TEXT)");
        shop.run(isText ? "INSERT INTO NOTE VALUES ('N-008', 'old')" : "INSERT INTO NOTE VALUES (8, 'old')");
        shop.server.setKeyPrefix(isText ? "N-" : "");
        TestForm first(noteForm(type));
        shop.open(first);
        TestForm second(noteForm(type));
        shop.open(second);
        QCOMPARE(text(first, "NO"), isText ? "N-009" : "9");
        QCOMPARE(text(second, "NO"), isText ? "N-009" : "9");
        QCOMPARE(text(second, "BODY"), "");
        second.find<Input>("BODY")->setContentString("two", true);
        QCOMPARE(second.document->DBIO(false, 5, nullptr, nullptr), 1);
        first.find<Input>("BODY")->setContentString("one", true);
        QCOMPARE(first.document->DBIO(false, 5, nullptr, nullptr), 1);
        QCOMPARE(text(first, "NO"), isText ? "N-010" : "10");
        QCOMPARE(shop.value("SELECT group_concat(NO || BODY) FROM NOTE"),
                 isText ? "N-008old,N-009two,N-010one" : "8old,9two,10one");

        // Both go on with records of their own.
        first.find<Input>("BODY")->setContentString("1", true);
        QCOMPARE(first.document->DBIO(false, 7, nullptr, nullptr), 1);
        QCOMPARE(text(first, "NO"), isText ? "N-011" : "11");
        QCOMPARE(text(first, "BODY"), "1");
        QCOMPARE(shop.value("SELECT group_concat(BODY) FROM NOTE"), "old,two,1");
    }
}

void tst_FormRecords::deletedMeanwhile()
{
    Shop shop(File);
    TestForm form(sample::customerForm());
    shop.open(form);
    shop.run("DELETE FROM CUSTOMER WHERE CODE = '003'");
    type(form, "CITY", "Kiel");
    tap(form, "SAVE");
    QCOMPARE(shop.value("SELECT NAME || CITY FROM CUSTOMER WHERE CODE = '003'"), "WeberKiel");
}

void tst_FormRecords::refused_data()
{
    addPlaces();
}

// The database says no: the user reads why, and can mend what he has typed.
void tst_FormRecords::refused()
{
    QFETCH(int, place);
    Shop shop((Place(place)));
    shop.run("CREATE TABLE NOTE (NO TEXT PRIMARY KEY, BODY TEXT CHECK (BODY <> 'bad'))");
    shop.server.setKeyPrefix("N-");
    TestForm form(noteForm());
    shop.open(form);
    QCOMPARE(text(form, "NO"), "N-001");
    form.find<Input>("BODY")->setContentString("bad", true);
    QCOMPARE(form.document->DBIO(false, 4, nullptr, nullptr), -1);
    QVERIFY(!alertText().isEmpty());
    QCOMPARE(form.raisedCount(41), 0);
    QCOMPARE(text(form, "BODY"), "bad");
    QCOMPARE(shop.value("SELECT COUNT(*) FROM NOTE"), "0");

    form.find<Input>("BODY")->setContentString("good", true);
    QCOMPARE(form.document->DBIO(false, 4, nullptr, nullptr), 1);
    QCOMPARE(form.raisedCount(41), 1);
    QCOMPARE(shop.value("SELECT BODY FROM NOTE"), "good");
    QCOMPARE(text(form, "BODY"), "");
    QCOMPARE(text(form, "NO"), "N-002");
}

void tst_FormRecords::brokenTransaction_data()
{
    QTest::addColumn<int>("requests"); // that the server survives
    QTest::newRow("between two tables") << 1;
    QTest::newRow("before the end") << 2;
}

void tst_FormRecords::brokenTransaction()
{
    QFETCH(int, requests);
    Shop shop(Json);
    shop.run("CREATE TABLE NOTE (NO TEXT PRIMARY KEY, BODY TEXT)");
    shop.run("CREATE TABLE PART (NO TEXT PRIMARY KEY, MORE TEXT)");
    TestForm form(noteForm(sample::InputScndAttrib::Char, true));
    shop.open(form);
    form.find<Input>("BODY")->setContentString("one", true);
    form.find<Input>("PART")->setContentString("001", true);
    form.find<Input>("MORE")->setContentString("two", true);
    shop.server.dieNext(requests);
    QCOMPARE(form.document->DBIO(false, 4, nullptr, nullptr), -1);
    QVERIFY(!alertText().isEmpty());
    QCOMPARE(form.raisedCount(41), 0);
    QCOMPARE(text(form, "MORE"), "two");
    QCOMPARE(shop.value("SELECT (SELECT COUNT(*) FROM NOTE) + (SELECT COUNT(*) FROM PART)"), "0");
}

void tst_FormRecords::userQueries_data()
{
    addPlaces();
}

void tst_FormRecords::userQueries()
{
    QFETCH(int, place);
    Shop shop((Place(place)));
    sample::Form sampleForm("Queries");
    sampleForm.dataSources = {"SHOP"};
    auto &name = sampleForm.add<sample::Input>("NAME", {20, 20, 200, 60});
    sampleForm.data.tie(name, {"CUSTOMER", "NAME"});
    sampleForm.data.add("Add One", "INSERT INTO CUSTOMER (CODE, NAME) VALUES ('009', '#NAME')");
    const auto find = std::make_shared<sample::Query>("Find");
    const auto table = std::make_shared<sample::SqlTable>("CUSTOMER");
    table->fields = {std::make_shared<sample::SqlField>("NAME", "NAME"),
                     std::make_shared<sample::SqlField>("CITY", "city")};
    find->fieldIndexes = {name.fieldIndex, -1};
    find->statement.tables = {table};
    find->statement.where = {std::make_shared<sample::SqlCondition>("ⓐCODE", sample::SqlCondition::Equal, "'001'")};
    sampleForm.data.add(find);
    sampleForm.script.text = R"(
        var city; var rows; var result;
        on 96() {
            result = form.763("find", rows);
        }
    )";
    TestForm form(std::move(sampleForm));
    shop.open(form);
    form.document->onCallMsgHandler(96, {});
    QCOMPARE(form.value("result"), "1");
    QCOMPARE(text(form, "NAME"), "O'Neil");
    QCOMPARE(form.value("city"), "Busan");
}

static const TestCase s_case = testCase<tst_FormRecords>();

#include "tst_FormRecords.moc"
