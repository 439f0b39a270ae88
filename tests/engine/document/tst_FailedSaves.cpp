/*
 * Tests that make a save, a deletion or a load go wrong, with a database in a file or behind a
 * server that speaks JSON or XML. Triggers, constraints and a server that fails or dies provide
 * the trouble. Checked are the answer of the form, the message to the user, what the form still
 * shows and what the database holds. Several tests then remove the cause and save once more,
 * because what the form remembers of the failed attempt decides what the next one sends. Tables
 * have to exist before shop.open(form) ties the form to them.
 */
#include "RecordForms.h"
#include "engine/data/DBMaster.h"
#include "engine/document/page/LightDMTView.h"
#include "platform/io/Bundle.h"
#include "samples/customers/Customers.h"
#include "support/TestCase.h"

namespace {

// An invisible companion of the page's widgets, through which a test follows a save from inside.
// saveEnding offers a moment after the record has been sent but before the commit, and
// saveFinished collects the outcomes in their order.
struct SaveListener : CAtom
{
    bool saveEnding(int) override
    {
        // The callback is optional, and calling an empty std::function would throw.
        if (written)
            written();
        return true;
    }
    void saveFinished(SaveOutcome outcome) override { outcomes.append(outcome); }
    int getDBIndex() const override { return dbIndex; }
    // widgetsHearTheOutcome sets this to the index of the widget NO, so that the listener belongs
    // to the same database.
    int dbIndex = 0;
    QList<SaveOutcome> outcomes;
    std::function<void()> written; // when its page has sent the record
};

// The server gets the record, but not the end of its transaction.
void dieBeforeCommit(Shop &shop, TestForm &form)
{
    const auto listener = std::make_shared<SaveListener>();
    form.document->getFirstView()->getAtomList()->addTail(listener);
    listener->written = [&shop] { shop.server->die(); };
    QCOMPARE(saveAndKeep(form), -1);
    // The listener stays in the page's list. With the callback still set, the next save would kill
    // the server again.
    listener->written = nullptr;
    // After this the server answers again, and callers can save at once.
    alertOfDeadServer(shop);
}

} // namespace

// What a form keeps when a database refuses its record, or does not answer.
class tst_FailedSaves : public QObject
{
    Q_OBJECT

private slots:
    void initTestCase() { registerRecordWidgets(); }
    void deletedMeanwhile();
    void damagedFile();
    void noRowChanged();
    void longTextWithoutRecord();
    // The places become rows, so the test runs once for each kind of database.
    void longTextRefused_data() { addPlaces(); }
    void longTextRefused();
    void longTextNotReceived();
    void deletionRefused_data() { addPlaces(); }
    void deletionRefused();
    void secondTableRefused_data() { addPlaces(); }
    void secondTableRefused();
    void putBackAfterRefusal_data() { addPlaces(); }
    void putBackAfterRefusal();
    void fileTakesNothing();
    void widgetsHearTheOutcome_data();
    void widgetsHearTheOutcome();
    void refused_data() { addPlaces(); }
    void refused();
    void brokenTransaction_data();
    void brokenTransaction();
    void emptiedBeforeBrokenCommit();
    void rowDeletedBeforeBrokenCommit();
    void unreachable_data() { addServers(); }
    void unreachable();
    void moveNotReceived_data() { addServers(); }
    void moveNotReceived();
    void withoutDatabase();
};

void tst_FailedSaves::deletedMeanwhile()
{
    Shop shop(File);
    TestForm form(sample::customerForm());
    shop.open(form);
    // The row goes without the form knowing: it still shows record 003 and would change it.
    shop.run("DELETE FROM CUSTOMER WHERE CODE = '003'");
    type(form, "CITY", "Kiel");
    tap(form, "SAVE");
    QVERIFY(!alertText().isEmpty());
    plat::answer(0);
    tap(form, "SAVE"); // as a new record
    // NAME was not typed again. It is there only if the second save sends the whole record and not
    // just the changed CITY.
    QCOMPARE(shop.value("SELECT NAME || CITY FROM CUSTOMER WHERE CODE = '003'"), "WeberKiel");
}

