/*
 * Checks what reaches the detail table when the rows of a scroll are typed, inserted, deleted,
 * filtered, imported or set by a script, and what the list shows after loading. A typical test
 * builds a DetailForm from a design, fills its tables with store(), edits through type(), call()
 * or set(), saves, and compares stored(), items() or flags() with a short text. A line stored with
 * serial 7 has the item a7, and a flag such as U#7 joins the letter of a row with its number. The
 * last test needs no form and works on a RowBuffer alone.
 */
#include "DetailForm.h"
#include "engine/script/objects/CDataTableServer.h"
#include "engine/widget/MemberId.h"
#include "foundation/values/VxDataTable.h"
#include "platform/controls/TextBox.h"
#include "support/HostileTexts.h"
#include "support/TestCase.h"
#include "widgets/scroll/extension/ExtensionScroll.h"

#include <QRandomGenerator>
#include <QTest>

#include <numeric>

namespace {

using namespace MemberId;
// Members that the tests reach by number, passed to call() and set() like the names from MemberId.
enum { Load = 345, AllRow = 439, PageRow = 440, ValidRows = 442 };

// Serials start at 1, as in the table: upTo(3) gives 1, 2, 3.
QList<int> upTo(int count)
{
    QList<int> serials(count);
    std::iota(serials.begin(), serials.end(), 1);
    return serials;
}

// Works only inside a running test whose data has both columns, since QFETCH looks them up by
// name. What isn't set here keeps the defaults of DetailForm.
DetailForm::Design fetchedDesign()
{
    QFETCH(int, database);
    QFETCH(bool, isExtension);
    return {.database = DetailForm::Database(database), .isExtension = isExtension};
}

DetailForm::Design designWithStory() // a long text in each line
{
    // The column has a default, so lines that store() writes without a story hold the text long.
    const auto addStory = [](sample::Form &form, const auto &bind) {
        auto &story = form.add<sample::Input>("STORY", {290, 24, 50, 42});
        form.data.tie(story, {"LINE", "STORY", sample::InputScndAttrib::Text});
        bind(story);
    };
    return {.columns = ", STORY TEXT DEFAULT 'long'", .more = addStory};
}

// Has the signature of Design::more, so that it can be assigned there. It takes the scroll's own
// field away, and with it the row numbers. The cast is unchecked, so the test for the name has to
// come before it.
void withoutNumbers(sample::Form &form, const std::function<void(const sample::Widget &)> &)
{
    for (const auto &widget : form.page().widgets) {
        if (widget->record()->name != "LINES")
            continue;
        widget->fieldIndex = CAtom::Unbound;
        std::static_pointer_cast<sample::ScrollAttrib>(widget->record())->dataFlags = sample::ScrollAttrib::NotSaved;
    }
}

// Adds three rows for each kind, so {false, true} makes six. The index is cast to
// DetailForm::Database in fetchedDesign(), and the names must keep that order.
void addDatabases(std::initializer_list<bool> kinds)
{
    QTest::addColumn<int>("database");
    QTest::addColumn<bool>("isExtension");
    const char *const names[] = {"file", "JSON", "XML"};
    for (bool isExtension : kinds) {
        for (int database = 0; database < 3; ++database)
            QTest::addRow("%s, %s", isExtension ? "extension" : "rows", names[database]) << database << isExtension;
    }
}

} // namespace

// Scrolls with their detail tables, and what scripts do with their rows.
class tst_ScrollRecords : public QObject
{
    Q_OBJECT

private slots:
    void loading_data() { addDatabases({false}); }
    void loading();
    void lifeOfRecord_data() { addDatabases({false, true}); }
    void lifeOfRecord();
    void oldForm_data() { addDatabases({false, true}); }
    void oldForm();
    void untouchedCells_data() { addDatabases({false, true}); }
    void untouchedCells();
    void totalOfGroupedNumbers();
    void hostileTextsAreJustTexts();
    void anyEditsEndInTable_data() { addDatabases({false, true}); }
    void anyEditsEndInTable();
    void linesFailWithoutTransaction_data() { addDatabases({false}); }
    void linesFailWithoutTransaction();
    void serialsWithGaps();
    void unseenRowsStay_data() { addDatabases({false, true}); }
    void unseenRowsStay();
    void unseenRowsKeepTheirLongTexts();
    void longTextBesideKeyWithPrefix();
    void longTextWithoutRecord();
    void rowAfterClear_data() { addDatabases({false, true}); }
    void rowAfterClear();
    void rowWithoutKnownNumbers_data() { addDatabases({false, true}); }
    void rowWithoutKnownNumbers();
    void rowBehindThoseThatAScriptHides_data() { addDatabases({true}); }
    void rowBehindThoseThatAScriptHides();
    void rowsThatSwapSerials();
    void changedKeys_data() { addDatabases({false, true}); }
    void changedKeys();
    void typedKeys();
    void keysOfOtherRows_data() { addDatabases({false, true}); }
    void keysOfOtherRows();
    void keysInTwoTables_data() { addDatabases({true}); }
    void keysInTwoTables();
    void requiredValues();
    void typedWithoutPrefix_data() { addDatabases({false, true}); }
    void typedWithoutPrefix();
    void savesWhatIsBeingTyped();
    void valuesStayForNextNumber();
    void allRowsStayForNextNumber_data() { addDatabases({true}); }
    void allRowsStayForNextNumber();
    void blocks_data() { addDatabases({true}); }
    void blocks();
    void nextBlockBelongsToTheRecord_data() { addDatabases({true}); }
    void nextBlockBelongsToTheRecord();
    void nextBlockAfterDeletion_data() { addDatabases({true}); }
    void nextBlockAfterDeletion();
    void fastSwipeLoadsMore();
    void shorterRecordComesIntoSight();
    void statementWithItsOwnLimit();
    void growingTableLoadsAll();
    void addedRowOfGrowingTable();
    void wrapPanelWithoutDeletedRow();
    void properties();
    void import();
    void importOverStoredRows_data();
    void importOverStoredRows();
    void importIntoGrowingTable();
    void importBesideUnseenRows_data() { addDatabases({false, true}); }
    void importBesideUnseenRows();
    void newRowAfterFailedBlock();
    void insertAndDeleteFlags();
    void fillsByScriptAndService();
    void propertyOfAllItems();
    void pictureByRequest();
    void foundWithoutAnswer_data();
    void foundWithoutAnswer();
};

