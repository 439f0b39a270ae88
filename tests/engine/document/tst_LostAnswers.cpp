#include "RecordForms.h"
#include "engine/data/DBMaster.h"
#include "engine/data/RecordOperation.h"
#include "engine/document/page/LightDMTView.h"
#include "foundation/values/CVarArrayX.h"
#include "samples/widgets/Shapes.h"
#include "support/TestCase.h"

namespace {

using enum RecordOperation::Operation;

// Hears when the form's page is written, before the transaction ends.
struct Listener : CAtom
{
    bool saveEnding(int) override
    {
        if (const auto call = std::exchange(written, nullptr))
            call();
        return true;
    }
    std::function<void()> written;
};

void refuseCommit(Shop &shop, TestForm &form)
{
    const auto listener = std::make_shared<Listener>();
    listener->written = [&shop] { shop.server->failNext("No"); };
    form.document->getFirstView()->getAtomList()->addTail(listener);
}

// Notes with their second parts, and a button for each thing that one does with them.
sample::Form notesWithButtons()
{
    sample::Form notes = noteForm(sample::InputScndAttrib::Char, true, "");
    notes.add<sample::Action>("DELETE", {20, 420, 200, 60}).attrib.action = sample::ActionAttrib::Delete;
    return notes;
}

// The handler runs when the note has been written.
struct NewNote : TestForm
{
    NewNote(Shop &shop, const QString &handler) : TestForm(notes(handler))
    {
        addNotesWithParts(shop);
        shop.open(*this);
        set(*this, "BODY", "one");
    }
    static sample::Form notes(const QString &handler)
    {
        sample::Form notes = noteForm();
        notes.script.text = "on 41() { " + handler + " }";
        return notes;
    }
};

// The caret stays in the field.
void typeOnly(TestForm &form, const QString &name, const QString &value)
{
    form.bench.step(1);
    form.bench.tap(form.find<Input>(name)->VxTextView());
    plat::Screen::selectAll();
    form.bench.type(value);
}

int operate(TestForm &form, int operation)
{
    return form.document->DBIO(false, operation, nullptr, nullptr);
}

// Whoever gets no answer tells so once, and the server goes on after that.
void answerAlert(Shop &shop)
{
    QVERIFY(!alertText().isEmpty());
    alertOfDeadServer(shop);
    QCOMPARE(alertText(), "");
}

} // namespace

// Requests that a server does not answer, whether it has done them or not. The screen never tells anything else than
// the database.
class tst_LostAnswers : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerRecordWidgets(); }
    void keyBeforeAButton_data();
    void keyBeforeAButton();
    void keyBeforeAnEvent_data();
    void keyBeforeAnEvent();
    void messageAfterTheNotice();
    void twoKeys_data() { addServers(); }
    void twoKeys();
    void insertedWithoutAnswer_data();
    void insertedWithoutAnswer();
    void linesWithoutAnswer_data() { addServers(); }
    void linesWithoutAnswer();
    void deletedLineWithoutAnswer_data() { addServers(); }
    void deletedLineWithoutAnswer();
    void keyAfterALostSave();
    void numberTakenMeanwhile_data();
    void numberTakenMeanwhile();
    void orderTakenMeanwhile();
    void deletedWithoutAnswer_data() { addServers(); }
    void deletedWithoutAnswer();
    void deletionHalfDone();
    void nextRecordBeforeTheCommit_data();
    void nextRecordBeforeTheCommit();
    void committedByTheHandler();
    void transactionOfTheHandler();
    void closedByTheHandler_data();
    void closedByTheHandler();
    void rolledBackByTheHandler();
    void closedAfterARollback();
    void fileBesideAServer();
};

void tst_LostAnswers::keyBeforeAButton_data()
{
    QTest::addColumn<int>("place");
    QTest::addColumn<QString>("key");
    QTest::addColumn<QString>("button");
    for (const auto &[place, where] : {std::pair(Json, "JSON"), {Xml, "XML"}}) {
        for (const char *key : {"NO", "PART"}) {
            for (const char *button : {"SAVE", "DELETE", ""})
                QTest::addRow("%s, %s, %s", where, key, *button ? button : "a script saves")
                    << int(place) << key << button;
        }
    }
}