void tst_FailedSaves::damagedFile()
{
    Shop shop(File);
    addLines(shop);
    TestForm form(lineForm());
    shop.open(form);
    QFile file(shop.path());
    // This overwrites the start of the file, where SQLite keeps its header. ReadWrite leaves the
    // rest in place, whereas WriteOnly alone would cut the file to nothing on opening.
    QVERIFY(file.open(QIODevice::ReadWrite) && file.write(QByteArray(4096, 'x')) == 4096);
    file.close();
    // With true DBIO loads. With false it writes: 4 saves and 3 deletes, as the tests below use
    // it.
    QCOMPARE(form.document->DBIO(true, 0, nullptr, nullptr), -1);
    QVERIFY(!alertText().isEmpty());
}

// The record is there, but the statement passes it by.
void tst_FailedSaves::noRowChanged()
{
    Shop shop(File);
    addLines(shop);
    // RAISE(IGNORE) skips the row without an error. The statement succeeds with no row changed,
    // and the save has to treat that as a failure.
    shop.run("CREATE TRIGGER CLOSED BEFORE UPDATE ON LINE BEGIN SELECT RAISE(IGNORE); END");
    TestForm form(lineForm());
    shop.open(form);
    set(form, "ITEM", "rum");
    QCOMPARE(saveAndKeep(form), -1);
    QVERIFY(!alertText().isEmpty());

    // Now the row is really gone, and the save puts it in as a new one, which the trigger for
    // updates does not stop. The old story comes along although only ITEM was set.
    shop.run("DELETE FROM LINE WHERE NO = 2");
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(linesOf(shop), "milk 1*1=1 first, rum 2*3=6 old");
}

// The file has given the record a number, by which the form does not find it.
void tst_FailedSaves::longTextWithoutRecord()
{
    Shop shop(File);
    addLines(shop);
    TestForm form(lineForm());
    shop.open(form);
    set(form, "NO", "");
    set(form, "STORY", "new");
    // This makes the save insert a record with an empty NO. The long text is then to be written to
    // the record with that key, which does not exist, and the save must not pass over the loss in
    // silence.
    form.find<Input>("NO")->setInsertMode(SqlKind::Insert);
    QCOMPARE(saveAndKeep(form), -1);
    QVERIFY(!alertText().isEmpty());
}

// A long text follows its record in a statement of its own.
void tst_FailedSaves::longTextRefused()
{
    QFETCH(int, place);
    Shop shop(place);
    addLines(shop);
    // Updates pass as long as the stored item is tea. Once the save has made it rum the trigger
    // refuses, so the failure falls in the middle of the save.
    shop.run("CREATE TRIGGER ONCE BEFORE UPDATE ON LINE WHEN OLD.ITEM = 'rum' BEGIN SELECT RAISE(ABORT, 'No'); END");
    TestForm form(lineForm());
    shop.open(form);
    set(form, "ITEM", "rum");
    set(form, "STORY", "new");
    QCOMPARE(form.document->DBIO(false, 4, nullptr, nullptr), -1);
    QVERIFY(!alertText().isEmpty());
    QCOMPARE(text(form, "STORY"), "new");
    // Over XML nothing takes back what was written before the refusal. Elsewhere the transaction
    // is undone, and both the item and the story are the old ones.
    QCOMPARE(linesOf(shop), place == Xml ? "milk 1*1=1 first, rum 2*3=6 new" : "milk 1*1=1 first, tea 2*3=6 old");
}

