#include "engine/data/DBMaster.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "engine/data/query/DocQueryMgr.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/Information.h"
#include "engine/widget/MemberId.h"
#include "engine/widget/action/Action.h"
#include "engine/widget/action/ActionJobs.h"
#include "engine/widget/action/ActionType.h"
#include "engine/widget/action/CodeScanner.h"
#include "foundation/io/SqliteLib.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "samples/customers/Customers.h"
#include "samples/widgets/Inputs.h"
#include "samples/widgets/Scrolls.h"
#include "samples/writer/Files.h"
#include "samples/writer/Layout.h"
#include "support/AppServer.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/input/InputClasses.h"
#include "widgets/input/text/Input.h"
#include "widgets/scroll/ScrollClasses.h"
#include "widgets/shape/ShapeClasses.h"

#include <QTest>

#include <thread>

namespace {

enum Place { File, Json, Xml };

constexpr unsigned NumberedKey =
    sample::InputScndAttrib::LoadField | sample::InputScndAttrib::AutoLoad | sample::InputScndAttrib::AutoIncrease;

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
    QString path() const { return m_folder.filePath("shop.db"); }

private:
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

// Its query ADD writes the guest that it shows.
sample::Form guestForm()
{
    const auto add = std::make_shared<sample::Query>("ADD");
    add->statement.mode = sample::Statement::Insert;
    const auto table = std::make_shared<sample::SqlTable>("CUSTOMER");
    table->fields = {std::make_shared<sample::SqlField>("CODE", "CODE"),
                     std::make_shared<sample::SqlField>("NAME", "NAME")};
    add->statement.tables = {table};
    sample::Form form("Guest");
    form.dataSources = {"SHOP"};
    for (const QString &name : {QString("CODE"), QString("NAME")})
        form.data.tie(form.add<sample::Input>(name, {20, 20, 200, 60}), {"CUSTOMER", name});
    form.data.add(add);
    return form;
}

// Notes that number themselves. Each may have a second part, in a table of its own.
sample::Form noteForm(sample::InputScndAttrib::Type type = sample::InputScndAttrib::Char, bool hasParts = false,
                      const char *prefix = "\"N-\"")
{
    using Record = sample::InputScndAttrib;
    sample::Form form("Notes");
    form.dataSources = {"SHOP"};
    auto &number = form.add<sample::Input>("NO", {20, 20, 200, 60});
    number.attrib.prefix = type == Record::Char ? prefix : "";
    form.data.tie(number, {"NOTE", "NO", type, 3, NumberedKey});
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

// The last line of an order. Its total is saved with it, and it has a long text.
sample::Form lineForm()
{
    using Record = sample::InputScndAttrib;
    sample::Form form("Lines");
    form.dataSources = {"SHOP"};
    const auto add = [&form](const char *name, Record::Type type, unsigned flags = 0) -> sample::Input & {
        auto &input = form.add<sample::Input>(name, {20, 20, 200, 60});
        form.data.tie(input, {"LINE", name, type, 8, flags});
        return input;
    };
    add("NO", Record::Int, Record::LoadField | Record::AutoLoad);
    add("ITEM", Record::Char);
    add("PRICE", Record::Int);
    add("QTY", Record::Int);
    add("STORY", Record::Text);
    auto &total = add("TOTAL", Record::Int);
    total.attrib.formula = "PRICE * QTY";
    constexpr int variable = 50, sign = 100;
    for (const auto &[text, kind] : {std::pair("PRICE", variable), {"QTY", variable}, {"*", sign}})
        total.attrib.tokens.push_back(std::make_shared<sample::Token>(text, kind));
    form.script.text = R"( var mode; on 41() { mode = NO.342; } )";
    return form;
}

// With a table for its lines. Orders 1 and 2 are there if it gets some, such as "(1, 1, 'tea'), (2, 1, 'milk')".
sample::Form orderWithLines(Shop &shop, const QString &stored = {})
{
    using Record = sample::InputScndAttrib;
    sample::Form form("Orders");
    form.dataSources = {"SHOP"};
    auto &number = form.add<sample::Input>("NO", {20, 20, 200, 60});
    form.data.tie(number, {"HEAD", "NO", Record::Int, 3, Record::LoadField});
    auto &item = form.add<sample::Input>("ITEM", {20, 100, 200, 60});
    auto &lines = form.add<sample::ExtensionScroll>("LINES", {0, 100, 370, 60});
    lines.bind(item);
    form.data.tieRows(lines, {"LINE", "ROW", Record::Int, 3, Record::LoadField});
    form.data.relate(lines, number);
    form.data.tie(item, {"LINE", "ITEM"});
    shop.run("CREATE TABLE HEAD (NO INTEGER PRIMARY KEY)");
    shop.run("CREATE TABLE LINE (NO INTEGER, ROW INTEGER, ITEM TEXT)");
    if (!stored.isEmpty()) {
        shop.run("INSERT INTO HEAD VALUES (1), (2)");
        shop.run("INSERT INTO LINE VALUES " + stored);
    }
    return form;
}

// An order, and the customer whose code it names, with his phones.
sample::Form orderWithCustomer(Shop &shop, unsigned key = sample::InputScndAttrib::LoadField, int customerPage = 0)
{
    using Record = sample::InputScndAttrib;
    sample::Form form("Orders");
    form.dataSources = {"SHOP"};
    form.addPage();
    const auto add = [&form](const char *name, int top, int page, const sample::Column &column) -> sample::Input & {
        auto &input = form.add<sample::Input>(name, {20, top, 200, 60}, page);
        form.data.tie(input, column);
        return input;
    };
    add("NO", 20, 0, {"ORDERS", "NO", Record::Int, 3, key});
    add("CUSTOMER", 100, 0, {"ORDERS", "CUSTOMER"});
    auto &code = add("CODE", 180, customerPage, {"CUSTOMER", "CODE", Record::Char, 3, Record::LoadField});
    sample::setFormula(code.attrib, "CUSTOMER", "CUSTOMER");
    add("NAME", 260, customerPage, {"CUSTOMER", "NAME"});
    form.data.tie(form.add<sample::Date>("SINCE", {20, 330, 200, 60}, customerPage), {"CUSTOMER", "SINCE"});
    auto &phones = form.add<sample::ExtensionScroll>("PHONES", {0, 400, 370, 60}, customerPage);
    form.data.tieRows(phones, {"PHONE", "SERIAL", Record::Int, 4, Record::LoadField});
    form.data.relate(phones, code);
    phones.bind(add("PHONE", 400, customerPage, {"PHONE", "PHONE"}));
    shop.run("ALTER TABLE CUSTOMER ADD SINCE TEXT");
    shop.run("CREATE TABLE PHONE (CODE TEXT, SERIAL INTEGER, PHONE TEXT)");
    shop.run("INSERT INTO PHONE VALUES ('001', 1, '11'), ('002', 1, '22')");
    return form;
}

// An order, and the shops of its city, which is no key. Without a better one its customer stands there.
sample::Form orderWithShops(Shop &shop)
{
    using Record = sample::InputScndAttrib;
    sample::Form form("Orders");
    form.dataSources = {"SHOP"};
    form.data.tie(form.add<sample::Input>("NO", {20, 20, 200, 60}),
                  {"ORDERS", "NO", Record::Int, 3, Record::LoadField});
    form.data.tie(form.add<sample::Input>("CUSTOMER", {20, 100, 200, 60}), {"ORDERS", "CUSTOMER"});
    auto &city = form.add<sample::Input>("CITY", {20, 180, 200, 60});
    sample::setFormula(city.attrib, "CUSTOMER", "CUSTOMER");
    form.data.tie(city, {"ORDERS", "CITY"});
    auto &shops = form.add<sample::ExtensionScroll>("SHOPS", {0, 400, 370, 60});
    form.data.tieRows(shops, {"SHOP", "SERIAL", Record::Int, 4, Record::LoadField});
    form.data.relate(shops, city);
    auto &name = form.add<sample::Input>("SHOP", {20, 400, 200, 60});
    form.data.tie(name, {"SHOP", "NAME"});
    shops.bind(name);
    shop.run("CREATE TABLE SHOP (CITY TEXT, SERIAL INTEGER, NAME TEXT)");
    return form;
}

void addLines(Shop &shop)
{
    shop.run("CREATE TABLE LINE (NO INTEGER PRIMARY KEY, ITEM TEXT, PRICE INT, QTY INT, TOTAL INT, STORY TEXT)");
    shop.run("INSERT INTO LINE VALUES (1, 'milk', 1, 1, 1, 'first'), (2, 'tea', 2, 3, 6, 'old')");
}

QString linesOf(Shop &shop)
{
    return shop.value("SELECT group_concat(printf('%s %d*%d=%d %s', ITEM, PRICE, QTY, TOTAL, STORY), ', ') FROM LINE");
}

void addNotesWithParts(Shop &shop)
{
    shop.run("CREATE TABLE NOTE (NO TEXT PRIMARY KEY, BODY TEXT)");
    shop.run("CREATE TABLE PART (NO TEXT PRIMARY KEY, MORE TEXT CHECK (MORE <> 'bad'))");
    shop.server.setKeyPrefix("N-");
}

// As a script does it.
void set(TestForm &form, const QString &name, const QString &value)
{
    form.find<Input>(name)->setContentString(value, true);
    form.find<Input>(name)->onRunOperate();
}

int saveAndKeep(TestForm &form)
{
    return form.document->DBIO(false, 5, nullptr, nullptr);
}

QString alertText()
{
    return plat::shownAlert() ? plat::shownAlert()->text : QString();
}

// What a form says when it gets no answer. The server goes on after that.
QString alertOfDeadServer(Shop &shop)
{
    const QString text = alertText();
    plat::answer(0);
    shop.server.revive();
    return text;
}

struct SaveListener : CAtom
{
    int saveEnding(int) override
    {
        if (written)
            written();
        return 1;
    }
    void saveFinished(SaveOutcome outcome) override { outcomes.append(outcome); }
    int getDBIndex() const override { return dbIndex; }
    int dbIndex = 0;
    QList<SaveOutcome> outcomes;
    std::function<void()> written; // when its page has sent the record
};

} // namespace

// The record of a form, from the buttons to the database.
class tst_FormRecords : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase();
    void customers_data();
    void customers();
    void keyEnteredLast_data() { addPlaces(); }
    void keyEnteredLast();
    void choicesBeforeTheKey();
    void rowsBeforeTheKey();
    void emptiedByAScript_data() { addPlaces(); }
    void emptiedByAScript();
    void endOfSaveGoesOn_data();
    void endOfSaveGoesOn();
    void savedAfterDeletion_data() { addPlaces(); }
    void savedAfterDeletion();
    void deletedBeforeItsSave();
    void keyFromAScanner();
    void keyFromAFormula();
    void keyFromAnotherForm();
    void keyOfTwoFields();
    void numberInAGroup();
    void secondRecord_data();
    void secondRecord();
    void keyOfASecondRecord();
    void twoKeysFromAnotherForm();
    void blankSecondRecord_data() { addPlaces(); }
    void blankSecondRecord();
    void recordOfAField_data();
    void recordOfAField();
    void recordOfARecord();
    void rowsOfAField();
    void rowsOfAnotherRecord_data();
    void rowsOfAnotherRecord();
    void nextOrderOfACustomer_data();
    void nextOrderOfACustomer();
    void newCustomer();
    void changesBeforeTheOrder_data() { addPlaces(); }
    void changesBeforeTheOrder();
    void orderOfTheUser();
    void linesCopiedByAScript();
    void orderCopiedByAScript();
    void newKeys_data();
    void newKeys();
    void valueBeginsLikeItsPrefix();
    void numberBeginsLikeItsPrefix();
    void fieldWithPrefix_data();
    void fieldWithPrefix();
    void numberThatIsNoKey();
    void workedOutByTheLoad_data();
    void workedOutByTheLoad();
    void totalAboveItsSums();
    void formulaOfTheNewRecord_data();
    void formulaOfTheNewRecord();
    void untouchedColumns_data() { addPlaces(); }
    void untouchedColumns();
    void stepAfterRefusedSave();
    void deletedMeanwhile();
    void twoForms_data();
    void twoForms();
    void busyFile();
    void damagedFile();
    void noRowChanged();
    void longTextWithoutRecord();
    void longTextRefused_data() { addPlaces(); }
    void longTextRefused();
    void longTextNotReceived();
    void deletionRefused_data() { addPlaces(); }
    void deletionRefused();
    void dayAfterDeletion();
    void modeAfterSave_data() { addPlaces(); }
    void modeAfterSave();
    void secondTableRefused_data() { addPlaces(); }
    void secondTableRefused();
    void fileTakesNothing();
    void widgetsHearTheOutcome_data();
    void widgetsHearTheOutcome();
    void xmlTransactions();
    void savedBesideAScript();
    void handedOver_data();
    void handedOver();
    void refused_data();
    void refused();
    void brokenTransaction_data();
    void brokenTransaction();
    void unreachable_data();
    void unreachable();
    void moveNotReceived_data() { unreachable_data(); }
    void moveNotReceived();
    void customerNotReceived_data() { unreachable_data(); }
    void customerNotReceived();
    void rowsNotReceived_data() { unreachable_data(); }
    void rowsNotReceived();
    void nextRowsNotReceived_data() { unreachable_data(); }
    void nextRowsNotReceived();
    void numberNotReceived_data() { unreachable_data(); }
    void numberNotReceived();
    void userQueries_data();
    void userQueries();
    void searchesAtTheEndOfASearch_data();
    void searchesAtTheEndOfASearch();
    void sumOfFoundRows();
    void procedures_data();
    void procedures();
    void queryWithoutSave_data() { addPlaces(); }
    void queryWithoutSave();
    void cursorsOfFurtherDatabases();
    void queryRolledBack();
    void savedWithAnotherForm_data();
    void savedWithAnotherForm();
    void twoLists_data();
    void twoLists();
};

