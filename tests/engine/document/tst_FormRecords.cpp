#include "RecordForms.h"
#include "engine/data/DBMaster.h"
#include "engine/data/RecordOperation.h"
#include "engine/data/query/DocQueryMgr.h"
#include "engine/widget/Information.h"
#include "engine/widget/action/ActionJobs.h"
#include "engine/widget/action/ActionType.h"
#include "engine/widget/action/CodeScanner.h"
#include "foundation/io/SqliteLib.h"
#include "foundation/values/CVarArrayX.h"
#include "samples/customers/Customers.h"
#include "support/DeviceFiles.h"
#include "support/TestCase.h"

#include <thread>

// The record of a form, from the buttons to the database.
class tst_FormRecords : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerRecordWidgets(); }
    void customers_data();
    void customers();
    void choicesBeforeTheKey();
    void rowsBeforeTheKey();
    void keyEnteredLast_data() { addPlaces(); }
    void keyEnteredLast();
    void emptiedByAScript_data() { addPlaces(); }
    void emptiedByAScript();
    void loadedByAScript();
    void endOfSaveGoesOn_data();
    void endOfSaveGoesOn();
    void changedAfterSave_data() { addPlaces(); }
    void changedAfterSave();
    void rowChangedAfterSave_data();
    void rowChangedAfterSave();
    void savedAfterDeletion_data() { addPlaces(); }
    void savedAfterDeletion();
    void keyFromAScanner();
    void keyFromAStep_data();
    void keyFromAStep();
    void keyEmptiedByAStep();
    void sameKeyFromAStep();
    void keyFromAFormula();
    void keyFromAnotherForm();
    void keyOfTwoFields();
    void secondFieldFromAFormula();
    void fieldWithPrefix_data();
    void fieldWithPrefix();
    void valueBeginsLikeItsPrefix();
    void workedOutByTheLoad_data();
    void workedOutByTheLoad();
    void totalAboveItsSums();
    void untouchedColumns_data() { addPlaces(); }
    void untouchedColumns();
    void oldForm_data() { addPlaces(); }
    void oldForm();
    void stepAfterRefusedSave();
    void twoForms_data();
    void twoForms();
    void busyFile();
    void dayAfterDeletion();
    void modeAfterSave_data() { addPlaces(); }
    void modeAfterSave();
    void handedOver_data();
    void handedOver();
    void formulaOfTheNewRecord_data();
    void formulaOfTheNewRecord();
    void twoLists_data();
    void twoLists();
};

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
    Shop shop(place, dbKind);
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
    QCOMPARE(text(form, "CODE"), "004");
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

// Choices that are emptied are not empty: they show their default.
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
    form.document->DBIO(true, RecordOperation::Next, nullptr, nullptr); // there is none without a key
    type(form, "NO", "7");
    QVERIFY(saveAndKeep(form) != -1);
    QCOMPARE(shop.value("SELECT NO || ITEM FROM LINE"), "7tea");
}