void tst_FailedSaves::longTextNotReceived()
{
    for (const auto place : {Json, Xml}) {
        Shop shop(place);
        addLines(shop);
        TestForm form(lineForm());
        shop.open(form);
        // The error is meant for the next request, with which loadEnding asks for the long text.
        shop.server->failNext("Busy");
        form.find<Input>("STORY")->loadEnding();
        QCOMPARE(text(form, "STORY"), "old"); // the next save would empty it
    }
}

void tst_FailedSaves::deletionRefused()
{
    QFETCH(int, place);
    Shop shop(place);
    addLines(shop);
    shop.run("CREATE TRIGGER NEEDED BEFORE DELETE ON LINE BEGIN SELECT RAISE(ABORT, 'No'); END");
    TestForm form(lineForm());
    shop.open(form);
    QCOMPARE(form.document->DBIO(false, 3, nullptr, nullptr), -1);
    // Without the trigger a deletion would succeed. If the form still held on to the refused one,
    // the row would be gone from the result below.
    shop.run("DROP TRIGGER NEEDED");
    set(form, "ITEM", "rum");
    QCOMPARE(saveAndKeep(form), 1); // the next save does not delete
    QCOMPARE(linesOf(shop), "milk 1*1=1 first, rum 2*3=6 old");
}

void tst_FailedSaves::secondTableRefused()
{
    QFETCH(int, place);
    Shop shop(place);
    addNotesWithParts(shop);
    TestForm form(noteForm(sample::InputScndAttrib::Char, true));
    shop.open(form);
    set(form, "BODY", "one");
    set(form, "PART", "001");
    set(form, "MORE", "bad");
    // NOTE is written first and accepted; PART comes second and refuses the word bad in MORE.
    QCOMPARE(saveAndKeep(form), -1);
    QCOMPARE(shop.value("SELECT COUNT(*) FROM NOTE"), place == Xml ? "1" : "0"); // where a save has no transaction
    plat::answer(0);
    // This gives a second message the time to appear, if there were one.
    form.bench.step(1);
    QCOMPARE(alertText(), QString()); // one message

    set(form, "MORE", "good");
    QCOMPARE(saveAndKeep(form), 1);
    // Without a condition the join pairs each note with each part. One pair in the result shows
    // that the second save has not stored the note twice, even where the first save had left it
    // behind.
    QCOMPARE(shop.value("SELECT group_concat(NOTE.NO || BODY || MORE) FROM NOTE, PART"), "N-001onegood");
}

// The first table may have taken what the user then takes back.
void tst_FailedSaves::putBackAfterRefusal()
{
    using Record = sample::InputScndAttrib;
    QFETCH(int, place);
    Shop shop(place);
    addNotesWithParts(shop);
    shop.run("ALTER TABLE NOTE ADD STORY TEXT");
    // The record starts with no BODY and an old STORY, and the user will return to just these
    // values after the refusal.
    shop.run("INSERT INTO NOTE VALUES ('N-001', NULL, 'old')");
    sample::Form notes = noteForm(Record::Char, true);
    notes.data.tie(notes.add<sample::Input>("STORY", {20, 420, 200, 60}), {"NOTE", "STORY", Record::Text});
    TestForm form(std::move(notes));
    shop.open(form);
    type(form, "NO", "001");
    QCOMPARE(text(form, "STORY"), "old");
    set(form, "PART", "001");
    set(form, "BODY", "one");
    set(form, "STORY", "new");
    set(form, "MORE", "bad");
    QCOMPARE(saveAndKeep(form), -1);
    plat::answer(0);
    set(form, "BODY", "");
    set(form, "STORY", "old");
    set(form, "MORE", "good");
    // Compared with what was loaded, BODY and STORY look unchanged by now. But the refused save
    // may have left "one" and "new" in NOTE, so both have to be sent again; otherwise the result
    // could read "onenewgood".
    QCOMPARE(saveAndKeep(form), 1);
    // In SQL a NULL would make the whole joined text NULL, hence the IFNULL. It does not matter
    // whether the emptied BODY is stored as NULL or as an empty text.
    QCOMPARE(shop.value("SELECT IFNULL(BODY, '') || STORY || MORE FROM NOTE, PART"), "oldgood");
}