void tst_ScrollRecords::loading()
{
    DetailForm form(fetchedDesign());
    form.store({7, 12, 30});
    // Loaded rows carry their stored serials, whatever the gaps. The unused row behind them has no
    // serial yet and goes by its position, hence N#4 after U#30.
    QCOMPARE(form.flags(4), "U#7 U#12 U#30 N#4");
    QCOMPARE(form.items(), "a7 a12 a30");
    // Rows count from 0 for scripts, while POSITION starts at 1: row 2 is the third.
    QCOMPARE(form.call(Value, {2, QString("POSITION")}), "3");
    QCOMPARE(form.call(Value, {2, QString("QTY")}), "1");

    form.set(Where, QString("SERIAL > 7"));
    form.call(Load);
    QCOMPARE(form.items(), "a12 a30");
    // There is no such column, so the search fails. The rows of the last good search must stay
    // instead of an empty list.
    form.set(Where, QString("NONSENSE > 7"));
    form.call(Load);
    QCOMPARE(form.items(), "a12 a30");
    form.set(Where, QString(""));
    form.call(Load);
    QCOMPARE(form.items(), "a7 a12 a30");
}

void tst_ScrollRecords::lifeOfRecord()
{
    DetailForm form(fetchedDesign());
    form.type(0, "a");
    form.type(1, "it's");
    // An item bad makes the save fail, here and in the other tests. The first two rows must not be
    // left half saved, or the next save would insert them twice.
    form.type(2, "bad");
    QVERIFY(!form.save());
    form.type(2, "c");
    // The second save has nothing to do: rows that were just inserted now count as stored ones.
    QVERIFY(form.save() && form.save());
    QCOMPARE(form.stored(), "1a 2it's 3c");
    QCOMPARE(form.flags(3), "U#1 U#2 U#3");

    form.load();
    // The third row moves up, so z is typed over c. It ends with serial 2, because the rows are
    // numbered by position again.
    QCOMPARE(form.call(DeleteRow, {1}), "1");
    form.type(1, "z");
    QVERIFY(form.save());
    QCOMPARE(form.stored(), "1a 2z");

    QVERIFY(form.save(RecordOperation::Delete));
    // The line that is left belongs to another record, number 9, which the deletion must not
    // touch.
    QCOMPARE(form.scalar("SELECT group_concat(ITEM) FROM LINE"), "other");
    QCOMPARE(form.scalar("SELECT COUNT(*) FROM HEAD"), "0");
}

// Its queries don't list the fields that they fill.
void tst_ScrollRecords::oldForm()
{
    DetailForm::Design design = fetchedDesign();
    design.renumbers = false;
    design.more = [](sample::Form &form, const auto &) { form.versions["__DQM"] = 100; };
    DetailForm form(design);
    form.store({2, 5});
    form.type(1, "rum");
    QVERIFY(form.save());
    // SERIAL, ITEM and QTY run together: 2, a2, 1 and then 5, rum, 1. The serials keep their gap,
    // as this design doesn't renumber.
    QCOMPARE(form.stored("SERIAL || ITEM || QTY"), "2a21 5rum1");
}

// The fields are too short for what the columns hold, and the check box has no column.
void tst_ScrollRecords::untouchedCells()
{
    DetailForm::Design design = fetchedDesign();
    design.more = [](sample::Form &form, const auto &bind) {
        bind(form.add<sample::Check>("PICKED", {290, 24, 50, 42}));
    };
    DetailForm form(design);
    form.store({1, 2});
    // Changes both lines of the record. Each row then has one cell edited and one left alone, and
    // the one left alone must keep its full value although the field can't hold it. Writing back
    // what the cells show would cut it short.
    form.run("UPDATE LINE SET ITEM = 'Chef knife, 20 cm, steel', QTY = 8210123456789 WHERE NO = 1");
    form.load();
    QVERIFY(!design.isExtension || form.lines().getData(1, "PICKED", true) == "N");
    form.lines().setContentString("5", "QTY", 0);
    form.type(1, "tea");
    QVERIFY(form.save());
    QCOMPARE(form.stored("ITEM || ' ' || QTY"), "Chef knife, 20 cm, steel 5 tea 8210123456789");
}

void tst_ScrollRecords::totalOfGroupedNumbers()
{
    const auto addTotal = [](sample::Form &form, const auto &) {
        sample::InputAttrib &total = form.add<sample::Input>("TOTAL", {10, 400, 100, 42}).attrib;
        total.type = sample::InputScndAttrib::Int;
        sample::setFormula(total, "SUM(QTY)", "QTY SUM");
        total.tokens.back()->kind = 200; // a function
    };
    DetailForm form({.isExtension = true, .more = addTotal});
    form.store({1, 2});
    // SQLite keeps 1,200 as text even in an integer column. The sum has to read past the comma:
    // 1200 + 1 = 1201.
    form.run("UPDATE LINE SET QTY = '1,200' WHERE NO = 1 AND SERIAL = 1");
    form.load();
    QCOMPARE(form.find<CAtom>("TOTAL")->getContentString(false), "1201");
}

void tst_ScrollRecords::hostileTextsAreJustTexts()
{
    QStringList texts = hostileTexts();
    DetailForm form({.allRows = int(texts.size())});
    // Reads the column directly, because form.stored() joins the items with blanks and the texts
    // may contain some. It spans all records, so the line of the other record comes last.
    const auto stored = [&] {
        return form.file.openDataTable("SELECT ITEM FROM LINE ORDER BY NO, SERIAL")->getColumn(0);
    };
    for (int round = 0; round < 2; ++round) { // new rows, then changed ones
        for (int row = 0; row < texts.size(); ++row)
            form.type(row, texts[row]);
        QVERIFY(form.save());
        QCOMPARE(stored(), texts + QStringList{"other"});
        form.load();
        QCOMPARE(form.call(Value, {0, QString("ITEM")}), texts[0]);
        // Moves the first text to the end, so that each row gets another text in the second round
        // and is written as a change.
        texts.append(texts.takeFirst());
    }
}