// The user types another key and goes on at once. The button must not act on the record that comes back.
void tst_LostAnswers::keyBeforeAButton()
{
    QFETCH(int, place);
    QFETCH(QString, key);
    QFETCH(QString, button);
    Shop shop(place);
    addNotesWithParts(shop);
    shop.run("INSERT INTO NOTE VALUES ('001', 'one'), ('002', 'two')");
    shop.run("INSERT INTO PART VALUES ('001', 'more'), ('002', 'less')");
    const QString stored = "SELECT group_concat(NOTE.NO || BODY || MORE) FROM NOTE, PART WHERE NOTE.NO = PART.NO";
    TestForm form(notesWithButtons());
    shop.open(form);
    type(form, "NO", "001");
    type(form, "PART", "001");
    type(form, "BODY", "new");

    typeOnly(form, key, "002");
    shop.server->TestServer::die();
    if (button.isEmpty())
        QCOMPARE(saveAndKeep(form), -1);
    else
        tap(form, button);
    answerAlert(shop);
    QCOMPARE(shop.value(stored), "001onemore,002twoless");
    QCOMPARE(text(form, "NO") + text(form, "BODY") + text(form, "PART") + text(form, "MORE"), "001new001more");

    tap(form, "SAVE");
    QCOMPARE(alertText(), "");
    QCOMPARE(shop.value(stored), "001newmore,002twoless");
}

void tst_LostAnswers::keyBeforeAnEvent_data()
{
    QTest::addColumn<QString>("script");
    QTest::addColumn<QString>("tapped");
    QTest::newRow("the end of the search sets the focus") << "on 42() { BODY.344(); }"
                                                          << "DELETE";
    QTest::newRow("so does the end of the edit") << "on NO.56() { BODY.344(); }"
                                                 << "DELETE";
    QTest::newRow("a shape's script deletes") << "on SHAPE.53() { DELETE.584(); }"
                                              << "SHAPE";
    QTest::newRow("a shape's script saves") << "on SHAPE.53() { SAVE.289(); }"
                                            << "SHAPE";
}

// What the form's own events do meanwhile does not make the lost answer a good one.
void tst_LostAnswers::keyBeforeAnEvent()
{
    QFETCH(QString, script);
    QFETCH(QString, tapped);
    Shop shop(Json);
    addNotesWithParts(shop);
    shop.run("INSERT INTO NOTE VALUES ('001', 'one'), ('002', 'two')");
    sample::Form notes = notesWithButtons();
    notes.add<sample::Square>("SHAPE", {20, 500, 200, 60});
    notes.script.text = script;
    TestForm form(std::move(notes));
    shop.open(form);
    type(form, "NO", "001");
    type(form, "BODY", "new");
    typeOnly(form, "NO", "002");
    shop.server->TestServer::die();
    form.bench.tap(form.find<CAtom>(tapped)->getAtomView());
    form.bench.step(1);
    answerAlert(shop);
    QCOMPARE(shop.value("SELECT group_concat(NO || BODY) FROM NOTE"), "001one,002two");
}

// The user goes on after the notice. What a script saves then is no part of the tap that got no answer.
void tst_LostAnswers::messageAfterTheNotice()
{
    Shop shop(Json);
    addNotesWithParts(shop);
    shop.run("INSERT INTO NOTE VALUES ('001', 'one'), ('002', 'two')");
    TestForm form(notesWithButtons());
    shop.open(form);
    type(form, "NO", "001");
    typeOnly(form, "NO", "002");
    shop.server->TestServer::die();
    form.bench.tap(form.find<Input>("BODY")->VxTextView());
    answerAlert(shop);
    typeOnly(form, "BODY", "new");
    plat::show({.text = "Ten minutes left"});
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(shop.value("SELECT group_concat(NO || BODY) FROM NOTE"), "001new,002two");
}

// One statement brings what both keys name.
void tst_LostAnswers::twoKeys()
{
    using Record = sample::InputScndAttrib;
    QFETCH(int, place);
    sample::Form rooms("Rooms");
    rooms.dataSources = {"SHOP"};
    for (const auto &[name, top] : {std::pair("HOUSE", 20), {"NO", 100}})
        rooms.data.tie(rooms.add<sample::Input>(name, {20, top, 200, 60}),
                       {"ROOM", name, Record::Char, 3, Record::LoadField});
    rooms.data.tie(rooms.add<sample::Input>("GUEST", {20, 180, 200, 60}), {"ROOM", "GUEST"});
    Shop shop(place);
    shop.run("CREATE TABLE ROOM (HOUSE TEXT, NO TEXT, GUEST TEXT, PRIMARY KEY (HOUSE, NO))");
    shop.run("INSERT INTO ROOM VALUES ('A', '1', 'Kim')");
    TestForm form(std::move(rooms));
    shop.open(form);
    type(form, "HOUSE", "A");
    shop.server->forget();
    type(form, "NO", "1");
    QCOMPARE(text(form, "GUEST"), "Kim");
    QCOMPARE(shop.server->requests().size(), 1); // the answer to a second one might be lost
}