// As when the disk is full, all that the save had written is undone. The next one does it again.
void tst_FailedSaves::fileTakesNothing()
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
        // The first round inserts the part and the second updates it. With a trigger for both, the
        // write to PART fails in either round.
        for (const QString &event : {QString("INSERT"), QString("UPDATE")}) {
            // RAISE(ROLLBACK) ends the whole transaction, whereas ABORT would undo just the one
            // statement. The note written before the part is lost with it.
            shop.run("CREATE TRIGGER ON_" + event + " BEFORE " + event +
                     " ON PART BEGIN SELECT RAISE(ROLLBACK, 'full'); END");
        }
        QCOMPARE(saveAndKeep(form), -1);
        QVERIFY(!alertText().isEmpty());
        plat::answer(0);
        QCOMPARE(shop.value(stored), before);
        // In the first round the new note must be gone again; in the second it was there before
        // the save and stays.
        QCOMPARE(shop.value("SELECT COUNT(*) FROM NOTE"), value == "a" ? "0" : "1");
        shop.run("DROP TRIGGER ON_INSERT");
        shop.run("DROP TRIGGER ON_UPDATE");
        // Nothing is typed in between. The form must still count its values as unsaved, although
        // it has sent them once.
        QCOMPARE(saveAndKeep(form), 1);
        QCOMPARE(shop.value(stored), value + value);
    }
}

void tst_FailedSaves::widgetsHearTheOutcome_data()
{
    QTest::addColumn<int>("place");
    QTest::addColumn<bool>("canTrans");
    QTest::addColumn<bool>("isRolledBack");
    QTest::newRow("a file") << int(File) << true << true;
    QTest::newRow("JSON") << int(Json) << true << true;
    // Without a transaction the first table keeps its row, so the widgets must hear Failed and not
    // RolledBack.
    QTest::newRow("JSON without transactions") << int(Json) << false << false;
    // Allowing transactions changes nothing here: the outcome over XML is Failed, as nothing is
    // undone.
    QTest::newRow("XML") << int(Xml) << true << false;
}

void tst_FailedSaves::widgetsHearTheOutcome()
{
    QFETCH(int, place);
    QFETCH(bool, canTrans);
    QFETCH(bool, isRolledBack);
    Shop shop(place);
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
    // The first entry belongs to the failed save. Exactly one more must follow, so a successful
    // save reports once.
    QCOMPARE(listener->outcomes.mid(1), QList{SaveOutcome::Saved});
}

// The database says no: the user reads why, and can mend what he has typed.
void tst_FailedSaves::refused()
{
    QFETCH(int, place);
    Shop shop(place);
    // The constraint refuses the word bad, and the prefix below makes N-001 the key of the first
    // note.
    shop.run("CREATE TABLE NOTE (NO TEXT PRIMARY KEY, BODY TEXT CHECK (BODY <> 'bad'))");
    shop.setKeyPrefix("N-");
    TestForm form(noteForm());
    shop.open(form);
    QCOMPARE(text(form, "NO"), "N-001");
    form.find<Input>("BODY")->setContentString("bad", true);
    QCOMPARE(form.document->DBIO(false, 4, nullptr, nullptr), -1);
    QVERIFY(!alertText().isEmpty());
    // A refused record does not raise event 41. The successful save below raises it once.
    QCOMPARE(form.raisedCount(41), 0);
    QCOMPARE(text(form, "BODY"), "bad");
    QCOMPARE(shop.value("SELECT COUNT(*) FROM NOTE"), "0");

    form.find<Input>("BODY")->setContentString("good", true);
    QCOMPARE(form.document->DBIO(false, 4, nullptr, nullptr), 1);
    QCOMPARE(form.raisedCount(41), 1);
    QCOMPARE(shop.value("SELECT BODY FROM NOTE"), "good");
    // After this kind of save the form is ready for the next record: BODY is empty and NO shows
    // the following key.
    QCOMPARE(text(form, "BODY"), "");
    QCOMPARE(text(form, "NO"), "N-002");
}