// Applies 120 random steps to one form and compares table and list after each good save. Of ten
// draws three add a row, two insert one by script, three delete, and two save. Items carry the
// number of their step, so a lost or doubled row shows.
void tst_ScrollRecords::anyEditsEndInTable()
{
    DetailForm::Design design = fetchedDesign();
    design.allRows = 60;
    for (bool renumbers : {true, false}) {
        design.renumbers = renumbers;
        DetailForm form(design);
        // The fixed seed repeats the same steps in each run; adding the database gives each of
        // them a different sequence.
        QRandomGenerator random(7 + design.database);
        const auto sorted = [renumbers](const QString &items) { // without new serials only the set of rows is kept
            QStringList list = items.split(' ');
            if (!renumbers)
                list.sort();
            return list.join(' ');
        };
        for (int step = 0; step < 120; ++step) {
            // With n items the row reaches from 0 to n + 1, at most 7, so that some steps hit the
            // unused rows behind the list.
            const int row = random.bounded(qMin(form.items().count(' ') + 3, 8));
            const QString item = random.bounded(5) == 0 ? "bad" : QStringLiteral("i%1").arg(step);
            const int what = random.bounded(10);
            if (what < 3) {
                form.lines().addScrollRow(row);
                form.type(row, item);
            } else if (what < 5) {
                // Types only if a row was really inserted; otherwise the text would replace that
                // of a row that was there before.
                if (form.call(InsertRow, {row}) == "1")
                    form.type(row, item);
            } else if (what < 8) {
                form.call(DeleteRow, {row});
            } else if (form.items().contains("bad")) {
                QVERIFY(!form.save());
                // A draw of 9 repairs the rows that made the save fail; after an 8 they stay, and
                // later edits pile up on the failed save.
                for (int each = 0; each < form.lines().rows().size() && what == 9; ++each) {
                    if (form.lines().getData(each, "ITEM", true) == "bad")
                        form.type(each, QStringLiteral("m%1-%2").arg(step).arg(each));
                }
            } else {
                // The step number in the message tells where the sequence broke.
                QVERIFY2(form.save(), qPrintable(QString::number(step)));
                QCOMPARE(sorted(form.stored("ITEM")), sorted(form.items()));
                if (what == 9)
                    form.load();
            }
        }
        QCOMPARE(form.stored("ITEM", 9), "other");
    }
}

// When a line fails, the head is written already, and must not be inserted again.
void tst_ScrollRecords::linesFailWithoutTransaction()
{
    DetailForm form(fetchedDesign());
    // Without a transaction the head and the first line can't be rolled back when the second line
    // fails.
    form.document->setCanTrans(false);
    form.type(0, "a");
    form.type(1, "bad");
    QVERIFY(!form.save());
    form.type(1, "b");
    QVERIFY(form.save());
    QCOMPARE(form.stored(), "1a 2b");
    // A head that was inserted again would be listed as 1,1.
    QCOMPARE(form.scalar("SELECT group_concat(NO) FROM HEAD"), "1");
}

void tst_ScrollRecords::serialsWithGaps()
{
    for (bool renumbers : {true, false}) {
        DetailForm form({.renumbers = renumbers});
        form.store({1, 3});
        // Nothing was edited, so this save closes no gap, not even where rows are renumbered.
        QVERIFY(form.save());
        QCOMPARE(form.stored(), "1a1 3a3");
        form.type(2, "new");
        QVERIFY(form.save());
        // Renumbering moves 3 to 2 and gives the new row 3. Without it the new row goes behind the
        // highest serial, 3 + 1 = 4.
        QCOMPARE(form.stored(), renumbers ? "1a1 2a3 3new" : "1a1 3a3 4new");
    }
}

// A save leaves rows alone that a filter hides, and those behind the rows that the list has loaded.
void tst_ScrollRecords::unseenRowsStay()
{
    DetailForm form(fetchedDesign());
    form.store(upTo(12));
    form.set(Where, QString("NO = 1 AND SERIAL IN (2, 4)"));
    form.call(Load);
    // Row 0 of the filtered list is serial 2. Row 2 is new and gets 13, behind the hidden rows
    // too; a number taken from its position, 3, would collide with a3.
    form.type(0, "x");
    form.type(2, "y");
    QVERIFY(form.save());
    QCOMPARE(form.stored(), "1a1 2x 3a3 4a4 5a5 6a6 7a7 8a8 9a9 10a10 11a11 12a12 13y");

    form.set(Where, QString(""));
    form.call(Load);
    form.lines().addScrollRow(10);
    form.type(10, "z");
    QVERIFY(form.save());
    // Thirteen lines and the new one make 14. DISTINCT lowers the count if a new row has
    // overwritten one that wasn't loaded.
    QCOMPARE(form.scalar("SELECT COUNT(DISTINCT ITEM) FROM LINE WHERE NO = 1"), "14");
}

// In place of the rows that a filter hides stands a blank one with the number of the first.
void tst_ScrollRecords::unseenRowsKeepTheirLongTexts()
{
    DetailForm form(designWithStory());
    form.store({1, 2});
    form.set(Where, QString("SERIAL > 2"));
    form.load();
    // The blank row has serial 1 like a stored line, but must neither fetch its long text nor save
    // its own empty one over it.
    QCOMPARE(form.lines().getData(0, "STORY", true), "");
    QVERIFY(form.save());
    QCOMPARE(form.stored("STORY"), "long long");
}

void tst_ScrollRecords::longTextBesideKeyWithPrefix()
{
    DetailForm::Design design = designWithStory();
    design.itemFlags = sample::InputScndAttrib::LoadField;
    design.itemPrefix = "a";
    DetailForm form(design);
    form.store({1, 2});
    // The cell holds the item without its prefix, while the column holds a1. The long text is
    // searched by this key, so the prefix has to be put back for it.
    QCOMPARE(form.lines().getData(0, "STORY", true), "long");
}

// The first rows of all records have the same number.
void tst_ScrollRecords::longTextWithoutRecord()
{
    DetailForm form(designWithStory());
    form.store({1});
    form.find<CAtom>("NO")->setContentString("", true);
    form.load();
    form.type(0, "new");
    form.lines().setContentString("other", "STORY", 0);
    form.save();
    QCOMPARE(form.stored("STORY"), "long");
}

// The stored rows keep their numbers, also while none of them shows.
void tst_ScrollRecords::rowAfterClear()
{
    DetailForm form(fetchedDesign());
    form.store({1, 2});
    form.call(Clear);
    // The second Clear meets an empty list and must not forget that serials 1 and 2 are taken; the
    // new row still gets 3.
    form.call(Clear);
    form.type(0, "new");
    QVERIFY(form.save());
    QCOMPARE(form.stored(), "1a1 2a2 3new");
}

// The rows cannot be read, so nobody knows which numbers they have.
void tst_ScrollRecords::rowWithoutKnownNumbers()
{
    DetailForm form(fetchedDesign());
    form.store({1, 2});
    form.call(Clear);
    form.type(0, "new");
    // Puts a view in place of LINE. Reading it fails, as json('{') raises an error, while the
    // trigger would let an insert pass. So the save has to fail by itself when it can't read the
    // highest serial, instead of guessing one.
    for (const char *sql : {"CREATE TABLE REST AS SELECT * FROM LINE", "DROP TABLE LINE",
                            "CREATE VIEW LINE AS SELECT * FROM REST WHERE json('{')",
                            "CREATE TRIGGER ADDS INSTEAD OF INSERT ON LINE BEGIN "
                            "INSERT INTO REST VALUES (NEW.NO, NEW.SERIAL, NEW.ITEM, NEW.QTY); END"})
        form.run(sql);
    QVERIFY(!form.save());
    QVERIFY(plat::shownAlert());
    form.run("DROP VIEW LINE");
    form.run("ALTER TABLE REST RENAME TO LINE");
    // The row is still waiting after the failure, and with the table back it gets 3.
    QVERIFY(form.save());
    QCOMPARE(form.stored(), "1a1 2a2 3new");
}