void tst_FormRecords::keyEnteredLast()
{
    QFETCH(int, place);
    Shop shop(place);
    sample::Form customers = sample::customerForm();
    customers.add<sample::Input>("BARE");
    TestForm form(std::move(customers));
    shop.open(form);
    form.find<CAtom>("BARE")->setAttrib(nullptr);
    tap(form, "NEW");
    type(form, "NAME", "Ito");
    type(form, "WANTED", "no column");
    // Nobody has the first code, and then the form finds one: the name belongs to the new customer.
    for (const auto &[typed, code] : {std::pair("040", "040"), {"", "004"}}) {
        type(form, "CODE", typed);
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

// What is entered then is a new record, whether the script did it after a save or while another record showed.
void tst_FormRecords::emptiedByAScript()
{
    QFETCH(int, place);
    Shop shop(place);
    addNotesWithParts(shop);
    shop.run("INSERT INTO NOTE VALUES ('N-001', 'one')");
    sample::Form notes = noteForm();
    notes.script.text = "on 41() { form.273(); }";
    TestForm form(std::move(notes));
    shop.open(form);
    for (const char *body : {"two", "three"}) {
        type(form, "BODY", body);
        QCOMPARE(saveAndKeep(form), 1);
        QCOMPARE(text(form, "NO") + text(form, "BODY"), ""); // the next save finds a number
    }
    type(form, "NO", "001");
    QCOMPARE(text(form, "BODY"), "one");
    VariantX none;
    form.document->action(-1, 273, CVarArrayX::arguments({}), none);
    type(form, "BODY", "four");
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(shop.value("SELECT group_concat(NO || BODY) FROM NOTE"), "N-001one,N-002two,N-003three,N-004four");
}

// The key finds the last record by itself, also when a script has just emptied the form.
void tst_FormRecords::loadedByAScript()
{
    Shop shop(File);
    addLines(shop);
    TestForm form(lineForm());
    shop.open(form);
    VariantX none;
    form.document->action(-1, 273, CVarArrayX::arguments({}), none);
    QCOMPARE(text(form, "NO") + text(form, "ITEM"), "");
    form.document->action(-1, 346, CVarArrayX::arguments({}), none);
    QCOMPARE(text(form, "NO") + text(form, "ITEM"), "2tea");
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
    Shop shop(place);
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

// What the handler of a save changes belongs to the next one.
void tst_FormRecords::changedAfterSave()
{
    QFETCH(int, place);
    Shop shop(place);
    addLines(shop);
    sample::Form lines = lineForm();
    lines.script.text = R"(
        var done = 0;
        on 41() { if (done == 0) { done = 1; ITEM.value = ""; STORY.value = "more"; } }
    )";
    TestForm form(std::move(lines));
    shop.open(form);
    set(form, "ITEM", "rum");
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(linesOf(shop), "milk 1*1=1 first, rum 2*3=6 old");
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(linesOf(shop), "milk 1*1=1 first,  2*3=6 more");
}

void tst_FormRecords::rowChangedAfterSave_data()
{
    QTest::addColumn<int>("place");
    QTest::addColumn<QString>("script");
    QTest::addColumn<QString>("stored"); // by the next save
    for (const auto &[place, where] : {std::pair(File, "file"), {Json, "JSON"}, {Xml, "XML"}}) {
        const auto row = [&](const char *name, const char *script, const char *stored) {
            QTest::addRow("%s, %s", name, where) << int(place) << script << stored;
        };
        row("another value", R"("ITEM"[0].value = "gin";)", "gin,milk,cups");
        row("a changed row is deleted", "LINES.379(0);", "milk,cups");
        row("a new row is deleted", "LINES.379(1);", "rum,milk");
    }
}

void tst_FormRecords::rowChangedAfterSave()
{
    QFETCH(int, place);
    QFETCH(QString, script);
    QFETCH(QString, stored);
    Shop shop(place);
    sample::Form orders = orderWithLines(shop, "(1, 1, 'tea'), (2, 1, 'milk')");
    orders.script.text = "var done = 0; on 41() { if (done == 0) { done = 1; " + script + " } }";
    TestForm form(std::move(orders));
    shop.open(form);
    type(form, "NO", "1");
    RowScroll *lines = form.find<CAtom>("LINES")->asRowScroll();
    lines->setContentString("rum", "ITEM", 0);
    lines->setContentString("cups", "ITEM", 1);
    for (const QString &items : {QString("rum,milk,cups"), stored}) {
        QVERIFY(saveAndKeep(form) != -1);
        QCOMPARE(shop.value("SELECT group_concat(ITEM) FROM LINE"), items);
    }
}

// The event that ends a deletion writes a note of its own. That is no further one to delete.
void tst_FormRecords::savedAfterDeletion()
{
    QFETCH(int, place);
    Shop shop(place);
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
             place == File ? "N-002two" : "N-002two,N-003gone"); // on a file the number is taken
}

// The record of the scanned key shows. Else a save would write the values of the one before into it.
void tst_FormRecords::keyFromAScanner()
{
    sample::Form customers = sample::customerForm();
    customers.add<sample::Action>("SCAN", {20, 700, 200, 60}).attrib.refName = "CODE";
    sample::setFormula(customers.add<sample::Input>("AGAIN").attrib, "CODE", "CODE");
    Shop shop(File);
    TestForm form(std::move(customers));
    shop.open(form);
    feedDevice("pictures/1.png", ""); // the device has a camera
    ActionJobs::readCode(*form.find<Action>("SCAN"));
    form.bench.step(1);
    auto *scanner = dynamic_cast<CodeScanner *>(form.screen.screen()->presented());
    QVERIFY(scanner);
    scanner->onCode("001");
    QCOMPARE(text(form, "NAME"), "O'Neil");
    QCOMPARE(text(form, "AGAIN"), "001");
}

void tst_FormRecords::keyFromAStep_data()
{
    QTest::addColumn<QString>("key");
    QTest::addColumn<bool>("isQuery"); // which brings a price, too
    QTest::addColumn<QString>("stored");
    QTest::newRow("a property") << "1" << false << "milk 1*1=1 first, tea 2*3=6 old";
    QTest::newRow("a query") << "1" << true << "milk 10*1=10 first, tea 2*3=6 old";
    QTest::newRow("a query, for a new record") << "3" << true << "milk 1*1=1 first, tea 2*3=6 old,  10*0=0 ";
}

// Nothing of the last line, which shows before, must get under that key.
void tst_FormRecords::keyFromAStep()
{
    QFETCH(QString, key);
    QFETCH(bool, isQuery);
    sample::Form lines = lineForm();
    const auto find = std::make_shared<sample::Query>("FIND");
    const auto table = std::make_shared<sample::SqlTable>("OFFER");
    table->fields = {std::make_shared<sample::SqlField>("NO", "NO"),
                     std::make_shared<sample::SqlField>("PRICE", "PRICE")};
    find->fieldIndexes = {lines.page().widgets[0]->fieldIndex, lines.page().widgets[2]->fieldIndex};
    find->statement.tables = {table};
    lines.data.add(find);
    sample::Entry &entry = lines.processing.before(96);
    if (isQuery)
        entry.step<sample::NamedStep>(sample::NamedStep::Query, "FIND");
    else
        entry.step<sample::WidgetStep>("NO", 203).input = key;
    Shop shop(File);
    addLines(shop);
    shop.run("CREATE TABLE OFFER AS SELECT " + key + " NO, 10 PRICE");
    TestForm form(std::move(lines));
    shop.open(form);
    QCOMPARE(text(form, "ITEM"), "tea");
    form.document->processEvent(0, 96);
    QCOMPARE(text(form, "NO"), key);
    QCOMPARE(saveAndKeep(form), 1);
    QTEST(linesOf(shop), "stored");
}

// Then there is nothing to load, and the next step runs. A step before the form opens leaves the load to the form.
void tst_FormRecords::keyEmptiedByAStep()
{
    sample::Form lines = lineForm();
    static_cast<sample::Input &>(*lines.page().widgets[0]).attrib.dataFlags = sample::InputScndAttrib::LoadField;
    lines.processing.before(68).step<sample::WidgetStep>("NO", 203).input = "2";
    sample::Entry &entry = lines.processing.before(96);
    entry.step<sample::WidgetStep>("NO", 203).input = "\"\"";
    entry.step<sample::WidgetStep>("ITEM", 203).input = "\"rum\"";
    Shop shop(Json);
    addLines(shop);
    TestForm form(std::move(lines));
    shop.open(form);
    QCOMPARE(text(form, "ITEM"), "tea");
    QCOMPARE(shop.server->requests().size(), 2); // for the line and its long text
    QCOMPARE(form.document->processEvent(0, 96), 1);
    QCOMPARE(text(form, "NO") + text(form, "ITEM") + text(form, "STORY"), "rum");
}

// The database fills its keys up with blanks. A step that names the record which shows loads nothing.
void tst_FormRecords::sameKeyFromAStep()
{
    sample::Form notes = noteForm(sample::InputScndAttrib::Char, false, "");
    notes.processing.before(96).step<sample::WidgetStep>("NO", 203).input = "\"K\"";
    Shop shop(File);
    shop.run("CREATE TABLE NOTE (NO TEXT COLLATE RTRIM PRIMARY KEY, BODY TEXT)");
    shop.run("INSERT INTO NOTE VALUES ('K  ', 'old')");
    TestForm form(std::move(notes));
    shop.open(form);
    type(form, "NO", "K");
    QCOMPARE(text(form, "BODY"), "old");
    set(form, "BODY", "typed");
    form.document->processEvent(0, 96);
    QCOMPARE(text(form, "BODY"), "typed");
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

// A key from another form loads its record, and values without a column stay.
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

// The second field may be empty. The form walks by it, one record at a time.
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
    Shop shop(Json);
    shop.run("CREATE TABLE LINE (NO INTEGER, ROW INTEGER, ITEM TEXT)");
    shop.run("INSERT INTO LINE VALUES (1, 1, 'a'), (1, 2, 'b'), (1, 3, 'c'), (2, 4, 'd'), (3, NULL, 'e')");
    TestForm form(std::move(lines));
    shop.open(form);
    for (const auto &[key, value, item] : {std::tuple("NO", "3", "e"), {"NO", "1", ""}, {"ROW", "1", "a"}}) {
        type(form, key, value);
        QCOMPARE(text(form, "ITEM"), item);
    }
    QCOMPARE(form.document->DBIO(true, 2, nullptr, nullptr), 1);
    QCOMPARE(text(form, "ITEM"), "b");
    QCOMPARE(form.document->DBIO(true, 2, nullptr, nullptr), 1);
    QCOMPARE(text(form, "ITEM"), "c");
    QCOMPARE(form.document->DBIO(true, 2, nullptr, nullptr), 0);
    QCOMPARE(text(form, "ITEM"), "c");
}

// The load of a record may change the key: then the record of the new key shows, or a save would replace its values.
void tst_FormRecords::secondFieldFromAFormula()
{
    using Record = sample::InputScndAttrib;
    sample::Form lines("Lines");
    lines.dataSources = {"SHOP"};
    lines.data.tie(lines.add<sample::Input>("NO", {20, 20, 200, 60}),
                   {"LINE", "NO", Record::Int, 3, Record::LoadField});
    auto &row = lines.add<sample::Input>("ROW", {20, 100, 200, 60});
    lines.data.tie(row, {"LINE", "ROW", Record::Int, 3, Record::LoadField});
    sample::setFormula(row.attrib, "NO", "NO");
    lines.data.tie(lines.add<sample::Input>("ITEM", {20, 180, 200, 60}), {"LINE", "ITEM"});
    Shop shop(File);
    shop.run("CREATE TABLE LINE (NO INTEGER, ROW INTEGER, ITEM TEXT)");
    shop.run("INSERT INTO LINE VALUES (3, 2, 'tea'), (3, 3, 'milk')");
    TestForm form(std::move(lines));
    shop.open(form);
    for (const char *number : {"2", "3"})
        type(form, "NO", number);
    QCOMPARE(text(form, "ROW") + text(form, "ITEM"), "3milk");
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
    Shop shop(place);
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
    QCOMPARE(text(form, "DOUBLE"), type == sample::InputScndAttrib::Int ? "30" : "$15$15");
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

// The form shows less of the columns than the database holds.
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
    Shop shop(place);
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

// Its queries don't list the fields that they fill.
void tst_FormRecords::oldForm()
{
    QFETCH(int, place);
    Shop shop(place);
    addLines(shop);
    sample::Form lines = lineForm();
    lines.versions["__DQM"] = 100;
    TestForm form(std::move(lines));
    shop.open(form);
    set(form, "ITEM", "rum");
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(linesOf(shop), "milk 1*1=1 first, rum 2*3=6 old");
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

// Both forms have loaded the same record from a file of this device.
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

// After a deletion the form shows today, and what has been written today.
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
    Shop shop(place);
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
        type(form, "ROW", "50"); // a row that is not stored, of the same order
        QCOMPARE(text(form, "HEAD") + text(form, "ITEM"), "17");
    }
    QTEST(shop.value("SELECT group_concat(ifnull(HEAD, '') || ' ' || ifnull(ROW, '') || ITEM) FROM LINE"), "stored");
}

void tst_FormRecords::formulaOfTheNewRecord_data()
{
    using Record = sample::InputScndAttrib;
    QTest::addColumn<unsigned>("key");
    QTest::newRow("typed key") << unsigned(Record::LoadField);
    QTest::newRow("numbered key") << NumberedKey;
}

// The formula reads a date that begins with today, and that nobody has to touch.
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

void tst_FormRecords::twoLists_data()
{
    QTest::addColumn<QList<int>>("pages"); // where the number and the lists stand
    QTest::addColumn<int>("lastPage");
    QTest::addColumn<int>("deleted"); // what the last page answers to a deletion
    QTest::newRow("on the only page") << QList{0, 0, 0} << 0 << 1;
    QTest::newRow("before a further page") << QList{0, 0, 0} << 1 << 1;
    QTest::newRow("on two pages") << QList{0, 0, 1} << 1 << 2;
    QTest::newRow("on a page between others") << QList{0, 1, 1} << 2 << 1;
    QTest::newRow("before their record") << QList{1, 0, 0} << 1 << 1;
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
    QTEST(form.document->DBIO(false, 3, nullptr, nullptr), "deleted");
    QCOMPARE(shop.value(stored), "other other");
    QCOMPARE(shop.value("SELECT group_concat(NO) FROM HEAD"), "2");
}

static const TestCase s_case = testCase<tst_FormRecords>();

#include "tst_FormRecords.moc"