void tst_FormRecords::initTestCase()
{
    registerInputClasses();
    registerScrollClasses();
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
        plat::answer(0);
    form.bench.step(1);
    QCOMPARE(shop.value("SELECT group_concat(CODE) FROM CUSTOMER"), "001,002,003");
    QCOMPARE(text(form, "NAME"), "");
}

void tst_FormRecords::keyEnteredLast()
{
    QFETCH(int, place);
    Shop shop((Place(place)));
    sample::Form customers = sample::customerForm();
    customers.add<sample::Input>("BARE");
    TestForm form(std::move(customers));
    shop.open(form);
    form.find<CAtom>("BARE")->setAttrib(nullptr);
    tap(form, "NEW");
    type(form, "NAME", "Ito");
    type(form, "WANTED", "no column");
    for (const char *code : {"040", "", "004"}) { // nobody has them: the name belongs to the new customer
        type(form, "CODE", code);
        QCOMPARE(text(form, "CODE") + text(form, "NAME") + text(form, "WANTED"), code + QString("Itono column"));
    }
    tap(form, "SAVE");
    QCOMPARE(shop.value("SELECT NAME FROM CUSTOMER WHERE CODE = '004'"), "Ito");

    type(form, "CODE", "005"); // the record that shows is another one
    QCOMPARE(text(form, "NAME"), "");
    type(form, "NAME", "Kim");
    type(form, "CODE", "001");
    QCOMPARE(text(form, "NAME"), "O'Neil");
}

// Emptied, they are not empty: they show their default.
void tst_FormRecords::choicesBeforeTheKey()
{
    sample::Form customers = sample::customerForm();
    customers.data.tie(customers.add<sample::Check>("VIP"), {"CUSTOMER", "VIP"});
    customers.data.tie(customers.add<sample::Date>("SINCE"), {"CUSTOMER", "SINCE"});
    Shop shop(File);
    shop.run("ALTER TABLE CUSTOMER ADD VIP TEXT");
    shop.run("ALTER TABLE CUSTOMER ADD SINCE TEXT");
    TestForm form(std::move(customers));
    shop.open(form);
    tap(form, "NEW");
    type(form, "NAME", "Ito");
    form.find<CAtom>("VIP")->setContentString("Y", true);
    form.find<CAtom>("SINCE")->setContentString("20240101", true);
    type(form, "CODE", "004");
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(shop.value("SELECT VIP || SINCE FROM CUSTOMER WHERE CODE = '004'"), "Y20240101");
}

void tst_FormRecords::rowsBeforeTheKey()
{
    Shop shop(File);
    TestForm form(orderWithLines(shop));
    shop.open(form);
    form.find<CAtom>("LINES")->asRowScroll()->setContentString("tea", "ITEM", 0);
    type(form, "NO", "7");
    QVERIFY(saveAndKeep(form) != -1);
    QCOMPARE(shop.value("SELECT NO || ITEM FROM LINE"), "7tea");
}

// What is entered then is a new record, whether the script did it after a save or while another record showed.
void tst_FormRecords::emptiedByAScript()
{
    QFETCH(int, place);
    Shop shop((Place(place)));
    addNotesWithParts(shop);
    shop.run("INSERT INTO NOTE VALUES ('N-001', 'one')");
    sample::Form notes = noteForm();
    notes.script.text = "on 41() { form.273(); }";
    TestForm form(std::move(notes));
    shop.open(form);
    for (const char *body : {"two", "three"}) {
        type(form, "BODY", body);
        QCOMPARE(saveAndKeep(form), 1);
        QCOMPARE(text(form, "BODY"), "");
    }
    type(form, "NO", "001");
    QCOMPARE(text(form, "BODY"), "one");
    VariantX none;
    form.document->action(-1, 273, CVarArrayX::arguments({}), none);
    type(form, "BODY", "four");
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(shop.value("SELECT group_concat(NO || BODY) FROM NOTE"), "N-001one,N-002two,N-003three,N-004four");
}

void tst_FormRecords::endOfSaveGoesOn_data()
{
    QTest::addColumn<int>("place");
    QTest::addColumn<QString>("script");
    QTest::addColumn<QString>("stored"); // after a new note was saved, and "mine" was typed and saved
    // On a file the form itself finds the number, and the key that a script has given may be taken.
    const auto row = [](const char *name, const char *script, const char *stored, const char *onFile = nullptr) {
        for (const auto &[place, where] : {std::pair(File, "file"), {Json, "JSON"}, {Xml, "XML"}})
            QTest::addRow("%s, %s", name, where) << int(place) << script << (place == File && onFile ? onFile : stored);
    };
    row("with the next key", "NO.value = \"005\"; form.346();", "N-000:old N-001:first N-005:theirs N-006:mine",
        "N-000:old N-001:first N-005:theirs");
    row("with a key that is there", "NO.value = \"000\"; form.346();", "N-000:mine N-001:first N-005:theirs");
    row("no record comes next", "NO.346(0, 1155);", "N-000:old N-001:mine N-005:theirs");
    row("saves once more", "BODY.value = \"again\"; NO.346(1134);", "N-000:old N-001:again N-002:mine N-005:theirs",
        "N-000:old N-001:again N-005:theirs N-006:mine");
    row("adds a copy", "SAVE.289(1135, 1);", "N-000:old N-001:first N-002:mine N-005:theirs");
    row("adds a copy by the mode of its key", "NO.342 = 1134; NO.346(1134);",
        "N-000:old N-001:first N-002:first N-003:mine N-005:theirs",
        "N-000:old N-001:first N-002:first N-005:theirs N-006:mine");
    row("sets that mode for the next save", "NO.342 = 1134;", "N-000:old N-001:first N-002:mine N-005:theirs",
        "N-000:old N-001:first N-005:theirs N-006:mine");
    row("deletes it", "NO.346(1155);", "N-000:old N-001:mine N-005:theirs", "N-000:old N-005:theirs N-006:mine");
}

// The handler of the event after a save shows another record or saves by itself, while somebody else adds notes.
void tst_FormRecords::endOfSaveGoesOn()
{
    QFETCH(int, place);
    QFETCH(QString, script);
    Shop shop((Place(place)));
    addNotesWithParts(shop);
    shop.run("INSERT INTO NOTE VALUES ('N-000', 'old')");
    sample::Form notes = noteForm();
    notes.script.text = "var done = 0; on 41() { if (done == 0) { done = 1; " + script + " } }";
    TestForm form(std::move(notes));
    shop.open(form);
    type(form, "BODY", "first");
    QCOMPARE(saveAndKeep(form), 1);
    shop.run("INSERT INTO NOTE VALUES ('N-005', 'theirs')");
    type(form, "BODY", "mine");
    saveAndKeep(form);
    QTEST(shop.value("SELECT group_concat(NO || ':' || BODY, ' ') FROM (SELECT * FROM NOTE ORDER BY NO)"), "stored");
}

// The event that ends a deletion writes a note of its own. That is no further one to delete.
void tst_FormRecords::savedAfterDeletion()
{
    QFETCH(int, place);
    Shop shop((Place(place)));
    addNotesWithParts(shop);
    shop.run("INSERT INTO NOTE VALUES ('N-001', 'one'), ('N-002', 'two')");
    sample::Form notes = noteForm();
    notes.script.text = R"(
        var done = 0;
        on 41() { if (done == 0) { done = 1; NO.value = "002"; BODY.value = "gone"; NO.346(1134); } }
    )";
    TestForm form(std::move(notes));
    shop.open(form);
    type(form, "NO", "001");
    QVERIFY(form.document->DBIO(false, RecordOperation::Delete, nullptr, nullptr) != -1);
    QCOMPARE(shop.value("SELECT group_concat(NO || BODY) FROM (SELECT * FROM NOTE ORDER BY NO)"),
             place == File ? "N-002two" : "N-002two,N-003gone"); // there its number is taken
}

// Somebody else has saved a note under the number that the new one shows. That one is not to be deleted.
void tst_FormRecords::deletedBeforeItsSave()
{
    Shop shop(File);
    addNotesWithParts(shop);
    TestForm form(noteForm());
    shop.open(form);
    QCOMPARE(text(form, "NO"), "N-001");
    shop.run("INSERT INTO NOTE VALUES ('N-001', 'theirs')");
    type(form, "BODY", "mine");
    QVERIFY(form.document->DBIO(false, RecordOperation::Delete, nullptr, nullptr) != -1);
    QCOMPARE(shop.value("SELECT group_concat(NO || BODY) FROM NOTE"), "N-001theirs");
    QCOMPARE(text(form, "NO") + text(form, "BODY"), "N-002");
}

// Its record shows, or else a save would write the values of the one before into it.
void tst_FormRecords::keyFromAScanner()
{
    sample::Form customers = sample::customerForm();
    customers.add<sample::Action>("SCAN", {20, 700, 200, 60}).attrib.refName = "CODE";
    sample::setFormula(customers.add<sample::Input>("AGAIN").attrib, "CODE", "CODE");
    Shop shop(File);
    TestForm form(std::move(customers));
    shop.open(form);
    ActionJobs::readCode(*form.find<Action>("SCAN"));
    form.bench.step(1);
    auto *scanner = dynamic_cast<CodeScanner *>(form.screen.screen()->presented());
    QVERIFY(scanner);
    scanner->onCode("001");
    QCOMPARE(text(form, "NAME"), "O'Neil");
    QCOMPARE(text(form, "AGAIN"), "001");
}

void tst_FormRecords::keyFromAFormula()
{
    sample::Form customers = sample::customerForm();
    customers.add<sample::Input>("PICK", {20, 700, 200, 60});
    for (const auto &widget : customers.page().widgets) {
        if (widget->record()->name == "CODE")
            sample::setFormula(*widget->record(), "PICK", "PICK");
    }
    Shop shop(File);
    TestForm form(std::move(customers));
    shop.open(form);
    for (const auto &[code, name] : {std::pair("001", "O'Neil"), {"002", "김민지"}}) {
        type(form, "PICK", code);
        QCOMPARE(text(form, "PICK") + text(form, "CODE") + text(form, "NAME"), QString(code) + code + name);
    }
}