void tst_ScrollRecords::rowBehindThoseThatAScriptHides()
{
    DetailForm form(fetchedDesign());
    form.store(upTo(6));
    // Cuts the list to four rows while a5 and a6 stay in the table. The row added as the fifth
    // must be numbered behind them and not as 5.
    form.set(AllRow, 4);
    form.lines().addScrollRow(4);
    form.type(4, "new");
    QVERIFY(form.save());
    QCOMPARE(form.stored("ITEM"), "a1 a2 a3 a4 a5 a6 new");
}

// The query may sort the rows by something else than their serials.
void tst_ScrollRecords::rowsThatSwapSerials()
{
    DetailForm form({});
    form.store({1, 2});
    // Now the first row is a2 with serial 2 and the second is a1 with serial 1. Saving by position
    // exchanges the serials, so writing one row must not hit the line that the other still
    // occupies.
    std::swap(*form.lines().rows().at(0), *form.lines().rows().at(1));
    form.type(0, "x");
    QVERIFY(form.save());
    QCOMPARE(form.stored(), "1x 2a1");
}

// The user edits what tells the rows apart.
void tst_ScrollRecords::changedKeys()
{
    for (bool renumbers : {true, false}) {
        DetailForm::Design design = designWithStory();
        // designWithStory() sets neither of these, so they are taken over from the data of the
        // test.
        design.database = fetchedDesign().database;
        design.isExtension = fetchedDesign().isExtension;
        design.itemFlags = sample::InputScndAttrib::LoadField;
        design.renumbers = renumbers;
        DetailForm form(design);
        form.store({1, 2, 3});
        form.type(3, "new");
        // The second round finds the lines by the keys that the first one saved: row 0 goes from
        // a1 to b to c, row 3 from new to bb to cc. The story must be written under the new key as
        // well.
        for (const QString item : {"b", "c"}) {
            form.type(0, item);
            form.lines().setContentString("about " + item, "STORY", 0);
            form.type(3, item + item);
            QVERIFY(form.save());
            QCOMPARE(form.scalar("SELECT STORY FROM LINE WHERE SERIAL = 1 AND NO = 1"), "about " + item);
            QCOMPARE(form.stored(), QStringLiteral("1%1 2a2 3a3 4%1%1").arg(item));
        }
        // The failed save must leave c as the known key of row 0. If d were remembered, the change
        // to e would find no line.
        form.type(0, "d");
        form.type(2, "bad");
        QVERIFY(!form.save());
        form.type(0, "e");
        // The row is renamed and then deleted without a save between, so it has to be deleted
        // under its stored key a2. The bad row moves up into its place and becomes f.
        form.type(1, "gone");
        form.call(DeleteRow, {1});
        form.type(1, "f");
        QVERIFY(form.save());
        QCOMPARE(form.stored(), renumbers ? "1e 2f 3cc" : "1e 3f 4cc");
    }
}

// The key of a row is no key of the form's record, which would be loaded again.
void tst_ScrollRecords::typedKeys()
{
    DetailForm form({.itemFlags = sample::InputScndAttrib::LoadField});
    form.store({1, 2});
    for (int row : {0, 1}) {
        form.bench.tap(form.lines().findAtom("ITEM", row)->getOwnView());
        form.bench.step(0.5);
        // The tap puts the caret between the letter and the digit, hence ax1 and ax2. The edit of
        // the second row starts while the first is still unsaved.
        form.bench.type("x");
    }
    QVERIFY(form.save());
    QCOMPARE(form.stored(), "1ax1 2ax2");
}

// Without row numbers only their keys tell the rows apart.
void tst_ScrollRecords::keysOfOtherRows()
{
    DetailForm::Design design = fetchedDesign();
    design.itemFlags = sample::InputScndAttrib::LoadField;
    design.hasRowNumbers = false;
    const QString key = ", PRIMARY KEY (NO, ITEM))";
    // Three cases: no primary key, a primary key on NO and ITEM, and the same key with a scroll
    // that has no numbers at all.
    for (const auto &[end, hasNumbers] : {std::pair(QString(")"), true), {key, true}, {key, false}}) {
        design.renumbers = !hasNumbers; // there is nothing to renumber
        if (!hasNumbers)
            design.more = withoutNumbers;
        design.tables = {"DROP TABLE LINE",
                         "CREATE TABLE LINE (NO INTEGER, SERIAL INTEGER, ITEM TEXT, QTY INTEGER" + end};
        DetailForm form(design);
        form.store({1, 2, 3});
        // SQLite reads the old values on the right, so QTY takes the old serial and marks the line
        // whatever its item becomes. The serials then start at 0 and no longer match the
        // positions.
        form.run("UPDATE LINE SET QTY = SERIAL, SERIAL = SERIAL - 1");
        form.load();
        const auto type = [&form](const QStringList &items) {
            for (int row = 0; row < items.size(); ++row)
                form.type(row, items[row]);
            return form.save();
        };
        // Each row takes the key that the next one still has. Updating a1 to a2 must neither
        // change the real a2 too nor break the primary key.
        QVERIFY(type({"a2", "a3", "a4"}));
        QCOMPARE(form.stored("ITEM || QTY"), "a21 a32 a43");
        // The keys now go round in a circle, a2 to a3 to a4 to a2, so no order of single updates
        // avoids a key that is still in use.
        QVERIFY(type({"a3", "a4", "a2"}));
        QCOMPARE(form.scalar("SELECT group_concat(X) FROM (SELECT ITEM || QTY X FROM LINE WHERE NO = 1 ORDER BY QTY)"),
                 "a31,a42,a23");
    }
}

