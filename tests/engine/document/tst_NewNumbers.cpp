#include "RecordForms.h"
#include "engine/data/DBMaster.h"
#include "engine/data/RecordOperation.h"
#include "platform/io/Bundle.h"
#include "support/TestCase.h"

// Forms that find the numbers of their new records by themselves.
class tst_NewNumbers : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerRecordWidgets(); }
    void newKeys_data() { addPlaces(); }
    void newKeys();
    void longTextStays_data() { addPlaces(); }
    void longTextStays();
    void numberOfTheServer_data() { addServers(); }
    void numberOfTheServer();
    void keyWithAQuote_data() { addServers(); }
    void keyWithAQuote();
    void numberInAGroup();
    void numberBeginsLikeItsPrefix();
    void numberThatIsNoKey();
    void numberThatOnlyShows();
    void deletedBeforeItsSave();
    void numberNotReceived_data() { addServers(); }
    void numberNotReceived();
};

// Two forms have the same number for their new records.
void tst_NewNumbers::newKeys()
{
    QFETCH(int, place);
    using Record = sample::InputScndAttrib;
    for (Record::Type type : {Record::Char, Record::Int}) {
        const bool isText = type == Record::Char;
        Shop shop(place);
        shop.run(isText ? "CREATE TABLE NOTE (NO TEXT PRIMARY KEY, BODY TEXT)"
                        : "CREATE TABLE NOTE (NO INTEGER PRIMARY KEY, BODY TEXT)");
        shop.run(isText ? "INSERT INTO NOTE VALUES ('N-008', 'old')" : "INSERT INTO NOTE VALUES (8, 'old')");
        shop.setKeyPrefix(isText ? "N-" : "");
        TestForm first(noteForm(type));
        shop.open(first);
        TestForm second(noteForm(type));
        shop.open(second);
        QCOMPARE(text(first, "NO"), isText ? "N-009" : "9");
        QCOMPARE(text(second, "NO"), isText ? "N-009" : "9");
        QCOMPARE(text(second, "BODY"), "");
        second.find<Input>("BODY")->setContentString("two", true);
        QCOMPARE(saveAndKeep(second), 1);
        first.find<Input>("BODY")->setContentString("one", true);
        QCOMPARE(saveAndKeep(first), 1);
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

// A long text stays on the screen for the record with the next number. A statement of its own writes it.
void tst_NewNumbers::longTextStays()
{
    using Record = sample::InputScndAttrib;
    QFETCH(int, place);
    Shop shop(place);
    addNotesWithParts(shop);
    shop.run("ALTER TABLE NOTE ADD STORY TEXT");
    sample::Form notes = noteForm();
    notes.data.tie(notes.add<sample::Input>("STORY"), {"NOTE", "STORY", Record::Text, 0, Record::NotSaved});
    TestForm form(std::move(notes));
    shop.open(form);
    set(form, "STORY", "long");
    for (int note = 0; note < 2; ++note)
        QCOMPARE(form.document->DBIO(false, RecordOperation::SaveAndNumber, nullptr, nullptr), 1);
    QCOMPARE(shop.value("SELECT group_concat(NO || STORY) FROM NOTE"), "N-001long,N-002long");
}

// The form leaves it to the database to number its records, and goes on with the one that it has saved.
void tst_NewNumbers::numberOfTheServer()
{
    using Record = sample::InputScndAttrib;
    QFETCH(int, place);
    sample::Form notes = noteForm(Record::Int);
    dynamic_cast<sample::Input &>(*notes.page().widgets[0]).attrib.dataFlags = Record::LoadField | Record::AutoIncrease;
    Shop shop(place);
    shop.run("CREATE TABLE NOTE (NO INTEGER PRIMARY KEY, BODY TEXT)");
    shop.run("INSERT INTO NOTE VALUES (8, 'old')");
    TestForm form(std::move(notes));
    shop.open(form);
    for (const char *body : {"new", "changed"}) {
        set(form, "BODY", body);
        QCOMPARE(saveAndKeep(form), 1);
        QCOMPARE(text(form, "NO"), "9");
    }
    QCOMPARE(shop.value("SELECT group_concat(NO || BODY) FROM NOTE"), "8old,9changed");
}

// The server is not asked to raise such a key, and what it answers is the number of the row.
void tst_NewNumbers::keyWithAQuote()
{
    using Record = sample::InputScndAttrib;
    QFETCH(int, place);
    sample::Form notes = noteForm(Record::Char, false, "");
    dynamic_cast<sample::Input &>(*notes.page().widgets[0]).attrib.dataFlags = Record::LoadField | Record::AutoIncrease;
    Shop shop(place);
    addNotesWithParts(shop);
    TestForm form(std::move(notes));
    shop.open(form);
    set(form, "NO", "O'1");
    for (const char *body : {"new", "changed"}) {
        set(form, "BODY", body);
        QCOMPARE(saveAndKeep(form), 1);
    }
    QCOMPARE(shop.value("SELECT group_concat(NO || BODY) FROM NOTE"), "O'1changed");
}

// A new record stays new when the user chooses another group for it.
void tst_NewNumbers::numberInAGroup()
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

void tst_NewNumbers::numberBeginsLikeItsPrefix()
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

// Raising a number that is no key would never make the record differ from the one with the same load field.
void tst_NewNumbers::numberThatIsNoKey()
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
    form.find<Input>("WHO")->setInsertMode(SqlKind::Insert);
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(shop.value("SELECT group_concat(WHO || NO) FROM VISIT"), "Kim1,Kim2");
}

// It belongs to no record of the form, but to a column that the form does not load.
void tst_NewNumbers::numberThatOnlyShows()
{
    sample::Form notes("Notes");
    notes.dataSources = {"SHOP"};
    sample::InputAttrib &number = notes.add<sample::Input>("NEXT").attrib;
    number.table = "NOTE";
    number.field = "NO";
    number.type = sample::InputScndAttrib::Int;
    number.dataFlags = NumberedKey;
    Shop shop(File);
    shop.run("CREATE TABLE NOTE (NO INTEGER PRIMARY KEY)");
    shop.run("INSERT INTO NOTE VALUES (8)");
    TestForm form(std::move(notes));
    shop.open(form);
    QCOMPARE(text(form, "NEXT"), "9");
}

// Somebody else has saved a note under the number that the new one shows. That one is not to be deleted.
void tst_NewNumbers::deletedBeforeItsSave()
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

// The first number would belong to an old record. The save asks again.
void tst_NewNumbers::numberNotReceived()
{
    QFETCH(int, place);
    Shop shop(place);
    shop.run("CREATE TABLE NOTE (NO TEXT PRIMARY KEY, BODY TEXT)");
    shop.run("INSERT INTO NOTE VALUES ('N-008', 'old')");
    shop.setKeyPrefix("N-");
    TestForm form(noteForm());
    shop.server->TestServer::die();
    shop.open(form);
    QCOMPARE(text(form, "NO"), "");
    form.find<Input>("BODY")->setContentString("new", true);
    QCOMPARE(saveAndKeep(form), -1);
    tap(form, "SAVE");
    QCOMPARE(alertOfDeadServer(shop), plat::Bundle::text("Data not received"));
    tap(form, "SAVE");
    QCOMPARE(shop.value("SELECT group_concat(NO || BODY) FROM NOTE"), "N-008old,N-009new");
}

static const TestCase s_case = testCase<tst_NewNumbers>();

#include "tst_NewNumbers.moc"