// Likewise, and values without a column stay.
void tst_FormRecords::keyFromAnotherForm()
{
    sample::Form customers = sample::customerForm();
    customers.add<sample::Input>("FOUND_BY");
    Shop shop(File);
    TestForm form(std::move(customers));
    shop.open(form);
    sample::Form searched("Search");
    searched.add<sample::Input>("CODE");
    searched.add<sample::Input>("FOUND_BY");
    TestForm search(std::move(searched));
    search.document->onLoad({}, form.document);
    search.find<Input>("CODE")->setContentString("001", true);
    search.find<Input>("FOUND_BY")->setContentString("its name", true);
    search.document->closeModel(search.find<Input>("CODE")->collectRefAtom("FOUND_BY,CODE"));
    QCOMPARE(text(form, "NAME"), "O'Neil");
    QCOMPARE(text(form, "FOUND_BY"), "its name");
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

// A new record stays new when the user chooses another group for it.
void tst_FormRecords::numberInAGroup()
{
    using Record = sample::InputScndAttrib;
    sample::Form lines("Lines");
    lines.dataSources = {"SHOP"};
    lines.data.tie(lines.add<sample::Input>("NO", {20, 20, 200, 60}),
                   {"LINE", "NO", Record::Int, 3, Record::LoadField});
    lines.data.tie(lines.add<sample::Input>("ROW", {20, 100, 200, 60}), {"LINE", "ROW", Record::Int, 3, NumberedKey});
    lines.data.tie(lines.add<sample::Input>("ITEM", {20, 180, 200, 60}), {"LINE", "ITEM"});
    Shop shop(File);
    shop.run("CREATE TABLE LINE (NO INTEGER, ROW INTEGER, ITEM TEXT)");
    shop.run("INSERT INTO LINE VALUES (1, 1, 'a'), (2, 1, 'b'), (2, 2, 'c')");
    TestForm form(std::move(lines));
    shop.open(form);
    type(form, "ITEM", "mine");
    for (const char *group : {"1", "2"}) {
        type(form, "NO", group);
        QCOMPARE(text(form, "ROW") + text(form, "ITEM"), *group == '1' ? "2mine" : "3mine");
    }

    type(form, "NO", "1");
    for (const char *key : {"ROW", "NO"}) // a list names both
        form.find<Input>(key)->setContentString("2", true);
    form.find<Input>("NO")->onLoadAllField();
    QCOMPARE(text(form, "ITEM"), "c");
}

void tst_FormRecords::secondRecord_data()
{
    QTest::addColumn<int>("page"); // where it stands
    QTest::addColumn<QString>("formula");
    QTest::newRow("with the number of the first one") << 0 << "NO";
    QTest::newRow("through a variable") << 0 << "SAME";
    QTest::newRow("on a page of its own") << 1 << "NO";
    QTest::newRow("with its own number") << 0 << "";
}

// A form shows the records of two tables. It moves on by the first one.
void tst_FormRecords::secondRecord()
{
    using Record = sample::InputScndAttrib;
    QFETCH(int, page);
    QFETCH(QString, formula);
    const bool isFollower = !formula.isEmpty();
    sample::Form notes = noteForm(Record::Int);
    notes.addPage();
    sample::setFormula(notes.add<sample::Input>("SAME", {20, 340, 200, 60}).attrib, "NO", "NO");
    auto &number = notes.add<sample::Input>("PART", {20, 180, 200, 60}, page);
    if (isFollower)
        sample::setFormula(number.attrib, formula, formula);
    notes.data.tie(number, {"PART", "NO", Record::Int, 3, Record::LoadField});
    notes.data.tie(notes.add<sample::Input>("MORE", {20, 260, 200, 60}, page), {"PART", "MORE"});
    Shop shop(Json);
    shop.run("CREATE TABLE NOTE (NO INTEGER PRIMARY KEY, BODY TEXT)");
    shop.run("CREATE TABLE PART (NO INTEGER PRIMARY KEY, MORE TEXT)");
    shop.run("INSERT INTO NOTE VALUES (1, 'a'), (2, 'b'), (3, 'c')");
    shop.run("INSERT INTO PART VALUES (1, 'more of a')");
    TestForm form(std::move(notes));
    shop.open(form);
    set(form, "NO", "1");
    set(form, "PART", "1");
    QCOMPARE(form.document->DBIO(true, 0, nullptr, nullptr), 1);
    QCOMPARE(text(form, "MORE"), "more of a");

    QCOMPARE(form.document->DBIO(true, 2, nullptr, nullptr), 1);
    QCOMPARE(form.find<Input>("BODY")->VxTextView()->text(), "b"); // as the user sees it
    QCOMPARE(text(form, "MORE"), isFollower ? "" : "more of a");
    set(form, "MORE", "new");
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(shop.value("SELECT group_concat(NO || MORE) FROM PART"), isFollower ? "1more of a,2new" : "1new");

    QCOMPARE(form.document->DBIO(true, 1, nullptr, nullptr), 1);
    QCOMPARE(text(form, "BODY") + ' ' + text(form, "MORE"), isFollower ? "a more of a" : "a new");
    QCOMPARE(form.document->DBIO(true, 1, nullptr, nullptr), 0);
    QVERIFY(form.document->DBIO(false, RecordOperation::SaveAndNumber, nullptr, nullptr) != -1);
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(shop.value("SELECT group_concat(NO || MORE) FROM PART"),
             isFollower ? "1more of a,2new,4more of a" : "1new");
    QVERIFY(form.document->DBIO(false, RecordOperation::Delete, nullptr, nullptr) != -1);
    QCOMPARE(shop.value("SELECT group_concat(NO || MORE) FROM PART"), isFollower ? "1more of a,2new" : "");
}

// It loads that record alone, with the one that follows it: what has been typed into the first one stays.
void tst_FormRecords::keyOfASecondRecord()
{
    using Record = sample::InputScndAttrib;
    Shop shop(File);
    addNotesWithParts(shop);
    shop.run("INSERT INTO NOTE VALUES ('001', 'a')");
    shop.run("INSERT INTO PART VALUES ('001', 'one'), ('002', 'two')");
    shop.run("CREATE TABLE SHELF (PART TEXT, PLACE TEXT)");
    shop.run("INSERT INTO SHELF VALUES ('001', 'left'), ('002', 'right')");
    sample::Form notes = noteForm(Record::Char, true, "");
    auto &shelf = notes.add<sample::Input>("SHELF", {220, 20, 150, 60});
    sample::setFormula(shelf.attrib, "PART", "PART");
    notes.data.tie(shelf, {"SHELF", "PART", Record::Char, 3, Record::LoadField});
    notes.data.tie(notes.add<sample::Input>("PLACE", {220, 100, 150, 60}), {"SHELF", "PLACE"});
    TestForm form(std::move(notes));
    shop.open(form);
    type(form, "NO", "001");
    type(form, "BODY", "changed");
    for (const auto &[key, shown] :
         {std::pair("001", "changed one left"), {"", "changed  "}, {"002", "changed two right"}}) {
        type(form, "PART", key);
        QCOMPARE(text(form, "BODY") + ' ' + text(form, "MORE") + ' ' + text(form, "PLACE"), shown);
    }
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(shop.value("SELECT group_concat(BODY) FROM NOTE"), "changed");
    QCOMPARE(shop.value("SELECT group_concat(MORE) FROM PART"), "one,two");
    QCOMPARE(shop.value("SELECT group_concat(PLACE) FROM SHELF"), "left,right");
}

// Each loads its record.
void tst_FormRecords::twoKeysFromAnotherForm()
{
    Shop shop(File);
    addNotesWithParts(shop);
    shop.run("INSERT INTO NOTE VALUES ('001', 'a'), ('002', 'b')");
    shop.run("INSERT INTO PART VALUES ('001', 'one'), ('002', 'two')");
    TestForm form(noteForm(sample::InputScndAttrib::Char, true, ""));
    shop.open(form);
    type(form, "NO", "001");
    sample::Form searched("Search");
    searched.add<sample::Input>("NO");
    searched.add<sample::Input>("PART");
    TestForm search(std::move(searched));
    search.document->onLoad({}, form.document);
    set(search, "NO", "002");
    set(search, "PART", "002");
    search.document->closeModel(search.find<Input>("NO")->collectRefAtom("NO,PART"));
    QCOMPARE(text(form, "BODY") + ' ' + text(form, "MORE"), "b two");
}

// Nothing ties it to the first one, and the database refuses an empty key.
void tst_FormRecords::blankSecondRecord()
{
    QFETCH(int, place);
    Shop shop((Place(place)));
    shop.run("CREATE TABLE NOTE (NO TEXT PRIMARY KEY, BODY TEXT)");
    shop.run("CREATE TABLE PART (NO TEXT NOT NULL PRIMARY KEY, MORE TEXT)");
    TestForm form(noteForm(sample::InputScndAttrib::Char, true, ""));
    shop.open(form);
    const QString parts = "SELECT group_concat(NO || MORE) FROM PART";
    type(form, "BODY", "one");
    QVERIFY(saveAndKeep(form) != -1);
    QCOMPARE(shop.value("SELECT group_concat(BODY) FROM NOTE"), "one");
    type(form, "MORE", "mine"); // is not lost
    QCOMPARE(saveAndKeep(form), -1);
    plat::answer(0);
    type(form, "PART", "001");
    QCOMPARE(text(form, "MORE"), "mine");
    QVERIFY(form.document->DBIO(false, RecordOperation::Save, nullptr, nullptr) != -1);
    QCOMPARE(shop.value(parts), "001mine");

    type(form, "MORE", "next");
    type(form, "NO", "001"); // is stored, but its second record is new
    QCOMPARE(text(form, "BODY") + text(form, "MORE"), "onenext");
}

void tst_FormRecords::recordOfAField_data()
{
    QTest::addColumn<int>("place");
    QTest::addColumn<int>("page"); // where the customer stands
    QTest::newRow("a file of this device") << int(File) << 0;
    QTest::newRow("a server that speaks JSON") << int(Json) << 0;
    QTest::newRow("on a page of its own") << int(Json) << 1;
}

// An order names its customer, whose record shows beside it with a list of phones.
void tst_FormRecords::recordOfAField()
{
    QFETCH(int, place);
    QFETCH(int, page);
    Shop shop((Place(place)));
    shop.run("INSERT INTO ORDERS (NO, CUSTOMER) VALUES (4, NULL), (5, '002')");
    TestForm form(orderWithCustomer(shop, sample::InputScndAttrib::LoadField, page));
    shop.open(form);
    set(form, "NO", "1");

    constexpr int load = 0, previous = 1, next = 2, typed = -1;
    const struct
    {
        int operation;
        const char *customer, *name, *phone;
    } steps[] = {
        {load, "001", "O'Neil", "11"}, {next, "001", "O'Neil", "11"},
        {next, "003", "Weber", ""},    {next, "", "", ""},
        {next, "002", "김민지", "22"}, {previous, "", "", ""},
        {typed, "003", "Weber", ""},   {typed, "001", "O'Neil", "11"},
        {typed, "", "", ""},           {typed, "002", "김민지", "22"},
    };
    const QString customers = "SELECT group_concat(CODE || NAME) FROM CUSTOMER";
    const QString stored = shop.value(customers);
    const RowScroll *rows = form.find<CAtom>("PHONES")->asRowScroll();
    for (const auto &step : steps) {
        if (step.operation == typed)
            type(form, "CUSTOMER", step.customer);
        else
            QCOMPARE(form.document->DBIO(true, step.operation, nullptr, nullptr), 1);
        const QStringList shown = {text(form, "CUSTOMER"), text(form, "CODE"), text(form, "NAME"),
                                   rows->getData(0, "PHONE", false)};
        QCOMPARE(shown, QStringList({step.customer, step.customer, step.name, step.phone}));
        QVERIFY(saveAndKeep(form) != -1);
        QCOMPARE(shop.value(customers), stored);
    }
    type(form, "CUSTOMER", "004"); // nobody has that code yet
    QCOMPARE(text(form, "CODE") + text(form, "NAME"), "004");
    set(form, "NAME", "Ito");
    QVERIFY(saveAndKeep(form) != -1);
    QCOMPARE(shop.value(customers), stored + ",004Ito");
    QCOMPARE(shop.value("SELECT group_concat(CODE || PHONE) FROM PHONE"), "00111,00222");

    QVERIFY(form.document->DBIO(false, 4, nullptr, nullptr) != -1); // leaves the screen for a new order
    type(form, "CUSTOMER", "002");
    type(form, "NO", "9");
    QCOMPARE(text(form, "CUSTOMER") + text(form, "NAME"), "002김민지");
    QVERIFY(saveAndKeep(form) != -1);
    QCOMPARE(shop.value("SELECT CUSTOMER FROM ORDERS WHERE NO = 9"), "002");
    type(form, "NO", "1");
    QCOMPARE(text(form, "CUSTOMER") + text(form, "NAME"), "001O'Neil");

    QVERIFY(form.document->DBIO(false, RecordOperation::Delete, nullptr, nullptr) != -1);
    QCOMPARE(shop.value("SELECT COUNT(*) FROM ORDERS WHERE NO = 1"), "0");
    QCOMPARE(shop.value(customers), stored + ",004Ito");
    QCOMPARE(shop.value("SELECT group_concat(CODE || PHONE) FROM PHONE"), "00111,00222");
}

// An order names its customer, and he his city, whose record and rows show too. They stand before his.
void tst_FormRecords::recordOfARecord()
{
    using Record = sample::InputScndAttrib;
    sample::Form orders("Orders");
    orders.dataSources = {"SHOP"};
    const auto add = [&orders](const char *name, int top, const sample::Column &column,
                               const char *formula = "") -> sample::Input & {
        auto &input = orders.add<sample::Input>(name, {20, top, 200, 60});
        if (*formula)
            sample::setFormula(input.attrib, formula, formula);
        orders.data.tie(input, column);
        return input;
    };
    add("NO", 20, {"ORDERS", "NO", Record::Int, 3, Record::LoadField});
    add("CUSTOMER", 100, {"ORDERS", "CUSTOMER"});
    add("CITY_NAME", 180, {"CITY", "NAME", Record::Char, 9, Record::LoadField}, "CITY");
    add("MAYOR", 260, {"CITY", "MAYOR"});
    add("CODE", 340, {"CUSTOMER", "CODE", Record::Char, 3, Record::LoadField}, "CUSTOMER");
    auto &city = add("CITY", 420, {"CUSTOMER", "CITY"});
    auto &shops = orders.add<sample::ExtensionScroll>("SHOPS", {0, 500, 370, 60});
    orders.data.tieRows(shops, {"SHOP", "SERIAL", Record::Int, 4, Record::LoadField});
    orders.data.relate(shops, city);
    shops.bind(add("SHOP", 500, {"SHOP", "NAME"}));

    Shop shop(File);
    shop.run("CREATE TABLE CITY (NAME TEXT PRIMARY KEY, MAYOR TEXT)");
    shop.run("INSERT INTO CITY VALUES ('Busan', 'Park'), ('Bremen', 'Maas')");
    shop.run("CREATE TABLE SHOP (CITY TEXT, SERIAL INTEGER, NAME TEXT)");
    shop.run("INSERT INTO SHOP VALUES ('Busan', 1, 'a'), ('Bremen', 1, 'b')");
    TestForm form(std::move(orders));
    shop.open(form);
    const RowScroll *rows = form.find<CAtom>("SHOPS")->asRowScroll();
    const auto shown = [&] {
        return text(form, "CODE") + ' ' + text(form, "CITY_NAME") + ' ' + text(form, "MAYOR") + ' ' +
               rows->getData(0, "SHOP", false);
    };
    set(form, "NO", "2");
    QCOMPARE(form.document->DBIO(true, 0, nullptr, nullptr), 1);
    QCOMPARE(shown(), "001 Busan Park a");
    QCOMPARE(form.document->DBIO(true, 2, nullptr, nullptr), 1);
    QCOMPARE(shown(), "003 Bremen Maas b");
    type(form, "CUSTOMER", "001");
    QCOMPARE(shown(), "001 Busan Park a");

    QVERIFY(form.document->DBIO(false, RecordOperation::Delete, nullptr, nullptr) != -1);
    QCOMPARE(shop.value("SELECT group_concat(NO) FROM ORDERS"), "1,2");
    QCOMPARE(shop.value("SELECT COUNT(*) FROM CUSTOMER"), "3");
    QCOMPARE(shop.value("SELECT COUNT(*) FROM CITY"), "2");
}

// The rows of a list belong to a field that is no key. A formula or the user changes it.
void tst_FormRecords::rowsOfAField()
{
    Shop shop(File);
    TestForm form(orderWithShops(shop));
    shop.run("INSERT INTO SHOP VALUES ('Busan', 1, 'a'), ('002', 1, 'b')");
    shop.open(form);
    set(form, "NO", "1");
    QVERIFY(form.document->DBIO(true, 0, nullptr, nullptr) != -1);
    RowScroll *rows = form.find<CAtom>("SHOPS")->asRowScroll();
    QCOMPARE(rows->getData(0, "SHOP", false), "a");
    type(form, "CUSTOMER", "002");
    QCOMPARE(rows->getData(0, "SHOP", false), "b");
    rows->setData("new b", 0, 1, true);
    QVERIFY(saveAndKeep(form) != -1);

    type(form, "CUSTOMER", "003");
    rows->setData("c", 0, 1, true);
    type(form, "CUSTOMER", "004"); // a new row goes along
    QVERIFY(saveAndKeep(form) != -1);
    QCOMPARE(shop.value("SELECT group_concat(CITY || ' ' || NAME) FROM SHOP"), "Busan a,002 new b,004 c");

    type(form, "CITY", "Busan");
    QCOMPARE(rows->getData(0, "SHOP", false), "a");
    rows->setData("new a", 0, 1, true);
    set(form, "CITY", "Busan"); // no other one
    QCOMPARE(rows->getData(0, "SHOP", false), "new a");
}

void tst_FormRecords::rowsOfAnotherRecord_data()
{
    QTest::addColumn<int>("operation");
    QTest::addColumn<QString>("stored");
    QTest::newRow("another city is entered") << -1 << "Bonn 1a,Kiel 1b";
    QTest::newRow("the next order has no city") << int(RecordOperation::Next) << "Bonn 1a,Kiel 1b";
    QTest::newRow("the order is deleted") << int(RecordOperation::Delete) << "Bonn 1a,Kiel 1b";
}

// The user has deleted the only shop in the order's city and typed a new one. Then comes another record.
void tst_FormRecords::rowsOfAnotherRecord()
{
    QFETCH(int, operation);
    QFETCH(QString, stored);
    Shop shop(File);
    TestForm form(orderWithShops(shop));
    shop.run("INSERT INTO SHOP VALUES ('Bonn', 1, 'a'), ('Kiel', 1, 'b')");
    shop.run("INSERT INTO ORDERS (NO, CITY) VALUES (101, 'Bonn'), (102, '')");
    shop.open(form);
    set(form, "NO", "101");
    QVERIFY(form.document->DBIO(true, RecordOperation::Load, nullptr, nullptr) != -1);
    auto *list = form.find<CAtom>("SHOPS");
    VariantX value;
    list->action(MemberId::DeleteRow, CVarArrayX::arguments({0}), value);
    list->asRowScroll()->setData("new", 0, 1, true);

    if (operation < 0)
        type(form, "CITY", "Kiel");
    else
        QVERIFY(form.document->DBIO(operation == RecordOperation::Next, operation, nullptr, nullptr) != -1);
    if (operation != RecordOperation::Delete)
        QVERIFY(saveAndKeep(form) != -1);
    const QString rows = "SELECT group_concat(ifnull(CITY, '') || ' ' || SERIAL || NAME) FROM ";
    QCOMPARE(shop.value(rows + "(SELECT * FROM SHOP ORDER BY CITY, SERIAL)"), stored);
}

void tst_FormRecords::nextOrderOfACustomer_data()
{
    QTest::addColumn<bool>("isTyped");
    QTest::newRow("his code follows the order") << false;
    QTest::newRow("the user types it") << true;
}

// The values stay for an order with the next number, but its customer and his phones are stored already.
void tst_FormRecords::nextOrderOfACustomer()
{
    QFETCH(bool, isTyped);
    Shop shop(File);
    shop.run("DELETE FROM ORDERS");
    const QString customers = shop.value("SELECT group_concat(CODE || NAME) FROM CUSTOMER");
    TestForm form(orderWithCustomer(shop, NumberedKey));
    if (isTyped)
        form.find<CAtom>("CODE")->getAttrib()->setOperateObArray({});
    shop.open(form);
    const auto enter = [&](const QString &code) {
        type(form, "CUSTOMER", code);
        if (isTyped)
            type(form, "CODE", code);
    };
    const auto save = [&form] {
        return form.document->DBIO(false, RecordOperation::SaveAndNumber, nullptr, nullptr) != -1;
    };
    enter("002");
    QVERIFY(save());
    form.find<CAtom>("PHONES")->asRowScroll()->setData("33", 0, 1, true);
    QVERIFY(save());
    enter("004"); // a new one
    set(form, "NAME", "Ito");
    QVERIFY(save() && save());
    QCOMPARE(shop.value("SELECT group_concat(NO || ' ' || CUSTOMER) FROM ORDERS"), "1 002,2 002,3 004,4 004");
    QCOMPARE(shop.value("SELECT group_concat(CODE || NAME) FROM CUSTOMER"), customers + ",004Ito");
    QCOMPARE(shop.value("SELECT group_concat(CODE || SERIAL || PHONE) FROM PHONE"), "001111,002133");
}

// The user enters his name before the code that the order gets.
void tst_FormRecords::newCustomer()
{
    Shop shop(File);
    shop.run("ALTER TABLE CUSTOMER ADD STORY TEXT");
    sample::Form orders = orderWithCustomer(shop, NumberedKey);
    orders.data.tie(orders.add<sample::Input>("STORY"), {"CUSTOMER", "STORY", sample::InputScndAttrib::Text});
    TestForm form(std::move(orders));
    shop.open(form);
    for (const char *code : {"004", "002", "005"}) { // the second one is known
        QVERIFY(saveAndKeep(form) != -1);            // without a customer
        type(form, "NAME", "Ito");
        set(form, "STORY", "long");
        type(form, "CUSTOMER", code);
        QCOMPARE(text(form, "NAME") + text(form, "STORY"), code == QLatin1String("002") ? "김민지" : "Itolong");
        QVERIFY(form.document->DBIO(false, RecordOperation::Save, nullptr, nullptr) != -1);
    }
    QVERIFY(form.document->DBIO(false, RecordOperation::SaveAndNumber, nullptr, nullptr) != -1);
    type(form, "NAME", "Kim");
    type(form, "CUSTOMER", "006");
    QCOMPARE(text(form, "NAME"), "Kim");
}

// The user changes a customer and his phones, and only then enters the number of the order.
void tst_FormRecords::changesBeforeTheOrder()
{
    QFETCH(int, place);
    Shop shop((Place(place)));
    TestForm form(orderWithCustomer(shop));
    shop.open(form);
    RowScroll &phones = *form.find<CAtom>("PHONES")->asRowScroll();
    const QString stored = "SELECT group_concat(SERIAL || ':' || PHONE) FROM "
                           "(SELECT * FROM PHONE WHERE CODE = '001' ORDER BY SERIAL)";
    type(form, "CUSTOMER", "001");
    type(form, "NAME", "Neil");
    phones.setContentString("12", "PHONE", 0);
    phones.setContentString("33", "PHONE", 1);
    type(form, "NO", "8");
    QCOMPARE(text(form, "NAME"), "Neil");
    QVERIFY(form.document->DBIO(false, RecordOperation::Save, nullptr, nullptr) != -1);
    QCOMPARE(shop.value("SELECT NAME FROM CUSTOMER WHERE CODE = '001'"), "Neil");
    QCOMPARE(shop.value(stored), "1:12,2:33");

    phones.setContentString("44", "PHONE", 0); // gives way to those that he has
    type(form, "CUSTOMER", "001");
    type(form, "NO", "9");
    QVERIFY(form.document->DBIO(false, RecordOperation::Save, nullptr, nullptr) != -1);
    QCOMPARE(shop.value(stored), "1:12,2:33");

    type(form, "NO", "10");
    phones.setContentString("55", "PHONE", 0);
    QCOMPARE(form.document->DBIO(true, RecordOperation::Previous, nullptr, nullptr), 1);
    QVERIFY(saveAndKeep(form) != -1); // of another order
    QCOMPARE(shop.value(stored), "1:12,2:33");
}

// A formula names the customer of each new order.
void tst_FormRecords::orderOfTheUser()
{
    Shop shop(File);
    shop.run("INSERT INTO CUSTOMER (CODE, NAME) VALUES ('GS', 'Gil')");
    sample::Form orders = orderWithCustomer(shop, NumberedKey);
    orders.frame.flags |= sample::Frame::NotClear;
    sample::setFormula(*orders.page().widgets[1]->record(), "USER", "USER");
    orders.add<sample::Input>("USER");
    orders.add<sample::Action>("NEW", {20, 500, 200, 60}).attrib.action = sample::ActionAttrib::New;
    TestForm form(std::move(orders));
    shop.open(form);
    set(form, "USER", "GS");
    for (int i = 0; i < 2; ++i) {
        QVERIFY(saveAndKeep(form) != -1);
        QCOMPARE(shop.value("SELECT NAME FROM CUSTOMER WHERE CODE = 'GS'"), "Gil");
        QCOMPARE(text(form, "CUSTOMER") + text(form, "NAME"), "GSGil");
        tap(form, "NEW");
    }
}

// All its lines come along.
void tst_FormRecords::linesCopiedByAScript()
{
    Shop shop(File);
    sample::Form orders = orderWithLines(shop, "(1, 1, 'tea'), (1, 2, 'milk'), (2, 1, 'bread')");
    orders.add<sample::Action>("SAVE", {20, 500, 200, 60});
    TestForm form(std::move(orders));
    shop.open(form);
    type(form, "NO", "1");
    set(form, "NO", "9");
    VariantX result;
    form.find<Action>("SAVE")->action(289, CVarArrayX::arguments({1135, 1}), result);
    QVERIFY(result.toInt() != -1);
    QVERIFY(saveAndKeep(form) != -1); // once more changes nothing
    QCOMPARE(shop.value("SELECT group_concat(NO || ITEM) FROM (SELECT * FROM LINE ORDER BY NO, ROW)"),
             "1tea,1milk,2bread,9tea,9milk");
    QCOMPARE(shop.value("SELECT group_concat(NO) FROM HEAD"), "1,2,9");
}

// It asks for a new record, which refers to the same customer.
void tst_FormRecords::orderCopiedByAScript()
{
    Shop shop(File);
    const QString customers = shop.value("SELECT group_concat(CODE || NAME) FROM CUSTOMER");
    sample::Form orders = orderWithCustomer(shop);
    orders.add<sample::Action>("SAVE", {20, 500, 200, 60});
    TestForm form(std::move(orders));
    shop.open(form);
    type(form, "NO", "1");
    set(form, "NO", "9");
    VariantX result;
    form.find<Action>("SAVE")->action(289, CVarArrayX::arguments({1135}), result);
    QCOMPARE(result.toInt(), 1);
    QCOMPARE(shop.value("SELECT CUSTOMER FROM ORDERS WHERE NO = 9"), "001");
    QCOMPARE(shop.value("SELECT group_concat(CODE || NAME) FROM CUSTOMER"), customers);
    QCOMPARE(shop.value("SELECT COUNT(*) FROM PHONE"), "2");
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

void tst_FormRecords::valueBeginsLikeItsPrefix()
{
    sample::Form customers = sample::customerForm();
    auto &phone = customers.add<sample::Input>("PHONE", {20, 20, 200, 60});
    phone.attrib.prefix = "0";
    customers.data.tie(phone, {"CUSTOMER", "PHONE"});
    customers.script.text += "on 96() { PHONE.value = PHONE.value; }";
    Shop shop(Json); // gets all columns, changed or not
    shop.run("ALTER TABLE CUSTOMER ADD PHONE TEXT DEFAULT '00123'");
    TestForm form(std::move(customers));
    shop.open(form);
    form.document->onCallMsgHandler(96, {});
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(shop.value("SELECT PHONE FROM CUSTOMER WHERE CODE = '003'"), "00123");
}

void tst_FormRecords::numberBeginsLikeItsPrefix()
{
    Shop shop(File);
    shop.run("CREATE TABLE NOTE (NO TEXT PRIMARY KEY, BODY TEXT)");
    shop.run("INSERT INTO NOTE VALUES ('0008', 'old')");
    TestForm form(noteForm(sample::InputScndAttrib::Char, false, "0"));
    shop.open(form);
    QCOMPARE(text(form, "NO"), "0009");
    shop.run("INSERT INTO NOTE VALUES ('0009', 'meanwhile')");
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(shop.value("SELECT group_concat(NO) FROM NOTE"), "0008,0009,0010");
}

void tst_FormRecords::fieldWithPrefix_data()
{
    using Record = sample::InputScndAttrib;
    QTest::addColumn<int>("place");
    QTest::addColumn<int>("type");
    QTest::addColumn<QString>("stored");
    for (const auto &[name, place] : {std::pair("a file of this device", File), std::pair("a server", Json)}) {
        QTest::addRow("a number is stored without it: %s", name) << int(place) << int(Record::Int) << "15";
        QTest::addRow("a text has it once: %s", name) << int(place) << int(Record::Char) << "$15";
        QTest::addRow("a long text, too: %s", name) << int(place) << int(Record::Text) << "$15";
    }
}

// However often the record is saved.
void tst_FormRecords::fieldWithPrefix()
{
    QFETCH(int, place);
    QFETCH(int, type);
    sample::Form notes = noteForm();
    auto &price = notes.add<sample::Input>("PRICE", {20, 180, 200, 60});
    price.attrib.prefix = "$";
    notes.data.tie(price, {"NOTE", "PRICE", sample::InputScndAttrib::Type(type), 8});
    sample::setFormula(notes.add<sample::Input>("DOUBLE").attrib, "PRICE+PRICE", "PRICE PRICE +");
    Shop shop{Place(place)};
    shop.run("CREATE TABLE NOTE (NO TEXT PRIMARY KEY, BODY TEXT, PRICE)");
    shop.run("INSERT INTO NOTE VALUES ('N-001', '', '5')");
    TestForm form(std::move(notes));
    shop.open(form);
    for (const char *value : {"1", "15", ""}) {
        form.find<Input>("NO")->setContentString("001", false);
        form.document->DBIO(true, 0, nullptr, nullptr);
        if (*value)
            ::type(form, "PRICE", value);
        QCOMPARE(saveAndKeep(form), 1);
    }
    form.document->DBIO(true, 0, nullptr, nullptr);
    QTEST(shop.value("SELECT PRICE FROM NOTE WHERE NO = 'N-001'"), "stored");
    QCOMPARE(form.find<Input>("PRICE")->VxTextView()->text(), "$15");
    QCOMPARE(text(form, "DOUBLE"), type == sample::InputScndAttrib::Int ? "30.0000000000" : "$15$15");
}

// Raising it would never make the record differ from the one with the same load field.
void tst_FormRecords::numberThatIsNoKey()
{
    using Record = sample::InputScndAttrib;
    sample::Form visits("Visits");
    visits.dataSources = {"SHOP"};
    visits.data.tie(visits.add<sample::Input>("WHO", {20, 20, 200, 60}),
                    {"VISIT", "WHO", Record::Char, 9, Record::LoadField});
    visits.data.tie(visits.add<sample::Input>("NO", {20, 100, 200, 60}),
                    {"VISIT", "NO", Record::Int, 9, Record::AutoIncrease});
    Shop shop(File);
    shop.run("CREATE TABLE VISIT (WHO TEXT, NO INTEGER PRIMARY KEY)");
    shop.run("INSERT INTO VISIT VALUES ('Kim', 1)");
    TestForm form(std::move(visits));
    shop.open(form);
    set(form, "WHO", "Kim");
    set(form, "NO", "2");
    form.find<Input>("WHO")->setInsertMode(int(SqlKind::Insert));
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(shop.value("SELECT group_concat(WHO || NO) FROM VISIT"), "Kim1,Kim2");
}

void tst_FormRecords::workedOutByTheLoad_data()
{
    QTest::addColumn<int>("kind");
    QTest::addColumn<QString>("column");
    QTest::addColumn<QString>("shown");
    QTest::newRow("a default") << int(sample::SqlField::IfNull) << "BODY"
                               << "none";
    QTest::newRow("an expression") << int(sample::SqlField::Free) << "NO || '!'"
                                   << "1!";
    QTest::newRow("another column") << int(sample::SqlField::Column) << "NO"
                                    << "1";
}

// The form shows what no column holds. A save stores it, although nobody has changed it.
void tst_FormRecords::workedOutByTheLoad()
{
    QFETCH(int, kind);
    QFETCH(QString, column);
    QFETCH(QString, shown);
    sample::Form notes = noteForm(sample::InputScndAttrib::Int);
    const auto body = std::make_shared<sample::SqlField>(column, "BODY");
    body->kind = kind;
    body->tail = "'none'";
    const auto table = std::make_shared<sample::SqlTable>("NOTE");
    table->fields = {std::make_shared<sample::SqlField>("NO", "NO"), body};
    const auto load = std::make_shared<sample::Query>();
    load->statement.tables = {table};
    const int index = notes.data.add(load);
    Shop shop(File);
    shop.run("CREATE TABLE NOTE (NO INTEGER PRIMARY KEY, BODY TEXT)");
    shop.run("INSERT INTO NOTE VALUES (1, NULL)");
    TestForm form(std::move(notes));
    shop.open(form);
    const DBMaster &master = *form.document->getDBMaster();
    master.getSqlManager(SqlKind::Load, 1)->open(*master.getSqlManager(SqlKind::List, index));
    for (int round = 0; round < 2; ++round) { // the second load changes nothing in the form
        shop.run("UPDATE NOTE SET BODY = NULL");
        set(form, "NO", "1");
        QCOMPARE(form.document->DBIO(true, 0, nullptr, nullptr), 1);
        QCOMPARE(text(form, "BODY"), shown);
        QCOMPARE(saveAndKeep(form), 1);
        QCOMPARE(shop.value("SELECT BODY FROM NOTE"), shown);
    }
}

void tst_FormRecords::totalAboveItsSums()
{
    sample::Form notes("Notes");
    notes.dataSources = {"SHOP"};
    sample::setFormula(notes.add<sample::Input>("TOTAL").attrib, "NET+TAX%1000", "NET TAX 1000 % +");
    sample::setFormula(notes.add<sample::Input>("TAX").attrib, "NET/10", "NET 10 /");
    sample::setFormula(notes.add<sample::Input>("NET").attrib, "PRICE*2", "PRICE 2 *");
    using Record = sample::InputScndAttrib;
    notes.data.tie(notes.add<sample::Input>("PRICE"), {"NOTE", "PRICE", Record::Int, 8});
    notes.data.tie(notes.add<sample::Input>("NO"), {"NOTE", "NO", Record::Int, 8, Record::LoadField});
    Shop shop(File);
    shop.run("CREATE TABLE NOTE (NO INTEGER PRIMARY KEY, PRICE INTEGER)");
    shop.run("INSERT INTO NOTE VALUES (1, 5), (2, 50)");
    TestForm form(std::move(notes));
    shop.open(form);
    for (const char *key : {"1", "2"})
        type(form, "NO", key);
    QCOMPARE(text(form, "TOTAL").toDouble(), 110);
}

void tst_FormRecords::formulaOfTheNewRecord_data()
{
    using Record = sample::InputScndAttrib;
    QTest::addColumn<unsigned>("key");
    QTest::newRow("typed key") << unsigned(Record::LoadField);
    QTest::newRow("numbered key") << NumberedKey;
}

// It reads a date that begins with the present one, which nobody has to touch.
void tst_FormRecords::formulaOfTheNewRecord()
{
    using Record = sample::InputScndAttrib;
    QFETCH(unsigned, key);
    sample::Form bills("Bills");
    bills.dataSources = {"SHOP"};
    bills.data.tie(bills.add<sample::Input>("NO", {20, 20, 200, 60}), {"BILL", "NO", Record::Int, 8, key});
    bills.data.tie(bills.add<sample::Date>("DAY"), {"BILL", "DAY", Record::Char, 8});
    auto &due = bills.add<sample::Date>("DUE");
    sample::setFormula(due.attrib, "@DAMOUNT(DAY,14)", "DAY 14 DAMOUNT");
    due.attrib.tokens.back()->kind = 200; // a function
    bills.data.tie(due, {"BILL", "DUE", Record::Char, 8});
    bills.add<sample::Action>("NEW", {20, 100, 200, 60}).attrib.action = sample::ActionAttrib::New;
    Shop shop(File);
    shop.run("CREATE TABLE BILL (NO INTEGER PRIMARY KEY, DAY TEXT, DUE TEXT)");
    TestForm form(std::move(bills));
    shop.open(form);
    QCOMPARE(text(form, "DUE"), "20240529");
    tap(form, "NEW");
    QCOMPARE(text(form, "DUE"), "20240529");
    form.find<CAtom>("DAY")->setContentString("20241231", true);
    form.find<CAtom>("DAY")->onRunOperate();
    type(form, "NO", "5"); // there is no such record
    QCOMPARE(text(form, "DUE"), "20250114");
}

// The form shows less of them than the database holds.
void tst_FormRecords::untouchedColumns()
{
    using Record = sample::InputScndAttrib;
    QFETCH(int, place);
    sample::Form items("Items");
    items.dataSources = {"SHOP"};
    items.data.tie(items.add<sample::Input>("NO"),
                   {"GOODS", "NO", Record::Int, 8, Record::LoadField | Record::AutoLoad});
    auto &price = items.add<sample::Input>("PRICE");
    price.attrib.period = 2;
    items.data.tie(price, {"GOODS", "PRICE", Record::Double, 12});
    items.data.tie(items.add<sample::Input>("NAME"), {"GOODS", "NAME", Record::Char, 3});
    items.data.tie(items.add<sample::Input>("BODY"), {"GOODS", "BODY"});
    Shop shop((Place(place)));
    shop.run("CREATE TABLE GOODS (NO INTEGER PRIMARY KEY, PRICE REAL, NAME TEXT, BODY TEXT)");
    shop.run("INSERT INTO GOODS VALUES (1, 0.125, 'green tea', 'old')");
    TestForm form(std::move(items));
    shop.open(form);
    QCOMPARE(text(form, "PRICE") + text(form, "NAME"), "0.13gre");
    const QString stored = "SELECT PRICE || ' ' || NAME || ' ' || BODY FROM GOODS";
    set(form, "BODY", "new");
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(shop.value(stored), "0.125 green tea new");
    set(form, "PRICE", "0.5");
    set(form, "NAME", "tea");
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(shop.value(stored), "0.5 tea new");
}

// A button saves a record and then, without a script, sends it.
void tst_FormRecords::stepAfterRefusedSave()
{
    sample::Form lines = lineForm();
    auto &save = lines.add<sample::Action>("SAVE", {20, 100, 200, 60});
    save.attrib.action = sample::ActionAttrib::Save;
    save.attrib.options = sample::ActionAttrib::AfterSave;
    sample::Entry &send = save.processing.after(53);
    send.conditions = {{"저장결과", sample::Condition::Equal, "1"}}; // "result of the save"
    send.step<sample::WidgetStep>("SENT", 203).input = "ITEM";
    lines.processing.before(41).step<sample::WidgetStep>("PRICE", 203).output = "저장결과"; // uses the name, too
    lines.add<sample::Input>("SENT");
    Shop shop(File);
    addLines(shop);
    TestForm form(std::move(lines));
    shop.open(form);
    set(form, "ITEM", "rum");
    tap(form, "SAVE");
    QCOMPARE(text(form, "SENT"), "rum");
    shop.run("CREATE TRIGGER CLOSED BEFORE UPDATE ON LINE BEGIN SELECT RAISE(ABORT, 'No'); END");
    set(form, "ITEM", "gin");
    tap(form, "SAVE");
    QCOMPARE(text(form, "SENT"), "rum");
}

void tst_FormRecords::deletedMeanwhile()
{
    Shop shop(File);
    TestForm form(sample::customerForm());
    shop.open(form);
    shop.run("DELETE FROM CUSTOMER WHERE CODE = '003'");
    type(form, "CITY", "Kiel");
    tap(form, "SAVE");
    QVERIFY(!alertText().isEmpty());
    plat::answer(0);
    tap(form, "SAVE"); // as a new record
    QCOMPARE(shop.value("SELECT NAME || CITY FROM CUSTOMER WHERE CODE = '003'"), "WeberKiel");
}

void tst_FormRecords::twoForms_data()
{
    QTest::addColumn<QString>("steps"); // the form, A or B, and what it does
    QTest::addColumn<QString>("lines");
    const auto row = [](const char *name, const char *steps, const char *second,
                        const char *first = "milk 1*1=1 first") {
        QTest::newRow(name) << steps << QString(first) + ", " + second;
    };
    row("the last word on all columns", "A:ITEM=rum A:save B:QTY=4 B:save", "tea 2*4=8 old");
    row("a save that changes nothing", "A:ITEM=rum A:save B:save", "tea 2*3=6 old");
    row("but long texts that nobody has touched", "A:STORY=new A:save B:ITEM=gin B:save", "gin 2*3=6 new");
    row("back to what was loaded", "A:ITEM=rum A:STORY=a A:save A:ITEM=tea A:STORY=old A:save", "tea 2*3=6 old");
    row("another key gets all values", "A:NO=1 A:save", "tea 2*3=6 old", "tea 2*3=6 old");
}

// Both have loaded the same record from a file of this device.
void tst_FormRecords::twoForms()
{
    QFETCH(QString, steps);
    Shop shop(File);
    addLines(shop);
    TestForm a(lineForm());
    shop.open(a);
    TestForm b(lineForm());
    shop.open(b);
    const QMap<QString, int> operations{{"load", 0}, {"delete", 3}, {"save", 5}};
    for (const QString &step : steps.split(' ')) {
        TestForm &form = step[0] == 'A' ? a : b;
        const QString deed = step.mid(2);
        if (operations.contains(deed))
            QCOMPARE(form.document->DBIO(deed == "load", operations[deed], nullptr, nullptr), 1);
        else
            set(form, deed.section('=', 0, 0), deed.section('=', 1));
    }
    QTEST(linesOf(shop), "lines");
    QCOMPARE(alertText(), QString());
}

// Another program is in the middle of a transaction: the form waits for it.
void tst_FormRecords::busyFile()
{
    Shop shop(File);
    addLines(shop);
    TestForm form(lineForm());
    shop.open(form);
    set(form, "STORY", "new");
    SqliteLib other;
    QVERIFY(other.open(shop.path()) && other.execute("PRAGMA busy_timeout = 5000") && other.execute("BEGIN IMMEDIATE"));
    QVERIFY(other.execute("UPDATE LINE SET ITEM = 'rum' WHERE NO = 1"));
    std::thread program([&other] {
        QThread::msleep(300);
        other.execute("COMMIT");
    });
    const int result = saveAndKeep(form);
    program.join();
    QCOMPARE(result, 1);
    QCOMPARE(linesOf(shop), "rum 1*1=1 first, tea 2*3=6 new");
}

void tst_FormRecords::damagedFile()
{
    Shop shop(File);
    addLines(shop);
    TestForm form(lineForm());
    shop.open(form);
    QFile file(shop.path());
    QVERIFY(file.open(QIODevice::ReadWrite) && file.write(QByteArray(4096, 'x')) == 4096);
    file.close();
    QCOMPARE(form.document->DBIO(true, 0, nullptr, nullptr), -1);
    QVERIFY(!alertText().isEmpty());
}

// The record is there, but the statement passes it by.
void tst_FormRecords::noRowChanged()
{
    Shop shop(File);
    addLines(shop);
    shop.run("CREATE TRIGGER CLOSED BEFORE UPDATE ON LINE BEGIN SELECT RAISE(IGNORE); END");
    TestForm form(lineForm());
    shop.open(form);
    set(form, "ITEM", "rum");
    QCOMPARE(saveAndKeep(form), -1);
    QVERIFY(!alertText().isEmpty());

    shop.run("DELETE FROM LINE WHERE NO = 2");
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(linesOf(shop), "milk 1*1=1 first, rum 2*3=6 old");
}

// The file has given the record a number, by which the form does not find it.
void tst_FormRecords::longTextWithoutRecord()
{
    Shop shop(File);
    addLines(shop);
    TestForm form(lineForm());
    shop.open(form);
    set(form, "NO", "");
    set(form, "STORY", "new");
    form.find<Input>("NO")->setInsertMode(int(SqlKind::Insert));
    QCOMPARE(saveAndKeep(form), -1);
    QVERIFY(!alertText().isEmpty());
}

// It follows its record in a statement of its own.
void tst_FormRecords::longTextRefused()
{
    QFETCH(int, place);
    Shop shop((Place(place)));
    addLines(shop);
    shop.run("CREATE TRIGGER ONCE BEFORE UPDATE ON LINE WHEN OLD.ITEM = 'rum' BEGIN SELECT RAISE(ABORT, 'No'); END");
    TestForm form(lineForm());
    shop.open(form);
    set(form, "ITEM", "rum");
    set(form, "STORY", "new");
    QCOMPARE(form.document->DBIO(false, 4, nullptr, nullptr), -1);
    QVERIFY(!alertText().isEmpty());
    QCOMPARE(text(form, "STORY"), "new");
    QCOMPARE(linesOf(shop), place == Xml ? "milk 1*1=1 first, rum 2*3=6 new" : "milk 1*1=1 first, tea 2*3=6 old");
}

void tst_FormRecords::longTextNotReceived()
{
    for (const Place place : {Json, Xml}) {
        Shop shop(place);
        addLines(shop);
        TestForm form(lineForm());
        shop.open(form);
        shop.server.failNext("Busy");
        form.find<Input>("STORY")->loadEnding();
        QCOMPARE(text(form, "STORY"), "old"); // the next save would empty it
    }
}

void tst_FormRecords::deletionRefused()
{
    QFETCH(int, place);
    Shop shop((Place(place)));
    addLines(shop);
    shop.run("CREATE TRIGGER NEEDED BEFORE DELETE ON LINE BEGIN SELECT RAISE(ABORT, 'No'); END");
    TestForm form(lineForm());
    shop.open(form);
    QCOMPARE(form.document->DBIO(false, 3, nullptr, nullptr), -1);
    shop.run("DROP TRIGGER NEEDED");
    set(form, "ITEM", "rum");
    QCOMPARE(saveAndKeep(form), 1); // and does not delete
    QCOMPARE(linesOf(shop), "milk 1*1=1 first, rum 2*3=6 old");
}

// It shows today then, and what has been written today.
void tst_FormRecords::dayAfterDeletion()
{
    Shop shop(File);
    shop.run("CREATE TABLE DIARY (DAY TEXT PRIMARY KEY, ENTRY TEXT)");
    shop.run("INSERT INTO DIARY VALUES ('19990101', 'old')");
    sample::Form diary("Diary");
    diary.dataSources = {"SHOP"};
    diary.data.tie(diary.add<sample::Date>("DAY", {20, 20, 200, 60}),
                   {"DIARY", "DAY", sample::InputScndAttrib::Char, 8, sample::InputScndAttrib::LoadField});
    diary.data.tie(diary.add<sample::Input>("ENTRY", {20, 100, 200, 60}), {"DIARY", "ENTRY"});
    diary.add<sample::Action>("DELETE", {20, 200, 200, 60}).attrib.action = sample::ActionAttrib::Delete;
    TestForm form(std::move(diary));
    shop.open(form);
    set(form, "ENTRY", "today");
    QCOMPARE(saveAndKeep(form), 1);
    form.find<CAtom>("DAY")->setContentString("19990101", true);
    QCOMPARE(form.document->DBIO(true, RecordOperation::Load, nullptr, nullptr), 1);
    QCOMPARE(text(form, "ENTRY"), "old");
    tap(form, "DELETE");
    QCOMPARE(text(form, "ENTRY"), "today");
    set(form, "ENTRY", "today and more");
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(shop.value("SELECT group_concat(ENTRY) FROM DIARY"), "today and more");
}

// The script that hears of a save can tell a new record from a changed one.
void tst_FormRecords::modeAfterSave()
{
    QFETCH(int, place);
    Shop shop((Place(place)));
    addLines(shop);
    TestForm form(lineForm());
    shop.open(form);
    set(form, "NO", "3");
    QCOMPARE(form.document->DBIO(true, 0, nullptr, nullptr), 0);
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(form.value("mode"), "1134");
    CAtom *item = form.find<CAtom>("ITEM"); // is no key, and loads nothing
    QCOMPARE(form.document->DBIO(true, 0, item, item), 1);
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(form.value("mode"), "1136");
}

void tst_FormRecords::secondTableRefused()
{
    QFETCH(int, place);
    Shop shop((Place(place)));
    addNotesWithParts(shop);
    TestForm form(noteForm(sample::InputScndAttrib::Char, true));
    shop.open(form);
    set(form, "BODY", "one");
    set(form, "PART", "001");
    set(form, "MORE", "bad");
    QCOMPARE(saveAndKeep(form), -1);
    QCOMPARE(shop.value("SELECT COUNT(*) FROM NOTE"), place == Xml ? "1" : "0"); // where a save has no transaction
    plat::answer(0);
    form.bench.step(1);
    QCOMPARE(alertText(), QString()); // one message

    set(form, "MORE", "good");
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(shop.value("SELECT group_concat(NOTE.NO || BODY || MORE) FROM NOTE, PART"), "N-001onegood");
}

// As when the disk is full, all that the save had written is undone. The next one does it again.
void tst_FormRecords::fileTakesNothing()
{
    Shop shop(File);
    addNotesWithParts(shop);
    TestForm form(noteForm(sample::InputScndAttrib::Char, true));
    shop.open(form);
    set(form, "PART", "001");
    const QString stored = "SELECT group_concat(BODY || MORE) FROM NOTE, PART";
    for (const QString &value : {QString("a"), QString("b")}) { // of a new note, which is changed afterwards
        set(form, "BODY", value);
        set(form, "MORE", value);
        const QString before = shop.value(stored);
        for (const QString &event : {QString("INSERT"), QString("UPDATE")}) {
            shop.run("CREATE TRIGGER ON_" + event + " BEFORE " + event +
                     " ON PART BEGIN SELECT RAISE(ROLLBACK, 'full'); END");
        }
        QCOMPARE(saveAndKeep(form), -1);
        QVERIFY(!alertText().isEmpty());
        plat::answer(0);
        QCOMPARE(shop.value(stored), before);
        QCOMPARE(shop.value("SELECT COUNT(*) FROM NOTE"), value == "a" ? "0" : "1");
        shop.run("DROP TRIGGER ON_INSERT");
        shop.run("DROP TRIGGER ON_UPDATE");
        QCOMPARE(saveAndKeep(form), 1);
        QCOMPARE(shop.value(stored), value + value);
    }
}

void tst_FormRecords::widgetsHearTheOutcome_data()
{
    QTest::addColumn<int>("place");
    QTest::addColumn<bool>("canTrans");
    QTest::addColumn<bool>("isRolledBack");
    QTest::newRow("a file") << int(File) << true << true;
    QTest::newRow("JSON") << int(Json) << true << true;
    QTest::newRow("JSON without transactions") << int(Json) << false << false;
    QTest::newRow("XML") << int(Xml) << true << false;
}

void tst_FormRecords::widgetsHearTheOutcome()
{
    QFETCH(int, place);
    QFETCH(bool, canTrans);
    QFETCH(bool, isRolledBack);
    Shop shop((Place(place)));
    addNotesWithParts(shop);
    TestForm form(noteForm(sample::InputScndAttrib::Char, true));
    shop.open(form);
    form.document->setCanTrans(canTrans);
    const auto listener = std::make_shared<SaveListener>();
    listener->dbIndex = form.find<Input>("NO")->getDBIndex();
    form.document->getFirstView()->getAtomList()->addTail(listener);

    set(form, "PART", "1");
    set(form, "MORE", "bad");
    QCOMPARE(saveAndKeep(form), -1);
    QCOMPARE(listener->outcomes, QList{isRolledBack ? SaveOutcome::RolledBack : SaveOutcome::Failed});
    set(form, "MORE", "good");
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(listener->outcomes.mid(1), QList{SaveOutcome::Saved});
}

// A save begins none there, whether a script has one open or not.
void tst_FormRecords::xmlTransactions()
{
    for (const QString script : {"", "var db = GetDatabase(0); db.begin();"}) {
        Shop shop(Xml);
        addNotesWithParts(shop);
        sample::Form notes = noteForm(sample::InputScndAttrib::Char, true);
        notes.script.text = "on 96() { " + script + " }";
        TestForm form(std::move(notes));
        shop.open(form);
        form.document->onCallMsgHandler(96, {});
        set(form, "PART", "001");
        shop.server.forget();
        QCOMPARE(saveAndKeep(form), 1);
        QCOMPARE(shop.server.requests().size(), 2);
    }
}

// On a JSON server. What the script has begun and rolls back is not the form's transaction.
void tst_FormRecords::savedBesideAScript()
{
    Shop shop(Json);
    sample::Form orders = orderWithLines(shop);
    orders.script.text = R"(
        on 96() { var db = GetDatabase(0); db.begin(); }
        on 97() { var db = GetDatabase(0); db.execute("DELETE FROM CUSTOMER"); db.rollBack(); }
    )";
    TestForm form(std::move(orders));
    shop.open(form);
    form.document->onCallMsgHandler(96, {});
    type(form, "NO", "1");
    form.find<CAtom>("LINES")->asRowScroll()->setContentString("tea", "ITEM", 0);
    QVERIFY(saveAndKeep(form) != -1);
    form.document->onCallMsgHandler(97, {});
    QCOMPARE(shop.value("SELECT COUNT(*) FROM CUSTOMER"), "3");
    QCOMPARE(shop.value("SELECT group_concat(NO || ITEM) FROM LINE"), "1tea");
}

void tst_FormRecords::handedOver_data()
{
    using Record = sample::InputScndAttrib;
    constexpr unsigned key = Record::LoadField, number = key | Record::AutoLoad | Record::AutoIncrease;
    QTest::addColumn<unsigned>("orderFlags");
    QTest::addColumn<unsigned>("rowFlags");
    QTest::addColumn<QString>("look");
    QTest::addColumn<QString>("stored");
    QTest::newRow("hidden, a part of the key") << key << number << "hidden"
                                               << "17 1tea,17 2milk,17 3cups";
    QTest::newRow("locked, no key") << 0u << number << "locked"
                                    << "17 1tea,17 2milk,17 3cups";
    QTest::newRow("the user can enter another one") << 0u << number << ""
                                                    << "17 1tea, 2milk, 3cups";
    QTest::newRow("it is the key of the record itself") << key << 0u << "hidden"
                                                        << "17 tea, milk, cups";
}

// The opening form says to which order the new lines belong.
void tst_FormRecords::handedOver()
{
    using Record = sample::InputScndAttrib;
    QFETCH(unsigned, orderFlags);
    QFETCH(unsigned, rowFlags);
    QFETCH(QString, look);
    sample::Form lines("Lines");
    lines.dataSources = {"SHOP"};
    auto &order = lines.add<sample::Input>("HEAD", {20, 20, 200, 60});
    order.attrib.readOnly = look == "locked";
    lines.data.tie(order, {"LINE", "HEAD", Record::Int, 3, orderFlags});
    lines.data.tie(lines.add<sample::Input>("ROW", {20, 100, 200, 60}), {"LINE", "ROW", Record::Int, 3, rowFlags});
    lines.data.tie(lines.add<sample::Input>("ITEM", {20, 180, 200, 60}), {"LINE", "ITEM"});
    Shop shop(File);
    shop.run("CREATE TABLE LINE (HEAD INTEGER, ROW INTEGER, ITEM TEXT)");
    TestForm form(std::move(lines));
    form.find<CAtom>("HEAD")->getAttrib()->setHidden(look == "hidden");
    shop.open(form);
    const auto source = std::make_shared<CAtom>();
    source->getAttrib()->setProperVar("HEAD");
    source->setDisplayData("17");
    form.find<Input>("ROW")->setContentString("", true);
    form.document->onLoad({source}, nullptr);

    type(form, "ITEM", "tea");
    QVERIFY(form.document->DBIO(false, RecordOperation::Save, nullptr, nullptr) != -1);
    type(form, "ITEM", "not saved");
    form.find<CAtom>("HEAD")->getInformation()->onButtonAction(ActionType::New);
    for (const char *item : {"milk", "cups"}) {
        type(form, "ITEM", item);
        QVERIFY(form.document->DBIO(false, RecordOperation::Save, nullptr, nullptr) != -1);
    }
    if (rowFlags != 0 && !look.isEmpty()) {
        type(form, "ROW", "1");
        type(form, "ROW", "50"); // is no stored one, and belongs to the same order
        QCOMPARE(text(form, "HEAD") + text(form, "ITEM"), "17");
    }
    QTEST(shop.value("SELECT group_concat(ifnull(HEAD, '') || ' ' || ifnull(ROW, '') || ITEM) FROM LINE"), "stored");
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
    QTest::addColumn<bool>("hasWritten");
    QTest::newRow("between two tables") << false;
    QTest::newRow("before the commit") << true;
}

// Of a server that speaks JSON.
void tst_FormRecords::brokenTransaction()
{
    QFETCH(bool, hasWritten);
    Shop shop(Json);
    addNotesWithParts(shop);
    TestForm form(noteForm(sample::InputScndAttrib::Char, true));
    shop.open(form);
    form.find<Input>("BODY")->setContentString("one", true);
    form.find<Input>("PART")->setContentString("001", true);
    form.find<Input>("MORE")->setContentString("two", true);
    const auto listener = std::make_shared<SaveListener>();
    form.document->getFirstView()->getAtomList()->addTail(listener);
    if (hasWritten)
        listener->written = [&shop] { shop.server.die(); };
    else
        shop.server.dieNext();
    QCOMPARE(form.document->DBIO(false, 4, nullptr, nullptr), -1);
    listener->written = nullptr;
    QVERIFY(!alertText().isEmpty());
    QCOMPARE(form.raisedCount(41), int(hasWritten));
    QCOMPARE(text(form, "MORE"), "two");
    QCOMPARE(shop.value("SELECT (SELECT COUNT(*) FROM NOTE) + (SELECT COUNT(*) FROM PART)"), "0");

    plat::answer(0);
    shop.server.revive();
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(alertText(), QString());
    QCOMPARE(shop.value("SELECT group_concat(NOTE.NO || BODY || MORE) FROM NOTE, PART"), "N-001onetwo");
}

void tst_FormRecords::unreachable_data()
{
    QTest::addColumn<int>("place");
    QTest::newRow("a server that speaks JSON") << int(Json);
    QTest::newRow("a server that speaks XML") << int(Xml);
}

// Nobody knows whether the record is there. Its key is not given to what shows.
void tst_FormRecords::unreachable()
{
    QFETCH(int, place);
    Shop shop((Place(place)));
    TestForm form(noteForm());
    shop.run("CREATE TABLE NOTE (NO TEXT PRIMARY KEY, BODY TEXT)");
    shop.run("INSERT INTO NOTE VALUES ('N-001', 'one'), ('N-002', 'two')");
    shop.server.setKeyPrefix("N-");
    shop.open(form);
    QCOMPARE(alertText(), "");
    type(form, "NO", "001");
    shop.server.TestServer::die();
    type(form, "NO", "002");
    QCOMPARE(alertOfDeadServer(shop), plat::Bundle::text("Data not received"));
    QCOMPARE(text(form, "NO") + form.find<Input>("NO")->VxTextView()->text(), "N-001N-001");
    set(form, "BODY", "new");
    QCOMPARE(saveAndKeep(form), 1);

    // A key that a script has written stays, and saves wait for its record.
    shop.server.TestServer::die();
    set(form, "NO", "002");
    QCOMPARE(form.document->DBIO(true, 0, nullptr, nullptr), -1);
    alertOfDeadServer(shop);
    QCOMPARE(text(form, "NO"), "N-002");
    QCOMPARE(saveAndKeep(form), -1);
    QCOMPARE(alertText(), plat::Bundle::text("Record not loaded"));
    plat::answer(0);
    QCOMPARE(form.document->DBIO(true, 0, nullptr, nullptr), 1);
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(shop.value("SELECT group_concat(NO || BODY) FROM NOTE"), "N-001new,N-002two");
}

// Nobody knows whether that was the last record.
void tst_FormRecords::moveNotReceived()
{
    QFETCH(int, place);
    Shop shop((Place(place)));
    TestForm form(sample::customerForm());
    shop.open(form);
    shop.server.TestServer::die();
    tap(form, "PREVIOUS");
    QCOMPARE(alertText(), plat::Bundle::text("Data not received"));
    plat::answer(0);
    form.bench.step(1);
    QCOMPARE(alertText(), "");
    QCOMPARE(text(form, "NAME"), "Weber");
}

// The order has come, but not its customer: he stays as he is, and nothing can be entered for him.
void tst_FormRecords::customerNotReceived()
{
    QFETCH(int, place);
    Shop shop((Place(place)));
    const QString customers = shop.value("SELECT group_concat(CODE || NAME) FROM CUSTOMER");
    TestForm form(orderWithCustomer(shop));
    shop.open(form);
    shop.server.dieNext(2); // with the second answer
    type(form, "NO", "1");
    QCOMPARE(text(form, "CODE") + text(form, "NAME"), "001");
    plat::answer(0);
    shop.server.revive();
    QVERIFY(saveAndKeep(form) != -1);
    QCOMPARE(alertText(), "");
    QCOMPARE(text(form, "CODE") + text(form, "NAME"), "001");
    set(form, "NAME", "Ito");
    QCOMPARE(saveAndKeep(form), -1);
    QCOMPARE(shop.value("SELECT group_concat(CODE || NAME) FROM CUSTOMER"), customers);
}

// The record has come, but not its rows. A new one must not take their place.
void tst_FormRecords::rowsNotReceived()
{
    QFETCH(int, place);
    Shop shop((Place(place)));
    TestForm form(orderWithLines(shop, "(1, 1, 'tea'), (1, 2, 'milk')"));
    shop.open(form);
    shop.server.dieNext(2); // with the second answer
    type(form, "NO", "1");
    QCOMPARE(alertOfDeadServer(shop), plat::Bundle::text("Data not received"));
    QVERIFY(saveAndKeep(form) != -1);
    form.find<CAtom>("LINES")->asRowScroll()->setContentString("gin", "ITEM", 0);
    QCOMPARE(saveAndKeep(form), -1);
    QCOMPARE(shop.value("SELECT group_concat(ROW || ITEM) FROM LINE"), "1tea,2milk");
}

// Those of the record before must not become its own.
void tst_FormRecords::nextRowsNotReceived()
{
    QFETCH(int, place);
    Shop shop((Place(place)));
    TestForm form(orderWithLines(shop, "(1, 1, 'tea')"));
    shop.open(form);
    type(form, "NO", "1");
    shop.server.dieNext(2); // with the second answer
    form.document->DBIO(true, RecordOperation::Next, nullptr, nullptr);
    QCOMPARE(text(form, "NO"), "2");
    QCOMPARE(alertOfDeadServer(shop), plat::Bundle::text("Data not received"));
    QVERIFY(saveAndKeep(form) != -1);
    QCOMPARE(shop.value("SELECT group_concat(NO || ITEM) FROM LINE"), "1tea");
}

// The first number would belong to an old record. The save asks again.
void tst_FormRecords::numberNotReceived()
{
    QFETCH(int, place);
    Shop shop((Place(place)));
    shop.run("CREATE TABLE NOTE (NO TEXT PRIMARY KEY, BODY TEXT)");
    shop.run("INSERT INTO NOTE VALUES ('N-008', 'old')");
    shop.server.setKeyPrefix("N-");
    TestForm form(noteForm());
    shop.server.TestServer::die();
    shop.open(form);
    QCOMPARE(text(form, "NO"), "");
    form.find<Input>("BODY")->setContentString("new", true);
    QCOMPARE(form.document->DBIO(false, 5, nullptr, nullptr), -1);
    tap(form, "SAVE");
    QCOMPARE(alertOfDeadServer(shop), plat::Bundle::text("Data not received"));
    tap(form, "SAVE");
    QCOMPARE(shop.value("SELECT group_concat(NO || BODY) FROM NOTE"), "N-008old,N-009new");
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
                     std::make_shared<sample::SqlField>("CITY", "city"),
                     std::make_shared<sample::SqlField>("3000000000", "sum")};
    find->fieldIndexes = {name.fieldIndex, -1, -1};
    find->statement.tables = {table};
    find->statement.where = {std::make_shared<sample::SqlCondition>("ⓐCODE", sample::SqlCondition::Equal, "'001'")};
    sampleForm.data.add(find);
    sampleForm.script.text = R"(
        var city; var sum; var rows; var result;
        on 96() {
            sum = 0;
            result = form.763("find", rows);
        }
    )";
    TestForm form(std::move(sampleForm));
    shop.open(form);
    form.document->onCallMsgHandler(96, {});
    QCOMPARE(form.value("result"), "1");
    QCOMPARE(text(form, "NAME"), "O'Neil");
    QCOMPARE(form.value("city"), "Busan");
    QCOMPARE(form.value("sum"), "3000000000"); // has no room in a script's integers

    shop.run("ALTER TABLE CUSTOMER RENAME TO GUEST");
    form.document->onCallMsgHandler(96, {});
    QCOMPARE(form.value("result"), "-1");
    QCOMPARE(text(form, "NAME"), "O'Neil");
}