// Each row stands in two tables, with a key in each.
void tst_ScrollRecords::keysInTwoTables()
{
    using Record = sample::InputScndAttrib;
    DetailForm::Design design = fetchedDesign();
    design.itemFlags = Record::LoadField;
    design.hasRowNumbers = design.renumbers = false;
    design.tables = {"DROP TABLE LINE", "CREATE TABLE LINE (NO INTEGER, SERIAL INTEGER, ITEM TEXT, QTY INTEGER)",
                     "CREATE TABLE STOCK (CODE TEXT, COUNT INTEGER)"};
    design.more = [](sample::Form &form, const auto &bind) {
        // CODE is the key in STOCK, and COUNT is a plain value that shows which row a code came
        // from.
        for (const auto &[name, type, flags] :
             {std::tuple("CODE", Record::Char, unsigned(Record::LoadField)), {"COUNT", Record::Int, 0u}}) {
            auto &input = form.add<sample::Input>(name, {230, 24, 50, 42});
            form.data.tie(input, {"STOCK", name, type, 20, flags});
            bind(input);
        }
    };
    DetailForm form(design);
    const auto save = [&form](const QList<QStringList> &rows) {
        for (int row = 0; row < rows.size(); ++row) {
            form.type(row, rows[row][0]);
            form.lines().setContentString(rows[row][1], "CODE", row);
            form.lines().setContentString(QString::number(row + 1), "COUNT", row);
        }
        return form.save();
    };
    const auto stored = [&form] {
        // Sorted by the keys, since these tables have no row numbers to sort by.
        return form.scalar("SELECT group_concat(X) FROM (SELECT ITEM X FROM LINE WHERE NO = 1 ORDER BY ITEM)") + ' ' +
               form.scalar("SELECT group_concat(CODE || COUNT) FROM (SELECT * FROM STOCK ORDER BY CODE)");
    };
    QVERIFY(save({{"a", "k"}, {"b", "l"}}));
    QCOMPARE(stored(), "a,b k1,l2");
    // In STOCK the first row takes l, which still belongs to the second, while the keys in LINE
    // stay. The next save does the reverse: a and b change places in LINE and the codes are new.
    QVERIFY(save({{"a", "l"}, {"b", "m"}}));
    QCOMPARE(stored(), "a,b l1,m2");
    QVERIFY(save({{"b", "n"}, {"a", "o"}}));
    QCOMPARE(stored(), "a,b n1,o2");
}

void tst_ScrollRecords::requiredValues()
{
    DetailForm form({.itemFlags = sample::InputScndAttrib::RequiredInRows});
    form.store({1, 2});
    // Row 0 loses its required item and row 2 has a quantity without one. The save deletes the
    // first and passes over the second, so a2 alone counts as valid.
    form.type(0, "");
    form.lines().setContentString("5", "QTY", 2);
    QCOMPARE(form.call(ValidRows), "1");
    QVERIFY(form.save());
    QCOMPARE(form.flags(3), "D#1 U#2 N#3");
    QCOMPARE(form.stored(), "2a2");

    // The emptied row kept its place, so a2 kept serial 2, and the text typed there now is
    // inserted as 1.
    form.type(0, "again");
    form.type(2, "whole");
    QVERIFY(form.save());
    QCOMPARE(form.stored(), "1again 2a2 3whole");
}

void tst_ScrollRecords::typedWithoutPrefix()
{
    DetailForm::Design design = fetchedDesign();
    design.itemPrefix = "K-";
    DetailForm form(design);
    form.lines().findAtom("ITEM", 0)->setContentString("12", true); // as when it is typed
    // An item that already has the prefix must not get a second one.
    form.type(1, "K-13");
    QVERIFY(form.save());
    QCOMPARE(form.stored(), "1K-12 2K-13");
    for (const char *text : {"14", ""}) {
        form.load();
        // The cell shows the item without the prefix that the table holds.
        QCOMPARE(form.lines().findAtom("ITEM", 1)->getContentString(false), "13");
        form.type(0, text);
        QVERIFY(form.save());
        QCOMPARE(form.stored("ITEM"), *text ? "K-14 K-13" : "K-13"); // no text, no prefix
    }
}

// No button has ended the edit: a timer saves, or the click of a row.
void tst_ScrollRecords::savesWhatIsBeingTyped()
{
    DetailForm form({});
    form.bench.tap(form.lines().findAtom("ITEM", 0)->getOwnView());
    form.bench.step(0.5);
    form.bench.type("nails");
    // The text box still has the focus here, so the save itself must fetch its text before it
    // collects the rows.
    QVERIFY(form.save());
    QCOMPARE(form.stored(), "1nails");
}

void tst_ScrollRecords::valuesStayForNextNumber()
{
    DetailForm form({});
    form.type(0, "a");
    // The rows stay in the form after this save but count as new. Under number 2 they are inserted
    // again, and record 1 keeps its own: 1a and a.
    QVERIFY(form.save(RecordOperation::SaveAndNumber));
    form.find<CAtom>("NO")->setContentString("2", true);
    QVERIFY(form.save());
    QCOMPARE(form.stored() + form.stored("ITEM", 2), "1aa");
}

void tst_ScrollRecords::allRowsStayForNextNumber()
{
    DetailForm form(fetchedDesign());
    form.store(upTo(15)); // of which ten show
    QVERIFY(form.save(RecordOperation::SaveAndNumber));
    form.find<CAtom>("NO")->setContentString("2", true);
    // The copy needs the five rows that the list hasn't loaded, so they have to be fetched from
    // record 1 before the number changes.
    QVERIFY(form.save());
    QCOMPARE(form.stored("ITEM", 2), form.stored("ITEM"));
}

void tst_ScrollRecords::blocks()
{
    DetailForm::Design design = fetchedDesign();
    design.script = R"(var told; on LINES.80(first, last) { told = first & "-" & last; })";
    design.more = [](sample::Form &described, const auto &bind) {
        auto &twice = described.add<sample::Input>("TWICE", {285, 24, 50, 42});
        twice.attrib.type = sample::InputScndAttrib::Int;
        sample::setFormula(twice.attrib, "QTY*2", "QTY 2 *");
        bind(twice);
        sample::setFormula(described.add<sample::Input>("FIRST").attrib, "ITEM", "ITEM"); // needs no other row
    };
    DetailForm form(design);
    form.store(upTo(33));
    QCOMPARE(form.value("told"), "1-10");
    form.screen.waits = 0;
    // Ends a drag at the offset and tells how many waits the screen had then. The count is read
    // before the steps, because it is back at 0 once the block has loaded.
    const auto dragTo = [&form](double offset) {
        form.table().setOffset({0, offset});
        form.lines().dragEnded(form.table(), false);
        const int waits = form.screen.waits;
        form.bench.step(0.5);
        form.bench.step();
        return waits;
    };
    // Ten rows of 50 in a view of 250 end at offset 250. At 100 the end is far and nothing loads;
    // 245 is close enough to fetch the next ten.
    QCOMPARE(dragTo(100), 0);
    QCOMPARE(dragTo(245), 1);
    QCOMPARE(form.screen.waits, 0);
    QCOMPARE(form.value("told"), "11-20");
    QCOMPARE(form.call(Value, {19, QString("ITEM")}), "a20");
    QCOMPARE(form.call(Value, {19, QString("TWICE")}), "2");

    // An insert moves the rows that were not loaded yet too, and a deleted one does not come again.
    form.call(DeleteRow, {0});
    QCOMPARE(form.call(InsertRow, {1}), "1");
    form.call(InsertRow, {1});
    form.type(1, "x");
    form.type(2, "y");
    QVERIFY(form.save());
    // 33 lines less one deleted and two inserted. The save has brought in the rows behind the
    // first 20 as well, so items() names all of them.
    QCOMPARE(form.items().count(' ') + 1, 34);
    QCOMPARE(form.stored("ITEM"), form.items());
    form.bench.step();
    // The list is at its end and complete, so the drag starts no search.
    QCOMPARE(dragTo(34 * 50 - 250), 0);
    QCOMPARE(form.lines().builtContent(), 34);

    form.set(Where, QString("NONSENSE = 1"));
    form.call(Load);
    QCOMPARE(form.lines().builtContent(), 34);
    form.set(Where, QString("LINE.NO = 9")); // in place of the designed condition
    form.call(Load);
    form.bench.step();
    QCOMPARE(dragTo(250), 1);
    QCOMPARE(dragTo(250), 0); // the search that found nothing was the last
    QCOMPARE(form.items(), "other");
}