void tst_LostAnswers::insertedWithoutAnswer_data()
{
    QTest::addColumn<int>("place");
    QTest::addColumn<bool>("isTyped");
    QTest::addColumn<bool>("isStored");
    for (const auto &[place, where] : {std::pair(Json, "JSON"), {Xml, "XML"}}) {
        for (const bool isTyped : {false, true}) {
            for (const bool isStored : {false, true}) {
                QTest::addRow("%s, %s, %s", where, isTyped ? "a typed key" : "a number",
                              isStored ? "stored" : "not stored")
                    << int(place) << isTyped << isStored;
            }
        }
    }
}

// The notice says that the note is not saved. The user saves again, changes it or deletes it.
void tst_LostAnswers::insertedWithoutAnswer()
{
    QFETCH(int, place);
    QFETCH(bool, isTyped);
    QFETCH(bool, isStored);
    for (const int next : {SaveAndKeep, Delete}) {
        Shop shop(place);
        addNotesWithParts(shop);
        shop.run("ALTER TABLE NOTE ADD DAY TEXT");
        sample::Form notes = noteForm();
        notes.data.tie(notes.add<sample::Input>("DAY", {20, 180, 200, 60}),
                       {"NOTE", "DAY", sample::InputScndAttrib::DateTime, 20});
        TestForm form(std::move(notes));
        shop.open(form);
        set(form, "DAY", "20261229101500"); // the database writes it in another way
        if (isTyped)
            type(form, "NO", "007");
        const QString key = text(form, "NO");
        set(form, "BODY", "one");
        if (isStored)
            shop.server->dieNext(place == Json ? 2 : 1); // with the answer to the commit
        else
            shop.server->TestServer::die();
        QCOMPARE(saveAndKeep(form), -1);
        answerAlert(shop);
        QCOMPARE(shop.value("SELECT COUNT(*) FROM NOTE"), isStored ? "1" : "0");
        QCOMPARE(text(form, "NO") + text(form, "BODY"), key + "one");

        set(form, "BODY", "two");
        if (isStored) {
            shop.server->TestServer::die();
            QCOMPARE(operate(form, Delete), -1);
            answerAlert(shop);
        }
        if (isStored && place == Json) { // the commit undoes the deletion
            shop.server->breakRequest(AppServer::Refuses, 1);
            QCOMPARE(operate(form, Delete), -1);
            plat::answer(0);
        }
        QVERIFY(operate(form, next) != -1);
        QCOMPARE(alertText(), "");
        QCOMPARE(shop.value("SELECT group_concat(NO || BODY) FROM NOTE"), next == Delete ? "" : key + "two");
    }
}

// The server has the new order with its lines. Then the user changes one of them and adds another.
void tst_LostAnswers::linesWithoutAnswer()
{
    QFETCH(int, place);
    Shop shop(place);
    TestForm form(orderWithLines(shop));
    shop.open(form);
    type(form, "NO", "7");
    RowScroll *lines = form.find<CAtom>("LINES")->asRowScroll();
    const auto enter = [lines](int first, const QStringList &items) {
        for (int i = 0; i < items.size(); ++i)
            lines->setContentString(items[i], "ITEM", first + i);
    };
    const auto deleteRow = [&form](int row) {
        VariantX unused;
        form.find<CAtom>("LINES")->action(379, CVarArrayX::arguments({row}), unused);
    };
    const QString stored = "SELECT group_concat(NO || ITEM) FROM HEAD JOIN LINE USING (NO)";
    enter(0, {"ham", "tea", "milk"});
    deleteRow(0);            // the others count from 1 in the database
    shop.server->dieNext(3); // with the last answer
    saveAndKeep(form);
    answerAlert(shop);
    QCOMPARE(shop.value(stored), "7tea,7milk");
    enter(1, {"rum", "gin"});
    shop.server->dieNext(place == Json ? 2 : 1); // with the answer that tells which lines are there
    QCOMPARE(saveAndKeep(form), -1);
    answerAlert(shop);
    QVERIFY(saveAndKeep(form) != -1);
    QCOMPARE(shop.value(stored), "7tea,7rum,7gin");

    enter(2, {"ale", "cups"}); // now the order is an old one
    shop.server->dieNext(3);
    saveAndKeep(form);
    answerAlert(shop);
    QVERIFY(saveAndKeep(form) != -1);
    QCOMPARE(shop.value(stored), "7tea,7rum,7ale,7cups");

    enter(4, {"figs"});
    shop.server->dieNext(place == Json ? 3 : 2);
    saveAndKeep(form);
    answerAlert(shop);
    QCOMPARE(shop.value(stored), "7tea,7rum,7ale,7cups,7figs");
    deleteRow(4);
    QVERIFY(saveAndKeep(form) != -1);
    QCOMPARE(shop.value(stored), "7tea,7rum,7ale,7cups");
}