void tst_FormRecords::searchesAtTheEndOfASearch_data()
{
    QTest::addColumn<QString>("searches");
    QTest::addColumn<bool>("isEndless");
    QTest::newRow("loads without end") << "form.346(); form.346();" << true;
    QTest::newRow("queries, too") << "form.346(); form.11(\"ADD\"); form.346(); form.11(\"ADD\");" << true;
    QTest::newRow("until a record is found")
        << "if (BODY.value == \"\") { NO.value = NO.value + 1; form.346(); }" << false;
}

// Each of them ends with the event in which they run.
void tst_FormRecords::searchesAtTheEndOfASearch()
{
    QFETCH(QString, searches);
    QFETCH(bool, isEndless);
    sample::Form notes = noteForm(sample::InputScndAttrib::Int);
    notes.script.text = "var n = 0; on 42() { n = n + 1; " + searches + " }";
    Shop shop(File);
    shop.run("CREATE TABLE NOTE (NO INTEGER PRIMARY KEY, BODY TEXT)");
    shop.run(isEndless ? "INSERT INTO NOTE VALUES (40, 'a')" : "INSERT INTO NOTE VALUES (1040, 'a')");
    TestForm form(std::move(notes));
    shop.open(form);
    QFile log(plat::Device::documents() + "/log.txt");
    QVERIFY(log.open(QIODevice::ReadWrite));
    type(form, "NO", "40");
    QCOMPARE(log.readAll().contains("without end"), isEndless);
    QCOMPARE(text(form, "BODY"), "a");
    const int count = form.value("n").toInt();
    QVERIFY(count >= 1000 && count < 2000);
}