void tst_ScrollRecords::nextBlockBelongsToTheRecord()
{
    DetailForm form(fetchedDesign());
    // Gives record 9 serials 2 to 31, enough for further blocks that could be taken by mistake.
    form.run("INSERT INTO LINE SELECT 9, SERIAL + 1, 'other', 1 FROM (WITH N(SERIAL) AS (SELECT 1 UNION ALL "
             "SELECT SERIAL + 1 FROM N WHERE SERIAL < 30) SELECT SERIAL FROM N)");
    form.store(upTo(15));
    form.find<CAtom>("NO")->setContentString("9", true); // which is not loaded yet
    // The next block must follow the record that the rows came from, not the number in the field.
    // Counting from 0, section 9 begins with a10, the last of the first block.
    QVERIFY(form.find<ExtensionScroll>("LINES")->moreLoadRecord());
    QCOMPARE(form.items().section(' ', 9), "a10 a11 a12 a13 a14 a15");

    form.load();
    form.find<ExtensionScroll>("LINES")->clearContentOfStructData(); // a service brings others
    form.type(0, "x");
    form.bench.step();
    // Rows from a service are no first block of the table, so nothing may be loaded behind them.
    QVERIFY(!form.find<ExtensionScroll>("LINES")->moreLoadRecord());
    QCOMPARE(form.items(), "x");
}

// A cursor that goes by numbers would leave out a row.
void tst_ScrollRecords::nextBlockAfterDeletion()
{
    DetailForm form(fetchedDesign());
    form.store(upTo(15));
    // The save renumbers the lines, so a11, the first that isn't loaded, gets number 10. A search
    // for numbers above the 10 last seen would begin with a12.
    form.call(DeleteRow, {0});
    QVERIFY(form.save());
    QVERIFY(form.find<ExtensionScroll>("LINES")->moreLoadRecord());
    QCOMPARE(form.items(), form.stored("ITEM"));
}

void tst_ScrollRecords::fastSwipeLoadsMore()
{
    DetailForm form({.isExtension = true});
    form.store(upTo(33));
    form.bench.drag(&form.table(), {0, -100}, 0.05); // the table rolls on to the end
    form.bench.step(5);
    // One block of ten came with the swipe, though the table passed many positions near its end
    // while rolling.
    QCOMPARE(form.lines().builtContent(), 20);
}

void tst_ScrollRecords::shorterRecordComesIntoSight()
{
    DetailForm form({.isExtension = true});
    form.store(upTo(10));
    form.table().setOffset({0, 250});
    form.load();
    // The same ten rows come back, so the place in the list is kept. With the single line of
    // record 9 the old offset would show an empty table.
    QCOMPARE(form.table().offset().y(), 250);
    form.set(Where, QString("LINE.NO = 9"));
    form.call(Load);
    form.bench.step();
    QCOMPARE(form.table().offset().y(), 0);

    form.table().setOffset({0, 250});
    form.call(Clear); // the rows of a new record
    form.bench.step();
    QCOMPARE(form.table().offset().y(), 0);
}

void tst_ScrollRecords::statementWithItsOwnLimit()
{
    DetailForm form({.database = DetailForm::Json, .isExtension = true});
    // The condition has a LIMIT of its own in a subquery. It must not be mixed up with the limit
    // that a block of rows needs.
    form.set(Where, QString("SERIAL IN (SELECT SERIAL FROM LINE WHERE NO = 1 LIMIT 2) AND NO = 1"));
    form.store({1, 2, 3});
    QVERIFY(!form.find<ExtensionScroll>("LINES")->moreLoadRecord());
    QCOMPARE(form.items(), "a1 a2");
}

void tst_ScrollRecords::growingTableLoadsAll()
{
    DetailForm form({.database = DetailForm::Json, .isExtension = true, .options = sample::ScrollAttrib::Grows});
    // The raw string stores a backslash and an n, which SQLite leaves as they are; the list turns
    // them into a line break.
    form.run(R"(INSERT INTO LINE VALUES (1, 40, 'two\nlines', 1))");
    form.store(upTo(22));
    // A growing table has no rest to load: all 23 lines are there, beyond the usual ten, and the
    // last keeps its serial 40.
    QVERIFY(!form.find<ExtensionScroll>("LINES")->moreLoadRecord());
    QCOMPARE(form.lines().lineCount(), 23);
    QCOMPARE(form.call(Value, {22, QString("ITEM")}), "two\nlines");
    QCOMPARE(form.lines().getContentScrollIndex(22), "40");
}

void tst_ScrollRecords::addedRowOfGrowingTable()
{
    DetailForm form({.isExtension = true, .allRows = 100, .options = sample::ScrollAttrib::Grows});
    form.store({1});
    form.bench.step();
    QCOMPARE(form.call(InsertRow), "1");
    form.bench.step();
    // Of the 100 possible rows the table shows only the two in use.
    QCOMPARE(form.lines().lineCount(), 2);
    form.bench.tap(form.lines().findAtom("ITEM", 1)->getOwnView());
    form.bench.step(0.5);
    form.bench.type("new");
    form.lines().layout()->reload(); // as when another row grows
    form.bench.step();
    // Laying out the table again must not take the focus from the cell that is being typed in, or
    // the text would be lost.
    QVERIFY(plat::TextBox::focused());
    QVERIFY(form.save());
    form.bench.step();
    QCOMPARE(form.lines().lineCount(), 2);
    QCOMPARE(form.stored(), "1a1 2new");
}

void tst_ScrollRecords::wrapPanelWithoutDeletedRow()
{
    DetailForm form({.isExtension = true, .options = sample::ScrollAttrib::Wraps});
    form.store({1, 2});
    form.call(DeleteRow, {0});
    form.bench.step();
    // A wrap panel leaves no gap for a deleted row.
    QCOMPARE(form.lines().layout()->shownItems().size(), 1);
}