// The other lines have moved up. What the form doesn't show of them has to stay with them.
void tst_LostAnswers::deletedLineWithoutAnswer()
{
    QFETCH(int, place);
    for (int answers = 1; answers <= (place == Json ? 3 : 4); ++answers) {
        Shop shop(place);
        TestForm form(orderWithLines(shop, "(1, 1, 'tea'), (1, 2, 'milk'), (1, 3, 'rum')"));
        shop.run("ALTER TABLE LINE ADD HIDDEN TEXT");
        shop.run("UPDATE LINE SET HIDDEN = ITEM");
        shop.open(form);
        type(form, "NO", "1");
        VariantX unused;
        form.find<CAtom>("LINES")->action(379, CVarArrayX::arguments({0}), unused);
        shop.server->dieNext(answers);
        QCOMPARE(saveAndKeep(form), -1);
        answerAlert(shop);
        QVERIFY(saveAndKeep(form) != -1);
        QCOMPARE(shop.value("SELECT group_concat(ROW || ITEM || HIDDEN) FROM LINE"), "1milkmilk,2rumrum");
    }
}

// The note is stored under another key. The next key gets no answer, and its note must not be overwritten.
void tst_LostAnswers::keyAfterALostSave()
{
    Shop shop(Xml);
    addNotesWithParts(shop);
    shop.run("INSERT INTO NOTE VALUES ('002', 'two')");
    TestForm form(noteForm(sample::InputScndAttrib::Char, false, ""));
    shop.open(form);
    type(form, "NO", "001");
    set(form, "BODY", "one");
    shop.server->TestServer::die();
    QCOMPARE(saveAndKeep(form), -1);
    answerAlert(shop);
    type(form, "NO", "005");
    QCOMPARE(saveAndKeep(form), 1);
    shop.server->TestServer::die();
    type(form, "NO", "002");
    answerAlert(shop);
    saveAndKeep(form);
    QCOMPARE(shop.value("SELECT group_concat(NO || BODY) FROM NOTE"), "002two,005one");
}

void tst_LostAnswers::numberTakenMeanwhile_data()
{
    QTest::addColumn<QString>("body");
    QTest::newRow("a text") << "mine";
    QTest::newRow("nothing entered yet") << "";
}

// Another user has taken the number before. His note is none of ours.
void tst_LostAnswers::numberTakenMeanwhile()
{
    QFETCH(QString, body);
    Shop shop(Xml);
    addNotesWithParts(shop);
    TestForm form(noteForm());
    shop.open(form);
    shop.run("INSERT INTO NOTE VALUES ('N-001', 'theirs')");
    set(form, "BODY", body);
    shop.server->dieNext(1);
    QCOMPARE(saveAndKeep(form), -1);
    answerAlert(shop);
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(shop.value("SELECT BODY FROM NOTE WHERE NO = 'N-001'"), "theirs");
}