// A query fills a list, whose formulas follow.
void tst_FormRecords::sumOfFoundRows()
{
    using Record = sample::InputScndAttrib;
    sample::Form lines("Lines");
    lines.dataSources = {"SHOP"};
    auto &price = lines.add<sample::Input>("PRICE");
    auto &quantity = lines.add<sample::Input>("QTY");
    auto &amount = lines.add<sample::Input>("AMOUNT");
    auto &list = lines.add<sample::Scrollable>("LIST");
    for (const auto *cell : {&price, &quantity, &amount})
        list.bind(*cell);
    lines.data.tie(price, {"LINE", "PRICE", Record::Int});
    lines.data.tie(quantity, {"LINE", "QTY", Record::Int});
    sample::setFormula(amount.attrib, "PRICE*QTY", "PRICE QTY *");
    auto &total = lines.add<sample::Input>("TOTAL").attrib;
    sample::setFormula(total, "SUM(AMOUNT)", "AMOUNT SUM");
    total.tokens.back()->kind = 200; // a function
    const auto table = std::make_shared<sample::SqlTable>("LINE");
    table->fields = {std::make_shared<sample::SqlField>("PRICE"), std::make_shared<sample::SqlField>("QTY")};
    const auto find = std::make_shared<sample::Query>("Find");
    find->fieldIndexes = {price.fieldIndex, quantity.fieldIndex};
    find->statement.tables = {table};
    lines.data.add(find);
    Shop shop(File);
    addLines(shop);
    TestForm form(std::move(lines));
    shop.open(form);
    VariantX result;
    form.document->action(-1, 225, CVarArrayX::arguments({QString("Find")}), result);
    QCOMPARE(text(form, "TOTAL").toDouble(), 1 * 1 + 2 * 3);
}