void tst_ScrollRecords::properties()
{
    DetailForm form({});
    form.store({1, 2});
    QCOMPARE(form.call(InsertMode, {0}), "");
    // Without a row the call answers error 9, and with a row past the last one, here 10 of 0 to 9,
    // error 10.
    QCOMPARE(form.call(InsertMode), "error 9");
    QCOMPARE(form.call(InsertMode, {10}), "error 10");
    form.set(InsertMode, 1136, {0});
    QCOMPARE(form.call(17, {0}), "1136");
    form.run("UPDATE LINE SET ITEM = 'changed' WHERE NO = 1");
    QVERIFY(form.save());
    // The table was changed behind the form. Row 0 is written back as a1 because its mode was set,
    // though none of its cells was edited; row 1 is left as it is in the table.
    QCOMPARE(form.stored(), "1a1 2changed");

    form.set(SelectedIndex, 1);
    // Row -1 stands for the selected one, here row 1.
    QCOMPARE(form.set(Value, QString("b"), {QString("ITEM"), -1}), 0);
    QCOMPARE(form.call(Value, {1, QString("ITEM")}), "b");
    QCOMPARE(form.set(Value, QString("b"), {1}), 9);
    form.document->setSelectedScrollColAtom(form.lines().findAtom("QTY", 0));
    QCOMPARE(form.call(444) + form.call(445) + form.call(SelectedData), "1QTY1");

    QCOMPARE(form.set(AllRow, 3), 10);
    QCOMPARE(form.set(AllRow, INT_MAX), 10);
    QCOMPARE(form.set(PageRow, 11), 10);
    // The sum is 0 when both are accepted. Two visible rows of 50 then make the table 100 high.
    QCOMPARE(form.set(AllRow, 12) + form.set(PageRow, 2), 0);
    QCOMPARE(form.lines().rows().size(), 12);
    QCOMPARE(form.table().frame().height(), 100);

    QCOMPARE(form.call(DeleteRow), "1"); // the selected one
    QCOMPARE(form.call(ValidRows), "1");
    form.call(Clear);
    QCOMPARE(form.lines().rows().size(), 12);
    // Read this as -1 and 0: Clear also drops the selection, while the twelve rows stay.
    QCOMPARE(form.call(SelectedIndex) + form.call(420), "-10");
}

void tst_ScrollRecords::import()
{
    DetailForm form({.allRows = 2});
    // Cells behind the last column and rows behind the last row are left out, and the import still
    // succeeds.
    QVERIFY(form.lines().setExcelValue({{"a"}, {"b", "2", "", "too wide"}, {"too long"}}, 0, false));
    QVERIFY(form.save());
    QCOMPARE(form.stored("ITEM || IFNULL(QTY, '')"), "a b2");
}

void tst_ScrollRecords::importOverStoredRows_data()
{
    QTest::addColumn<bool>("isExtension");
    QTest::addColumn<bool>("renumbers");
    QTest::newRow("numbered by position") << false << true;
    QTest::newRow("with numbers that stay") << false << false;
    QTest::newRow("extension scroll") << true << true;
}

void tst_ScrollRecords::importOverStoredRows()
{
    QFETCH(bool, isExtension);
    QFETCH(bool, renumbers);
    DetailForm form({.isExtension = isExtension, .renumbers = renumbers});
    // The formula fills QTY of the imported rows, 4 to 8 and 6 to 12. The stored lines must keep
    // their 1.
    form.find<CAtom>("QTY")->set_RefProperty(MemberId::Formula, {}, QString("ITEM * 2"));
    form.store({1, 2, 5});
    QVERIFY(form.lines().setExcelValue({{"4"}, {"6"}}, 0, false));
    QCOMPARE(form.lines().getData(1, "QTY", false), "12"); // and not "12.", which the field's length would leave
    QVERIFY(form.save());
    // The import takes the places of the rows on the screen but replaces no stored line. The new
    // lines are numbered behind the highest serial, 5.
    QCOMPARE(form.stored("SERIAL || ':' || ITEM || ':' || QTY"), "1:a1:1 2:a2:1 5:a5:1 6:4:8 7:6:12");
}

void tst_ScrollRecords::importIntoGrowingTable()
{
    DetailForm form({.isExtension = true, .options = sample::ScrollAttrib::Grows});
    form.bench.step(); // drops the unused rows
    form.lines().addScrollRow(0);
    form.type(0, "a");
    // The list has a single unsaved row. The import overwrites it and adds the two rows that are
    // missing.
    QVERIFY(form.lines().setExcelValue({{"x"}, {"y"}, {"z"}}, 0, false));
    QVERIFY(form.save());
    QCOMPARE(form.stored("ITEM"), "x y z");
}

void tst_ScrollRecords::importBesideUnseenRows()
{
    DetailForm form(fetchedDesign());
    form.store(upTo(15)); // of which ten show
    QVERIFY(form.lines().setExcelValue({{"x"}, {"y"}}, 0, false));
    QVERIFY(form.save());
    // Two new lines follow the 15 stored ones, also behind the five that aren't loaded.
    QCOMPARE(form.stored().section(' ', 13), "14a14 15a15 16x 17y");

    form.set(Where, QString("NO = 1 AND ITEM = 'x'"));
    form.call(Load);
    // The filter shows x alone; z takes its place in the list, but goes into the table as a line
    // of its own, 18.
    QVERIFY(form.lines().setExcelValue({{"z"}}, 0, false));
    QVERIFY(form.save());
    QCOMPARE(form.stored().section(' ', 14), "15a15 16x 17y 18z");
}

void tst_ScrollRecords::newRowAfterFailedBlock()
{
    DetailForm form({.database = DetailForm::Json, .isExtension = true});
    form.store(upTo(15));
    // With the table away the block can't be read. This failure must not count as the end of the
    // lines, or the new row would get 11 instead of 16.
    form.run("ALTER TABLE LINE RENAME TO AWAY");
    QVERIFY(!form.find<ExtensionScroll>("LINES")->moreLoadRecord());
    form.run("ALTER TABLE AWAY RENAME TO LINE");
    form.lines().addScrollRow(10);
    form.type(10, "new");
    QVERIFY(form.save());
    QCOMPARE(form.stored().section(' ', 9), "10a10 11a11 12a12 13a13 14a14 15a15 16new");
}