void tst_FailedSaves::brokenTransaction_data()
{
    QTest::addColumn<int>("place");
    QTest::addColumn<bool>("hasWritten");
    QTest::addColumn<QString>("stored"); // records
    // Over JSON the note is lost with its transaction. Over XML it is already stored for good when
    // the server dies, which makes the 1 in the last row.
    QTest::newRow("JSON, between two tables") << int(Json) << false << "0";
    QTest::newRow("JSON, before the commit") << int(Json) << true << "0";
    QTest::newRow("XML, between two tables") << int(Xml) << false << "1";
}

void tst_FailedSaves::brokenTransaction()
{
    QFETCH(int, place);
    QFETCH(bool, hasWritten);
    Shop shop(place);
    addNotesWithParts(shop);
    TestForm form(noteForm(sample::InputScndAttrib::Char, true));
    shop.open(form);
    form.find<Input>("BODY")->setContentString("one", true);
    form.find<Input>("PART")->setContentString("001", true);
    form.find<Input>("MORE")->setContentString("two", true);
    const auto listener = std::make_shared<SaveListener>();
    form.document->getFirstView()->getAtomList()->addTail(listener);
    // The server dies either after the page has sent everything or, through dieNext(2), with the
    // second request, which falls between NOTE and PART.
    if (hasWritten)
        listener->written = [&shop] { shop.server->die(); };
    else
        shop.server->dieNext(2);
    QCOMPARE(form.document->DBIO(false, 4, nullptr, nullptr), -1);
    shop.run("DELETE FROM PART"); // as if the second request had not arrived
    listener->written = nullptr;
    QVERIFY(!alertText().isEmpty());
    // Event 41 comes before the commit. It has been raised when only the commit fails, but not
    // when the save already breaks off between the tables.
    QCOMPARE(form.raisedCount(41), int(hasWritten));
    QCOMPARE(text(form, "MORE"), "two");
    QTEST(shop.value("SELECT (SELECT COUNT(*) FROM NOTE) + (SELECT COUNT(*) FROM PART)"), "stored");

    plat::answer(0);
    shop.server->revive();
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(alertText(), QString());
    // The second save has to end with one note under the same key, whether the first one left a
    // note behind, as over XML, or nothing, as over JSON.
    QCOMPARE(shop.value("SELECT group_concat(NOTE.NO || BODY || MORE) FROM NOTE, PART"), "N-001onetwo");
}

// The server dies before the commit. The next save sends the changes again.
void tst_FailedSaves::emptiedBeforeBrokenCommit()
{
    Shop shop(Json);
    addLines(shop);
    TestForm form(lineForm());
    shop.open(form);
    set(form, "ITEM", "");
    set(form, "STORY", "new");
    // The server had received the empty item and the new story, but without the commit it forgets
    // both. The form must keep them as changes, also the item, whose new value is nothing.
    dieBeforeCommit(shop, form);
    QCOMPARE(saveAndKeep(form), 1);
    // The two spaces behind the comma enclose the item that is now empty.
    QCOMPARE(linesOf(shop), "milk 1*1=1 first,  2*3=6 new");
}