void tst_FormRecords::procedures_data()
{
    QTest::addColumn<int>("place");
    QTest::addColumn<QString>("path");
    QTest::addColumn<QString>("reply");
    QTest::addColumn<QString>("sent"); // what the request has of the amount
    QTest::newRow("a server that speaks JSON")
        << int(Json) << "/QueryService.do"
        << R"({"RESULT_CODE":"1","RESULT_DATA":[["a"]],"RESULT_COLUMN_NAME":["X"],
              "PROCEDURE_DATA":[{"NEW":1234567.5,"TEXT":"done"}]})"
        << "\"AMOUNT\":1000000";
    QTest::newRow("a server that speaks XML")
        << int(Xml) << "/ups/WebQueryService.do"
        << R"(<R><WebQuery><Result colCount="1"><colName>X</colName><Row><C>a</C></Row><param>)"
           "<Row><C>AMOUNT;1081;0;1000000;1327</C></Row><Row><C>NEW;1081;0;1234567.5;1328</C></Row>"
           "<Row><C>TEXT;1082;9;done;1328</C></Row></param></Result></WebQuery></R>"
        << "Value=\"1000000\"";
}

// A stored procedure gets values of the form, and gives some back.
void tst_FormRecords::procedures()
{
    QFETCH(int, place);
    QFETCH(QString, path);
    QFETCH(QString, reply);
    QFETCH(QString, sent);
    Shop shop((Place(place)));
    sample::Form description("Procedures");
    description.dataSources = {"SHOP"};
    description.add<sample::Input>("AMOUNT", {20, 20, 200, 60});
    description.add<sample::Input>("TEXT", {20, 120, 200, 60});
    const auto query = std::make_shared<sample::Query>("Raise", sample::Statement::CallProcedure);
    const auto procedure = std::make_shared<sample::Procedure>("RAISE");
    const auto add = [&procedure](const char *name, int direction, int dataType, const char *variable) {
        const auto parameter = std::make_shared<sample::SqlParameter>(name);
        parameter->direction = direction;
        parameter->dataType = dataType;
        parameter->variables = {variable};
        procedure->parameters.push_back(parameter);
    };
    add("AMOUNT", 0, 4, "#AMOUNT");
    add("NEW", 2, 4, "#sum");
    add("TEXT", 2, 8, "#TEXT");
    query->statement.procedures = {procedure};
    description.data.add(query);
    description.script.text = R"( var sum; var rows; var result; on 96() { result = form.225("raise", rows); } )";
    TestForm form(std::move(description));
    shop.open(form);
    shop.server.on(path, TestServer::Reply(reply.toUtf8()));
    set(form, "AMOUNT", "1000000");
    form.document->onCallMsgHandler(96, {});
    const QByteArray request = shop.server.last().value("DATA").toUtf8() + shop.server.last().body;
    QVERIFY2(request.contains(sent.toUtf8()), request.constData());
    QCOMPARE(form.value("result"), "1");
    QCOMPARE(form.value("sum"), "1234567.5");
    QCOMPARE(text(form, "TEXT"), "done");
}