void tst_ScrollRecords::insertAndDeleteFlags()
{
    DetailForm form({.isExtension = true, .allRows = 5});
    form.store({1, 2});
    form.type(2, "c");
    form.set(SelectedIndex, 2);
    form.call(DeleteRow, {1});
    // With a2 deleted, c moves up and takes over number 2 as a changed row, while the deletion is
    // listed behind it as D#3. The selection goes along from 2 to 1.
    QCOMPARE(form.flags(9), "U#1 C#2 D#3 N#4");
    QCOMPARE(form.call(SelectedIndex), "1");
    form.call(DeleteRow, {3}); // an unused row takes no built one along
    QCOMPARE(form.call(ValidRows), "2");

    form.load();
    form.set(SelectedIndex, 3);
    form.call(InsertRow, {3});
    // The inserted row makes six of the five, and pushes the selected one from 3 to 4.
    QCOMPARE(form.flags(9), "U#1 U#2 N#3 I#4 N#5 N#6");
    QCOMPARE(form.call(SelectedIndex), "4");
}

void tst_ScrollRecords::fillsByScriptAndService()
{
    DetailForm form({.isExtension = true});
    VxDataTable table;
    // The first name matches no column and is passed over; the second finds ITEM in spite of its
    // small letters.
    table.setColumnNames("unknown;item");
    table.addRow({"1", "a"});
    table.addRow({"2", "b"});
    VariantX rows;
    rows.setValueWithCObjectX(std::make_shared<CDataTableServer>(&table, false));
    // A whole table can't be set into one row, so nothing changes.
    form.set(Value, rows, {0});
    QCOMPARE(form.items(), "");
    form.set(Value, rows);
    QCOMPARE(form.items() + form.flags(9), "a bI#1 I#2");

    form.set(AllRow, 4);
    QCOMPARE(form.flags(9), "I#1 I#2 N#3 N#4");
    // A row this far out is ignored instead of making the list grow.
    form.lines().addScrollRow(INT_MAX);
    QCOMPARE(form.lines().rows().size(), 4);

    // A service clears once for each reply.
    for (const QStringList &reply : {QStringList{"x", "y", "z"}, QStringList{"w"}}) {
        // Clearing before each row must empty the list only at the first, or y would wipe out x.
        // The step below ends the reply, and the next clear counts again: w leaves neither y nor z
        // behind.
        for (int row = 0; row < reply.size(); ++row) {
            form.find<ExtensionScroll>("LINES")->clearContentOfStructData();
            form.type(row, reply[row]);
        }
        form.bench.step();
        QCOMPARE(form.items(), reply.join(' '));
    }
}

void tst_ScrollRecords::propertyOfAllItems()
{
    DetailForm form({.isExtension = true});
    form.store({1, 2});
    const auto isHidden = [&form](int row) { return form.lines().findAtom("QTY", row)->getAttrib()->isHidden(); };
    form.lines().setPropertyAllRow(form.find<CAtom>("QTY"), Hidden, {}, 1);
    QVERIFY(isHidden(0) && isHidden(9));
    form.load();
    // A property set for all rows outlasts a load, and is taken back by Clear.
    QVERIFY(isHidden(0) && isHidden(9));
    form.call(Clear);
    QVERIFY(!isHidden(0));

    // A value shows in the empty rows too, which are not saved until the user fills them.
    form.load();
    form.lines().setPropertyAllRow(form.find<CAtom>("QTY"), Value, {}, 7);
    QCOMPARE(form.call(Value, {5, QString("QTY")}), "7");
    form.type(2, "new");
    QVERIFY(form.save());
    // The seven empty rows show a 7 too but aren't saved; a17 reads as item a1 with quantity 7.
    QCOMPARE(form.stored("ITEM || QTY"), "a17 a27 new7");
}

void tst_ScrollRecords::pictureByRequest()
{
    TestServer server;
    DetailForm form({.isExtension = true});
    form.store({1, 2});
    server.on("/blob", [](const TestServer::Request &request) { return QByteArray("of " + request.body); });
    const QString request = server.url("/blob") + "|a|b";
    // The first call only sends the request and comes back empty. What follows the address after
    // the first bar is the body, a|b.
    QVERIFY(form.lines().getImageData(1, 2, "QTY", request).isEmpty());
    form.call(DeleteRow, {0}); // the picture follows its row
    form.bench.settle();
    QCOMPARE(form.lines().getImageData(0, 2, "QTY", request), "of a|b");
    // The second call takes the picture that has arrived, under the new index of its row, and asks
    // the server no more.
    QCOMPARE(server.requests().size(), 1);
}

void tst_ScrollRecords::foundWithoutAnswer_data()
{
    QTest::addColumn<bool>("isRenumbered");
    QTest::addColumn<QString>("stored");
    QTest::addColumn<QString>("found");
    QTest::newRow("nothing done") << true << "1 2"
                                  << "U#2milk I#3rum D#1tea";
    QTest::newRow("the new row alone") << true << "1 2 3"
                                       << "C#1milk C#2rum D#3tea";
    // Serial 1 is gone, so the deletion was done and tea is dropped; 3 is missing, so rum must
    // still be inserted.
    QTest::newRow("the deletion alone") << true << "2"
                                        << "C#2milk I#3rum";
    QTest::newRow("among rows that the list has not loaded") << true << "2 3 4 5"
                                                             << "C#2milk C#3rum";
    QTest::newRow("rows keep their numbers") << false << "1 2 3"
                                             << "C#2milk C#3rum D#1tea";
    // Without renumbering a missing serial proves no deletion, as the filter may hide the line;
    // milk stays unchanged and tea is still to be deleted.
    QTest::newRow("a filter leaves one out") << false << "3"
                                             << "U#2milk C#3rum D#1tea";
}

// Of tea and milk, tea was deleted, and rum is new.
void tst_ScrollRecords::foundWithoutAnswer()
{
    QFETCH(bool, isRenumbered);
    QFETCH(QString, stored);
    RowBuffer rows;
    for (const QString text : {"tea", "milk", "rum"}) {
        const int row = rows.size();
        rows.insert(row, row + 1).values = {text};
        rows.setLoaded(row, QString::number(row + 1));
        // All three rows get numbers 1 to 3 as if loaded; only rum is then marked as new.
        rows.at(row)->setLetter(text == "rum" ? RowFlag::Inserted : RowFlag::Unchanged);
    }
    rows.remove(0);
    rows.findAgain(stored.split(' '), isRenumbered);
    QStringList found;
    for (int row = 0; row < rows.size(); ++row)
        found << rows.at(row)->real.text() + rows.at(row)->values[0];
    for (const ScrollRow &row : rows.deletedRows())
        found << row.real.text() + row.values[0];
    QTEST(found.join(' '), "found");
}

// Constructed before main() starts, so the test needs no call from elsewhere.
static const TestCase s_case = testCase<tst_ScrollRecords>();

#include "tst_ScrollRecords.moc"