// Another user's order has got the number, with a line of its own.
void tst_LostAnswers::orderTakenMeanwhile()
{
    Shop shop(Json);
    sample::Form orders = orderWithLines(shop);
    static_cast<sample::Input &>(*orders.page().widgets[0]).attrib.dataFlags = NumberedKey;
    orders.data.tie(orders.add<sample::Input>("SUBJECT", {20, 180, 200, 60}), {"HEAD", "SUBJECT"});
    shop.run("ALTER TABLE HEAD ADD SUBJECT TEXT");
    TestForm form(std::move(orders));
    shop.open(form);
    set(form, "SUBJECT", "mine");
    form.find<CAtom>("LINES")->asRowScroll()->setContentString("tea", "ITEM", 0);
    refuseCommit(shop, form);
    QCOMPARE(saveAndKeep(form), -1);
    plat::answer(0);
    shop.run("INSERT INTO HEAD VALUES (1, 'theirs')");
    shop.run("INSERT INTO LINE VALUES (1, 1, 'rum')");
    QVERIFY(saveAndKeep(form) != -1);
    QCOMPARE(shop.value("SELECT group_concat(SUBJECT || ITEM) FROM HEAD JOIN LINE USING (NO)"), "theirsrum,minetea");
}

// After the notice the user saves, to be sure that the order is there. It shows with its lines.
void tst_LostAnswers::deletedWithoutAnswer()
{
    QFETCH(int, place);
    Shop shop(place);
    TestForm form(orderWithLines(shop, "(1, 1, 'tea'), (1, 2, 'milk'), (2, 1, 'bread')"));
    shop.open(form);
    type(form, "NO", "1");
    shop.server->dieNext(place == Json ? 3 : 2); // after the lines and the order
    QCOMPARE(operate(form, Delete), -1);
    answerAlert(shop);
    QCOMPARE(shop.value("SELECT group_concat(NO) FROM HEAD"), "2");
    QVERIFY(saveAndKeep(form) != -1);
    QCOMPARE(shop.value("SELECT group_concat(NO) FROM HEAD"), "1,2");
    QStringList shown;
    const RowScroll *lines = form.find<CAtom>("LINES")->asRowScroll();
    for (int row = 0; row < lines->builtContent(); ++row)
        shown << lines->getData(row, "ITEM", false);
    QCOMPARE(shop.value("SELECT group_concat(ITEM) FROM (SELECT ITEM FROM LINE WHERE NO = 1 ORDER BY ROW)"),
             shown.join(','));
    QCOMPARE(shown.size(), place == Json ? 2 : 0);
}

// The server has deleted the lines, but refuses to delete their order.
void tst_LostAnswers::deletionHalfDone()
{
    Shop shop(Xml);
    TestForm form(orderWithLines(shop, "(1, 1, 'tea'), (1, 2, 'milk')"));
    shop.run("CREATE TRIGGER NEEDED BEFORE DELETE ON HEAD BEGIN SELECT RAISE(ABORT, 'No'); END");
    shop.open(form);
    type(form, "NO", "1");
    QCOMPARE(operate(form, Delete), -1);
    plat::answer(0);
    RowScroll *lines = form.find<CAtom>("LINES")->asRowScroll();
    QCOMPARE(lines->getData(0, "ITEM", false), "");
    lines->setContentString("rum", "ITEM", 0);
    QVERIFY(saveAndKeep(form) != -1);
    QCOMPARE(shop.value("SELECT group_concat(NO || ITEM) FROM LINE"), "1rum");
}

void tst_LostAnswers::nextRecordBeforeTheCommit_data()
{
    QTest::addColumn<int>("operation");
    QTest::newRow("after a save") << int(SaveAndKeep);
    QTest::newRow("after a deletion") << int(Delete);
}

// The script has emptied the form for a new note. That the server then refuses the one before does not make it a stored
// one.
void tst_LostAnswers::nextRecordBeforeTheCommit()
{
    QFETCH(int, operation);
    Shop shop(Json);
    addNotesWithParts(shop);
    shop.run("INSERT INTO NOTE VALUES ('N-001', 'one')");
    sample::Form notes = noteForm();
    notes.script.text = "var done = 0; on 41() { if (done == 0) { done = 1; form.273(); } }";
    TestForm form(std::move(notes));
    shop.open(form);
    type(form, "NO", "001");
    set(form, "BODY", "changed");
    refuseCommit(shop, form);
    QCOMPARE(operate(form, operation), -1);
    plat::answer(0);
    QCOMPARE(text(form, "NO") + text(form, "BODY"), "");
    set(form, "BODY", "two");
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(shop.value("SELECT group_concat(NO || BODY) FROM NOTE"), "N-001one,N-002two");
}