// A server that speaks JSON holds the transaction open for further queries. The opener's list shows the row all the same.
void tst_FormRecords::queryWithoutSave()
{
    QFETCH(int, place);
    Shop shop((Place(place)));
    sample::Form sampleForm = guestForm();
    sampleForm.processing.before(96).step<sample::NamedStep>(sample::NamedStep::Query, "ADD");
    sample::Form openerForm("Guests");
    openerForm.dataSources = {"SHOP"};
    openerForm.script.text = R"(
        var names;
        on 86() {
            var rows;
            var shop = GetDatabase(0);
            shop.execute("SELECT NAME FROM CUSTOMER WHERE CODE = '009'", rows);
            names = rows.at(0, 0);
        }
    )";
    TestForm opener(std::move(openerForm));
    shop.open(opener);
    TestForm form(std::move(sampleForm));
    shop.open(form);
    form.document->setParentDoc(opener.document);
    set(form, "CODE", "009");
    set(form, "NAME", "Kim");
    QCOMPARE(form.document->processEvent(0, 96), 1);
    form.document->closeModel();
    QCOMPARE(opener.value("names"), "Kim");
}

// The server keeps what a list has not read yet until the form closes.
void tst_FormRecords::cursorsOfFurtherDatabases()
{
    Shop shop(File);
    AppServer server;
    TestForm form(guestForm());
    DataSourceInfo *further = server.serve(*form.appSetting, AppServer::Xml, 1);
    shop.open(form);
    server.run("CREATE TABLE T (ID INTEGER)");
    const RequestInfo list(form.document->modelUID(), "", "LIST");
    QVERIFY(DbHandler(form.appSetting.get()).openCursor("SELECT ID FROM T", *further, list));
    form.document->closeModel();
    QVERIFY(server.last().address.contains("executeCloseModel"));
}