// The script deletes a new row, which the server does not keep. The other one goes with the order to another number.
void tst_FailedSaves::rowDeletedBeforeBrokenCommit()
{
    Shop shop(Json);
    sample::Form orders = orderWithLines(shop);
    // The variable done lets the handler act once, during the save that breaks. Rows count from 0,
    // so 379(1) deletes milk and leaves tea.
    orders.script.text = "var done = 0; on 41() { if (done == 0) { done = 1; LINES.379(1); } }";
    TestForm form(std::move(orders));
    shop.open(form);
    type(form, "NO", "7");
    RowScroll *lines = form.find<CAtom>("LINES")->asRowScroll();
    lines->setContentString("tea", "ITEM", 0);
    lines->setContentString("milk", "ITEM", 1);
    dieBeforeCommit(shop, form);
    type(form, "NO", "8");
    QVERIFY(saveAndKeep(form) != -1);
    // 7tea would mean that the line had stayed with the old number of its order, and a milk that
    // the deletion was lost with the transaction.
    QCOMPARE(shop.value("SELECT group_concat(NO || ITEM) FROM LINE"), "8tea");
}

// Nobody knows whether the record is there. Its key is not given to what shows.
void tst_FailedSaves::unreachable()
{
    QFETCH(int, place);
    Shop shop(place);
    TestForm form(noteForm());
    shop.run("CREATE TABLE NOTE (NO TEXT PRIMARY KEY, BODY TEXT)");
    shop.run("INSERT INTO NOTE VALUES ('N-001', 'one'), ('N-002', 'two')");
    shop.setKeyPrefix("N-");
    shop.open(form);
    QCOMPARE(alertText(), "");
    type(form, "NO", "001");
    // The qualified call runs the die() of TestServer itself, not one that a derived server may
    // put in its place.
    shop.server->TestServer::die();
    type(form, "NO", "002");
    QCOMPARE(alertOfDeadServer(shop), plat::Bundle::text("Data not received"));
    // Both the content and the text on the screen must return to the loaded record. If 002 stayed,
    // the next save could write the data of one note under the key of the other.
    QCOMPARE(text(form, "NO") + form.find<Input>("NO")->VxTextView()->text(), "N-001N-001");
    set(form, "BODY", "new");
    QCOMPARE(saveAndKeep(form), 1);

    // A key that a script has written stays, and saves wait for its record.
    shop.server->TestServer::die();
    set(form, "NO", "002");
    QCOMPARE(form.document->DBIO(true, 0, nullptr, nullptr), -1);
    alertOfDeadServer(shop);
    QCOMPARE(text(form, "NO"), "N-002");
    // The form shows the key N-002 with the data of N-001. Saving is refused until the load has
    // succeeded, which keeps "two" in the second note.
    QCOMPARE(saveAndKeep(form), -1);
    QCOMPARE(alertText(), plat::Bundle::text("Record not loaded"));
    plat::answer(0);
    QCOMPARE(form.document->DBIO(true, 0, nullptr, nullptr), 1);
    QCOMPARE(saveAndKeep(form), 1);
    QCOMPARE(shop.value("SELECT group_concat(NO || BODY) FROM NOTE"), "N-001new,N-002two");
}

// Without an answer nobody knows whether there is a record before this one.
void tst_FailedSaves::moveNotReceived()
{
    QFETCH(int, place);
    Shop shop(place);
    TestForm form(sample::customerForm());
    shop.open(form);
    shop.server->TestServer::die();
    tap(form, "PREVIOUS");
    QCOMPARE(alertText(), plat::Bundle::text("Data not received"));
    plat::answer(0);
    form.bench.step(1);
    // After one more step there must be neither a repeated message nor one that claims there is no
    // earlier record.
    QCOMPARE(alertText(), "");
    QCOMPARE(text(form, "NAME"), "Weber");
}

// The user has logged in elsewhere, where the form's database is not.
void tst_FailedSaves::withoutDatabase()
{
    Shop shop(Json);
    TestForm form(sample::customerForm());
    shop.open(form);
    // Index 0 loses its data source while the form is open. The save then has to fail with a
    // message.
    form.appSetting->setDataSourceInfo(0, nullptr);
    QCOMPARE(saveAndKeep(form), -1);
    QCOMPARE(alertText(), plat::Bundle::text("Change not saved"));
}

static const TestCase s_case = testCase<tst_FailedSaves>();

#include "tst_FailedSaves.moc"