// The form is not emptied as if its note were stored.
void tst_LostAnswers::committedByTheHandler()
{
    Shop shop(Json);
    NewNote form(shop, "form.255.228();");
    refuseCommit(shop, form);
    QCOMPARE(operate(form, Save), -1);
    QCOMPARE(alertText(), "No");
    plat::answer(0);
    QCOMPARE(text(form, "BODY"), "one");
    QCOMPARE(operate(form, Save), 1);
    QCOMPARE(shop.value("SELECT group_concat(NO || BODY) FROM NOTE"), "N-001one");
}

// The server has one transaction at a time, and that of the note is still open.
void tst_LostAnswers::transactionOfTheHandler()
{
    Shop shop(Json);
    NewNote form(shop, "var db = GetDatabase(0); db.begin(); db.execute(\"DELETE FROM ORDERS\"); db.commit();");
    QCOMPARE(operate(form, Save), 1);
    QCOMPARE(alertText(), "");
    QCOMPARE(shop.value("SELECT group_concat(NO || BODY) FROM NOTE"), "N-001one");
    QCOMPARE(shop.value("SELECT COUNT(*) FROM ORDERS"), "0");
}

void tst_LostAnswers::closedByTheHandler_data()
{
    QTest::addColumn<QString>("handler");
    QTest::newRow("closes") << "form.233();";
    QTest::newRow("commits, and closes") << "form.255.228(); form.233();";
}

// The form stays open until its note is stored.
void tst_LostAnswers::closedByTheHandler()
{
    QFETCH(QString, handler);
    Shop shop(Json);
    NewNote form(shop, handler);
    refuseCommit(shop, form);
    QCOMPARE(operate(form, Save), -1);
    plat::answer(0);
    QCOMPARE(form.document->modelStatus(), int(VudirERer::Open));
    QCOMPARE(text(form, "BODY"), "one");
    operate(form, Save);
    QCOMPARE(form.document->modelStatus(), int(VudirERer::Closed));
    QCOMPARE(shop.value("SELECT group_concat(NO || BODY) FROM NOTE"), "N-001one");
}

// A commit finds nothing after that. The form keeps the note, which is not stored.
void tst_LostAnswers::rolledBackByTheHandler()
{
    Shop shop(Json);
    NewNote form(shop, "form.255.229(); form.255.228();");
    QCOMPARE(operate(form, Save), -1);
    QCOMPARE(text(form, "BODY"), "one");
    QCOMPARE(shop.value("SELECT COUNT(*) FROM NOTE"), "0");
}

// The script gives up the note and leaves.
void tst_LostAnswers::closedAfterARollback()
{
    Shop shop(Json);
    NewNote form(shop, "form.255.229(); form.233();");
    operate(form, Save);
    QCOMPARE(form.document->modelStatus(), int(VudirERer::Closed));
    QCOMPARE(shop.value("SELECT COUNT(*) FROM NOTE"), "0");
}

// The file has its part of the record, though the server refuses the other one.
void tst_LostAnswers::fileBesideAServer()
{
    using Record = sample::InputScndAttrib;
    sample::Form notes = noteForm();
    notes.data.dbIndex = 1;
    notes.data.tie(notes.add<sample::Input>("PART", {20, 180, 200, 60}),
                   {"PART", "NO", Record::Char, 3, Record::LoadField});
    notes.data.tie(notes.add<sample::Input>("MORE", {20, 260, 200, 60}), {"PART", "MORE"});
    TestForm form(std::move(notes));
    Shop file(File), shop(Json);
    addNotesWithParts(file);
    addNotesWithParts(shop);
    shop.server->serve(*form.appSetting, AppServer::Json, 1);
    file.open(form);
    form.appSetting->getDataSourceInfoWithDBIndex(0)->setModuleKey("FILE");
    form.document->initDbIndexToKeyArray();
    set(form, "BODY", "one");
    set(form, "PART", "001");
    set(form, "MORE", "two");
    refuseCommit(shop, form);
    QCOMPARE(saveAndKeep(form), -1);
    plat::answer(0);
    QVERIFY(form.find<Input>("NO")->getInsertMode() == SqlKind::Update);
    QVERIFY(form.find<Input>("PART")->getInsertMode() == SqlKind::Insert);
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(alertText(), "");
    QCOMPARE(file.value("SELECT group_concat(NO || BODY) FROM NOTE"), "N-001one");
    QCOMPARE(shop.value("SELECT group_concat(NO || MORE) FROM PART"), "001two");
}

static const TestCase s_case = testCase<tst_LostAnswers>();

#include "tst_LostAnswers.moc"