// The script's queries wait in the form's transaction on a server that speaks JSON. A file has none.
void tst_FormRecords::queryRolledBack()
{
    for (const Place place : {Json, File}) {
        Shop shop(place);
        sample::Form guests = guestForm();
        guests.script.text = R"(
            on 96() { form.11("ADD"); form.255.229(); }
            on 97() { form.11("ADD"); form.255.227(); form.255.228(); }
            on 98() { var shop = GetDatabase(0); shop.begin(); shop.execute("DELETE FROM ORDERS"); shop.rollBack(); }
        )";
        TestForm form(std::move(guests));
        AppServer server;
        if (place == File)
            server.serve(*form.appSetting, AppServer::Json, 1);
        shop.open(form);
        set(form, "CODE", "009");
        set(form, "NAME", "Kim");
        const QString count = "SELECT COUNT(*) FROM CUSTOMER WHERE CODE = '009'";
        form.document->onCallMsgHandler(96, {});
        QCOMPARE(shop.value(count), place == File ? "1" : "0");
        shop.run("DELETE FROM CUSTOMER WHERE CODE = '009'");
        form.document->onCallMsgHandler(97, {});
        QCOMPARE(shop.value(count), "1");
        form.document->onCallMsgHandler(98, {});
        QCOMPARE(shop.value("SELECT COUNT(*) > 0 FROM ORDERS"), place == File ? "0" : "1");
        QCOMPARE(alertText(), "");
    }
}

void tst_FormRecords::savedWithAnotherForm_data()
{
    QTest::addColumn<int>("event"); // of the opener
    QTest::addColumn<QString>("stored");
    QTest::newRow("the opener commits") << 197 << "1,1";
    QTest::newRow("the opener rolls back") << 198 << "0,0";
}

// A script can have a form save in the transaction of its opener.
void tst_FormRecords::savedWithAnotherForm()
{
    QFETCH(int, event);
    Shop shop(Json);
    addNotesWithParts(shop);
    sample::Form openerForm = guestForm();
    openerForm.script.text = R"(
        on 196() { form.11("ADD"); }
        on 197() { form.255.228(); }
        on 198() { form.255.229(); }
    )";
    TestForm opener(std::move(openerForm));
    shop.open(opener);
    set(opener, "CODE", "009");
    set(opener, "NAME", "Kim");
    opener.document->onCallMsgHandler(196, {});

    sample::Form notes = noteForm(sample::InputScndAttrib::Char, true);
    notes.script.text = "on 196() { form.255 = parent.255; }";
    TestForm form(std::move(notes));
    shop.open(form);
    form.document->setParentDoc(opener.document);
    form.document->onCallMsgHandler(196, {});
    set(form, "PART", "001");
    set(form, "MORE", "bad");
    QCOMPARE(saveAndKeep(form), -1); // its first table is written, and stays
    set(form, "MORE", "good");
    QCOMPARE(saveAndKeep(form), 1);
    form.document->closeModel();

    opener.document->onCallMsgHandler(event, {});
    QTEST(shop.value("SELECT (SELECT COUNT(*) FROM CUSTOMER WHERE CODE = '009') || ',' || COUNT(*) FROM NOTE"),
          "stored");
}

void tst_FormRecords::twoLists_data()
{
    QTest::addColumn<QList<int>>("pages"); // where the number and the lists stand
    QTest::addColumn<int>("lastPage");
    QTest::newRow("on the only page") << QList{0, 0, 0} << 0;
    QTest::newRow("before a further page") << QList{0, 0, 0} << 1;
    QTest::newRow("on two pages") << QList{0, 0, 1} << 1;
    QTest::newRow("on a page between others") << QList{0, 1, 1} << 2;
    QTest::newRow("before their record") << QList{1, 0, 0} << 1;
}

// An order has lines and payments. Both lists are loaded and saved with it, and deleted before it.
void tst_FormRecords::twoLists()
{
    using Record = sample::InputScndAttrib;
    QFETCH(QList<int>, pages);
    QFETCH(int, lastPage);
    sample::Form orders("Orders");
    orders.dataSources = {"SHOP"};
    for (int i = 0; i < lastPage; ++i)
        orders.addPage();
    auto &number = orders.add<sample::Input>("NO", {10, 10, 100, 42}, pages.takeFirst());
    orders.data.tie(number, {"HEAD", "NO", Record::Int, 3, Record::LoadField});
    Shop shop(File);
    shop.run("CREATE TABLE HEAD (NO INTEGER PRIMARY KEY)");
    shop.run("INSERT INTO HEAD VALUES (1), (2)");
    for (const QString &table : {QString("LINE"), QString("PAID")}) {
        const int page = pages.takeFirst();
        auto &item = orders.add<sample::Input>(table + "_ITEM", {10, 200, 100, 42}, page);
        auto &rows = orders.add<sample::ExtensionScroll>(table, {0, 200, 370, 60}, page);
        orders.data.tieRows(rows, {table, "SERIAL", Record::Int, 4, Record::LoadField});
        orders.data.relate(rows, number);
        orders.data.tie(item, {table, "ITEM"});
        rows.bind(item);
        shop.run("CREATE TABLE " + table + " (NO INTEGER, SERIAL INTEGER, ITEM TEXT)");
        shop.run("INSERT INTO " + table + " VALUES (1, 1, 'old'), (2, 1, 'other')");
        shop.run("CREATE TRIGGER HAS_" + table + " BEFORE DELETE ON HEAD WHEN EXISTS (SELECT 1 FROM " + table +
                 " WHERE NO = OLD.NO) BEGIN SELECT RAISE(ABORT, 'It has rows'); END");
    }
    TestForm form(std::move(orders));
    shop.open(form);
    set(form, "NO", "1");
    form.document->DBIO(true, 0, nullptr, nullptr);
    for (const char *table : {"LINE", "PAID"}) {
        RowScroll *rows = form.find<CAtom>(table)->asRowScroll();
        QCOMPARE(rows->getData(0, QString(table) + "_ITEM", false), "old");
        rows->setData("new", 0, 1, true);
    }
    const QString stored =
        "SELECT (SELECT group_concat(ITEM) FROM LINE) || ' ' || (SELECT group_concat(ITEM) FROM PAID)";
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(shop.value(stored), "new,other new,other");
    QVERIFY(form.document->DBIO(false, 3, nullptr, nullptr) != -1);
    QCOMPARE(shop.value(stored), "other other");
    QCOMPARE(shop.value("SELECT group_concat(NO) FROM HEAD"), "2");
}

static const TestCase s_case = testCase<tst_FormRecords>();

#include "tst_FormRecords.moc"
