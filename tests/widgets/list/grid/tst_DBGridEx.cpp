/*
 * Drives a data grid on an open form against a small SQL table and compares what the cells show
 * with what the table holds afterwards. A GridForm builds the form description, lets the test
 * change it, creates the table T and opens the form, so a test starts with three loaded rows. The
 * usual path is to type into a cell, save through the document and read T back with plain SQL,
 * past the grid. Tests that fetch a place repeat this with the data in a file or behind a server.
 * The tests of the statements skip the saving and look at the SQL text itself.
 */
#include "engine/data/RecordOperation.h"
#include "engine/widget/Events.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/Label.h"
#include "platform/controls/TextBox.h"
#include "platform/screen/Alert.h"
#include "samples/widgets/DataGrid.h"
#include "samples/widgets/Inputs.h"
#include "support/FormDatabase.h"
#include "support/HostileTexts.h"
#include "support/TestCase.h"
#include "support/TestForm.h"
#include "widgets/input/InputClasses.h"
#include "widgets/list/ListClasses.h"
#include "widgets/list/grid/DBGridEx.h"
#include "widgets/list/grid/DBGridExAttrib.h"
#include "widgets/list/grid/GridStatements.h"
#include "widgets/list/grid/GridTableViewCell.h"
#include "widgets/list/grid/UIDBGridExAtom.h"

#include <QTest>

namespace {

using Design = std::function<void(sample::Form &, sample::DBGridEx &)>;

// An open form whose grid shows the table T, in columns of 80 points.
class GridForm : public TestForm
{
public:
    // The base class opens nothing yet: it takes the finished description, and the database then
    // needs its appSetting. T must be filled before open(), because the grid is described as
    // searching at the start and would otherwise find no table.
    explicit GridForm(const Design &design = {}, int place = FormDatabase::File)
        : TestForm(described(design)), database(*appSetting, place)
    {
        database.run("CREATE TABLE T (ID INTEGER PRIMARY KEY, NAME TEXT UNIQUE, UNIT TEXT, QTY INTEGER)");
        // The names run against the IDs, so sorting by NAME turns the rows round. Rows 1 and 2
        // share a unit, which the grid leaves out when it repeats, and the two NULLs test that a
        // row is still found by a field without a value.
        database.run("INSERT INTO T VALUES (1, 'c', '1', NULL), (2, 'b', '1', 20), (3, 'a', NULL, 30)");
        document->initDbIndexToKeyArray();
        open();
        grid = find<DBGridEx>("GRID");
        bench.step();
    }

    // The whole table as one text, at the start "1,c,1,-;2,b,1,20;3,a,-,30". The IFNULL is needed
    // because a NULL makes the whole concatenation NULL, and GROUP_CONCAT leaves such a row out.
    // Other terms give other views of it: "NAME" yields "c;b;a".
    QString stored(const QString &terms = "ID || ',' || NAME || ',' || IFNULL(UNIT, '-') || ',' || IFNULL(QTY, '-')")
    {
        return database.value("SELECT GROUP_CONCAT(" + terms + ", ';') FROM (SELECT * FROM T ORDER BY ID)");
    }
    // Goes through the document, as the saving of a whole form does, so that the form's own record
    // and the grid are written together. A result of -1 means failure.
    bool save() { return document->DBIO(false, RecordOperation::Save, nullptr, nullptr) != -1; }

    UIDBGridExAtom &view() const { return *dynamic_cast<UIDBGridExAtom *>(grid->getAtomView()->views().back()); }
    // Steps the bench first, so that the table has laid out what was changed before. Ask for the
    // cell again after each change instead of keeping the reference, since the table may build its
    // cells anew.
    GridTableViewCell &cell(int row)
    {
        bench.step();
        return *static_cast<GridTableViewCell *>(view().table()->cellAt(row));
    }
    // Takes the labels and not the data, so a repeated unit comes out empty: the second row reads
    // "2,b,,20" although its unit is stored as 1.
    QString shown(int row)
    {
        QStringList texts;
        for (const plat::Label *label : cell(row).labels())
            texts.append(label->text());
        return texts.join(u',');
    }
    QString titles(const plat::View *header) // each with the middle of its place
    {
        bench.step();
        QStringList texts;
        for (const plat::View *inner : header->views()) {
            if (const auto *label = dynamic_cast<const plat::Label *>(inner); label && !label->text().isEmpty())
                texts.append(label->text() + '@' + QString::number(label->frame().center().x()));
        }
        return texts.join(u' ');
    }
    // Holds for columns of 80 points that begin at the left edge: column 1 is tapped at x = 100. A
    // test that changes the widths cannot use it for the columns behind.
    void tap(plat::View *target, int column)
    {
        bench.tap(target, {column * 80 + 20.0, 10});
        bench.step(0.5);
    }
    // Sets the whole text and leaves the box without Enter or Tab, so the next tap or save has to
    // fetch it from the open edit. A failing check ends this helper but not the test that called
    // it.
    void type(int row, int column, const QString &text) // the edit stays open
    {
        tap(&cell(row), column);
        QVERIFY(plat::TextBox::focused());
        plat::TextBox::focused()->setText(text);
    }
    ScriptResult set(int id, std::initializer_list<VariantX> args, const VariantX &value)
    {
        return grid->setProperty(id, CVarArrayX::arguments(args), value);
    }

    FormDatabase database;
    DBGridEx *grid = nullptr;

private:
    // Static, because it runs while the base class is still being constructed. The design is
    // called last and can therefore override whatever is set here.
    static sample::Form described(const Design &design)
    {
        sample::Form form;
        auto &grid = form.add<sample::DBGridEx>("GRID", {0, 0, 320, 300});
        for (const QString field : {"ID", "NAME", "UNIT", "QTY"}) {
            auto &column = grid.attrib.addColumn("T", field, field == "ID" || field == "QTY" ? "int" : "char");
            // The name by which the statements know the column: the placeholders @NAME and
            // @NAME_New and the generated condition are made from it. A column with an empty name
            // takes no part in them.
            column.columnName = field;
            column.gridWidth = 80;
        }
        // Stored and shown value differ here: 1 is shown as "box" and 2 as "pack". What is saved
        // must be the number and not the word.
        grid.attrib.columns[2]->display = "$USER:1=box,2=pack";
        grid.attrib.columns[2]->flags = sample::BrowseAtom::HidesRepeated;
        grid.attrib.gridFlags |= sample::DBGridExAttrib::SearchesAtStart;
        grid.listSqlIndex = grid.searchSql = form.data.addSelect("T", {"ID", "NAME", "UNIT", "QTY"});
        grid.insertSql = form.data.add("ADD", "INSERT INTO T VALUES (@ID, @NAME, @UNIT, @QTY)");
        // The values typed go in through the _New placeholders. The condition on the ID is not the
        // one that counts: GridStatements puts its own in place of it, made from the old values of
        // the named columns, so that a row changed by somebody else is not overwritten.
        grid.updateSql = form.data.add("SET", "UPDATE T SET NAME=@NAME_New, UNIT=@UNIT_New, QTY=@QTY_New WHERE ID=@ID");
        if (design)
            design(form, grid);
        return form;
    }
};

// A script value that holds a list, for writing a whole row or column at once. The array lives
// inside the value, so it is filled before the value is returned.
VariantX arrayOf(const QStringList &texts)
{
    VariantX value;
    CVarArrayX &array = value.makeVarArray();
    for (const QString &text : texts)
        array.add(text);
    return value;
}

} // namespace

class tst_DBGridEx : public QObject
{
    Q_OBJECT
private slots:
    void initTestCase()
    {
        registerInputClasses();
        registerListClasses();
    }
    void recordOfEachVersion_data();
    void recordOfEachVersion();
    void statements_data();
    void statements();
    void fractions_data();
    void fractions();
    // addPlaces() supplies the column "place" that the test fetches, so the same steps run once
    // for each place it lists.
    void savesWhatWasTypedAndNoMore_data() { addPlaces(); }
    void savesWhatWasTypedAndNoMore();
    void showsWhatIsNoNumber();
    void savesHostileTexts();
    void savesBesideAComputedNumber_data() { addPlaces(); }
    void savesBesideAComputedNumber();
    void savesBesideBlanksAndLineEnds_data() { addPlaces(); }
    void savesBesideBlanksAndLineEnds();
    void failedRowsAreSentAgain_data();
    void failedRowsAreSentAgain();
    void rowThatWasNotWrittenIsNotSaved();
    void failedSearchKeepsWhatWasTyped_data() { addPlaces(); }
    void failedSearchKeepsWhatWasTyped();
    void savesBesideARecord_data();
    void savesBesideARecord();
    void scriptsWriteRows();
    void importedRowsAreInserted();
    void editsFollowTheirRows();
    void serverSortsWhatItStillHolds();
    void header();
    void taps_data();
    void taps();
    void secondTapUnselectsTheCell();
    void tabEditsTheNextText();
    void handlerMayClearTheGrid();
    void checkBoxesAreNotSaved();
};

void tst_DBGridEx::recordOfEachVersion_data()
{
    QTest::addColumn<int>("version");
    QTest::addColumn<int>("layout");
    QTest::addColumn<int>("widget");
    // The version of the attributes varies here while layout and widget stay new. The two rows
    // below lower one of those instead, as either is enough to leave the grid without saving.
    for (int version : {102, 103, 104, 112, 113, 121, 122, 123})
        QTest::addRow("%d", version) << version << 111 << 102;
    QTest::newRow("the old layout") << 102 << 100 << 102;
    QTest::newRow("a widget without statements") << 102 << 111 << 101;
}

void tst_DBGridEx::recordOfEachVersion()
{
    QFETCH(int, version);
    QFETCH(int, layout);
    QFETCH(int, widget);
    sample::Versions versions = sample::newestVersions();
    versions["__CAtom"] = widget;
    versions["__CAttrib"] = version;
    versions["__LJDoc"] = layout;
    const auto written = std::make_shared<sample::DBGridExAttrib>();
    written->rowHeight = 40;
    // An absurd count in the file must be cut down on reading, which the last check asks for, or
    // the header would get more than two thousand million rows.
    written->headerRows = INT_MAX;
    sample::Archive file(versions);
    file.object(written).int32(77);

    TestForm::registerClasses();
    CArchiveX archive(file.file());
    archive.serializeVersionMap();
    const auto read = archive.readObject<DBGridExAttrib>();
    // The number was written right behind the grid's record. It comes back as 77 only if the
    // reader took exactly as many bytes as this version has; one field too many or too few would
    // shift it.
    QCOMPARE(archive.toInt(), 77);
    QCOMPARE(read->rowHeight(), 40);
    QCOMPARE(read->colorGridLine().toArgb(), written->lineColor);
    const bool isSaved = layout > 100 && widget > 101;
    QCOMPARE(read->canSave(), isSaved);
    QCOMPARE(read->readOnly(), !isSaved); // or its edits would be lost
    QVERIFY(read->fixedRow() < 100);
}

void tst_DBGridEx::statements_data()
{
    QTest::addColumn<QString>("pattern");
    QTest::addColumn<QStringList>("values");
    QTest::addColumn<QStringList>("old"); // none: an insert
    QTest::addColumn<QString>("sql");
    // A null text stands for a missing value and becomes the SQL word null, while an empty one
    // becomes ''. The cases below rely on this difference.
    const QString null;
    const QStringList none, row{"1", "2", "3"};
    // ID is a number and stands bare, the other two are quoted. The text begins with a blank,
    // which is why one case below expects two blanks in a row.
    const QString where = " WHERE ID=1 AND ID2='2' AND DAY='3'";
    // @ID is also the beginning of @ID2. Were it replaced first, "@id2" would turn into 12 instead
    // of '2'.
    QTest::newRow("the longest placeholder, in any case, each time")
        << "@id2 @ID @ID @Day" << row << none << "'2' 1 1 '3'";
    // Neither the quoted text of the pattern nor a value that was just put in is searched for
    // placeholders: ID2 has the value "@ID", and this must arrive as it is.
    QTest::newRow("texts are not searched") << "'@ID' @ID2" << QStringList{"1", "@ID", ""} << none << "'@ID' '@ID'";
    // ID is a number column, but "1 OR 1" is no number and so gets quotes. Bare, it would become
    // part of the statement's logic.
    QTest::newRow("no number, empty, missing")
        << "@ID @ID2 @DAY" << QStringList{"1 OR 1", "", null} << none << "'1 OR 1' '' null";
    // Put in directly, the value would give 9--1, and SQL reads two minus signs as the start of a
    // remark. The blank keeps them apart.
    QTest::newRow("a minus begins no remark") << "9-@ID" << QStringList{"-1"} << none << "9- -1";
    // The WHERE inside the parentheses belongs to a subquery and stays, with its placeholder
    // filled in. The last one, at the outer level, gives way to the condition on the old values.
    QTest::newRow("only the outer condition goes")
        << "SET A=(B WHERE @ID_New) WHERE X" << row << row << "SET A=(B WHERE 1) " + where;
    QTest::newRow("a semicolon does not cut off the condition") << "SET A=1; " << row << row << "SET A=1" + where;
    // Appended on the same line, the condition would be part of the remark and the update would
    // hit the whole table. Hence the line end here, and the added end of the remark in the next
    // case.
    QTest::newRow("nor does a remark") << "SET A=1 -- all" << row << row << "SET A=1 -- all\n" + where;
    QTest::newRow("not even one without end") << "SET A=1 /* all" << row << row << "SET A=1 /* all*/" + where;
    // A placeholder inside a remark stays unfilled, because a value with a line end in it would
    // finish the remark and the rest of the value would run as SQL.
    QTest::newRow("a value could end a remark") << "@ID -- @ID2\n" << row << none << "1 -- @ID2\n";
    // Within brackets the apostrophe is part of a name. Taken for the start of a text, it would
    // swallow the @ID behind it.
    QTest::newRow("a quote in the name of a column") << "[it's] @ID" << row << none << "[it's] 1";
    QTest::newRow("MS SQL reads no 14 digits in a row")
        << "@DAY" << QStringList{"", "", "20261227101500"} << none << "'20261227 10:15:00'";
    // An old value that is empty may be '' or NULL in the table, so both are accepted. A missing
    // one matches NULL alone, and with "is", since a comparison by = with NULL is not true for a
    // row.
    QTest::newRow("empty and missing old values")
        << "SET" << row << QStringList{"", "", null}
        << "SET WHERE (ID='' OR ID IS NULL) AND (ID2='' OR ID2 IS NULL) AND DAY is NULL";
}

void tst_DBGridEx::statements()
{
    QFETCH(QString, pattern);
    QFETCH(QStringList, values);
    QFETCH(QStringList, old);
    GridForm form([](sample::Form &, sample::DBGridEx &grid) {
        grid.attrib.columns[3]->columnName = QString(); // neither written nor tested
        grid.attrib.columns[1]->columnName = "ID2";
        grid.attrib.columns[2]->columnName = "DAY";
        grid.attrib.columns[2]->type = "datetime";
    });
    const DataSourceInfo server("", "", "", "", "", DataSourceInfo::MsSql, 0);
    const GridStatements maker(form.grid->getColumnList(), server);
    // An empty list of old values chooses the insert. The form is needed just for its columns as
    // the widget has read them; nothing is sent to a database.
    QTEST(old.isEmpty() ? maker.insert(pattern, values) : maker.update(pattern, values, old), "sql");
}

void tst_DBGridEx::fractions_data()
{
    QTest::addColumn<QString>("type");
    QTest::addColumn<QString>("old");
    QTest::addColumn<QString>("sql");
    QTest::newRow("finds no other one") << "double"
                                        << "12500.1"
                                        << "SET QTY=12500.1 WHERE QTY=12500.1";
    // The cell shows 0.3. As that is unchanged, the column is set to itself, or the save would cut
    // off the further digits. The condition accepts the shown and the full value.
    QTest::newRow("with more digits than it shows") << "double"
                                                    << "0.30000000000000004"
                                                    << "SET QTY=QTY WHERE (QTY=0.3 OR QTY=0.30000000000000004)";
    // Single precision keeps 0.1 as about 0.1000000015, so a test for equality could miss it. The
    // difference of 1.5e-9 lies within the tolerance of 0.1 * 0.00000006 = 6e-9.
    QTest::newRow("of single precision") << "float"
                                         << "0.1"
                                         << "SET QTY=0.1 WHERE ABS(QTY-(0.1))<=ABS(0.1)*0.00000006";
}

void tst_DBGridEx::fractions()
{
    QFETCH(QString, type);
    QFETCH(QString, old);
    GridForm form([&type](sample::Form &, sample::DBGridEx &grid) {
        // Without names the first three columns drop out of the statement, and the expected text
        // is about the number alone.
        for (int column = 0; column < 3; ++column)
            grid.attrib.columns[column]->columnName = QString();
        grid.attrib.columns[3]->type = type;
    });
    const DataSourceInfo server("", "", "", "", "", DataSourceInfo::MsSql, 0);
    const BrowseColumns &columns = form.grid->getColumnList();
    // The new value is the shown form of the old one, as in a row where this cell was not edited.
    const QStringList shown{"", "", "", GridStatements::shown(*columns[3], old, false)};
    QTEST(GridStatements(columns, server).update("SET QTY=@QTY_New", shown, {"", "", "", old}), "sql");
}

void tst_DBGridEx::savesWhatWasTypedAndNoMore()
{
    QFETCH(int, place);
    GridForm form({}, place);
    QCOMPARE(form.shown(0) + ';' + form.shown(1), "1,c,box,;2,b,,20");
    // Each save must find the row by what the one before has written.
    for (const QString text :
         {"O'Neil", "a\\", "#NAME", "@QTY_New", "[SYSDATE]", " ORDER BY ", " LIMIT 1", "a:b", "<null>"}) {
        // The texts look like quotes, placeholders or pieces of SQL and must be stored letter by
        // letter. Even "<null>" stays a text when typed, whereas a script that sets it stores a
        // real NULL.
        form.type(1, 1, text);
        QVERIFY2(form.save(), qPrintable(text));
        QCOMPARE(form.stored(), "1,c,1,-;2," + text + ",1,20;3,a,-,30");
    }
    form.type(2, 3, "31");
    form.type(0, 1, "x");
    // The comma groups thousands here, so 1234 is stored. In "2,5" below it cannot do so; that
    // text is kept as it was typed, and the save after it must find the row by it.
    form.type(0, 3, "1,234");
    form.type(2, 3, "2,5"); // what is no number is taken too
    QVERIFY(form.save());
    form.type(2, 1, "b");
    QVERIFY(form.save());
    QCOMPARE(form.stored(), "1,x,1,1234;2,<null>,1,20;3,b,-,2,5");
    // With the rows gone, an update would find nothing and fail. Nothing was typed since the last
    // save, so this one must succeed without sending a statement. A file has no server to count
    // with, and there the success alone is tested.
    form.database.run("DELETE FROM T");
    const qsizetype sent = form.database.server ? form.database.server->statements().size() : 0;
    QVERIFY(form.save());
    QCOMPARE(form.database.server ? form.database.server->statements().size() : 0, sent);
}

void tst_DBGridEx::showsWhatIsNoNumber()
{
    GridForm form([](sample::Form &, sample::DBGridEx &grid) {
        grid.attrib.columns[3]->type = "double";
        grid.attrib.columns[3]->decimals = 2;
    });
    // "12,50" is not a number with grouped thousands and "abc" is none at all: both are stored and
    // shown as typed. "1,234.5" is one; it is stored as 1234.5 and shown with two decimals.
    form.type(0, 3, "12,50");
    form.type(1, 3, "abc");
    form.type(2, 3, "1,234.5");
    QVERIFY(form.save());
    QCOMPARE(form.stored("QTY"), "12,50;abc;1234.5");
    QCOMPARE(form.shown(0) + ';' + form.shown(1) + ';' + form.shown(2), "1,c,box,12,50;2,b,,abc;3,a,,1234.50");
}

void tst_DBGridEx::savesHostileTexts()
{
    const QStringList texts = hostileTexts();
    GridForm form;
    // Adds rows with the IDs from 4 up to the number of texts, so that the row at index 0 has ID 1
    // and there is one row for each text. The grid has to search again to see them.
    form.database.run(QString("WITH N(I) AS (SELECT 4 UNION ALL SELECT I + 1 FROM N WHERE I < %1) "
                              "INSERT INTO T SELECT I, 'old ' || I, '1', 1 FROM N")
                          .arg(texts.size()));
    form.grid->browseStart(0);
    for (const QString ending : {"", "!"}) { // the second save finds the rows by what the first has written
        QString wanted;
        for (int row = 0; row < texts.size(); ++row) {
            // Written straight into the grid and not by a tap, so the row need not be on the
            // screen.
            form.grid->setTypedText(row, 1, texts[row] + ending);
            wanted += (row ? ";" : "") + texts[row] + ending;
        }
        QVERIFY(form.save());
        QCOMPARE(form.stored("NAME"), wanted);
    }
}

void tst_DBGridEx::savesBesideAComputedNumber()
{
    QFETCH(int, place);
    GridForm form({}, place);
    // The cell shows fewer digits than the table holds. Typing a name in this row must still find
    // it, and must not write the shorter number back.
    form.database.run("UPDATE T SET QTY = 0.1 + 0.2 WHERE ID = 2"); // which is 0.30000000000000004
    form.database.run("UPDATE T SET QTY = -0.7 WHERE ID = 3");
    form.grid->browseStart(0);
    form.type(1, 1, "x");
    form.type(2, 1, "y");
    QVERIFY(form.save());
    QCOMPARE(form.stored("NAME"), "c;x;y");
    // The term gives 1 or 0 for a row, but NULL for row 1, whose QTY is NULL, and GROUP_CONCAT
    // skips that. The first section therefore belongs to the row with ID 2.
    QCOMPARE(form.stored("QTY = 0.1 + 0.2").section(';', 0, 0), "1");
}

void tst_DBGridEx::savesBesideBlanksAndLineEnds()
{
    QFETCH(int, place);
    GridForm form({}, place);
    // Blanks at the ends, a tab, a line end and an empty unit all go into the condition on the old
    // values. If the grid trimmed or changed one of them on loading, the update would find no row.
    form.database.run("UPDATE T SET NAME = ' c ' || CHAR(9), UNIT = ' ' WHERE ID = 1");
    form.database.run("UPDATE T SET NAME = 'b' || CHAR(13, 10) || 'b' WHERE ID = 2");
    form.database.run("UPDATE T SET UNIT = '' WHERE ID = 3");
    form.grid->browseStart(0);
    for (const QString text : {"7", "8"}) {
        form.type(0, 3, text);
        form.type(1, 3, text);
        form.type(2, 3, text);
        QVERIFY(form.save());
        QCOMPARE(form.stored(), "1, c \t, ," + text + ";2,b\r\nb,1," + text + ";3,a,," + text);
    }
    // What is stored for " d " is not compared. The point is that the next save, after a change
    // that differs just by blanks, still finds the row.
    form.type(0, 1, " d ");
    QVERIFY(form.save());
    form.type(0, 1, "d");
    form.type(0, 3, "9");
    QVERIFY(form.save());
    QCOMPARE(form.stored("QTY"), "9;8;8");
}

void tst_DBGridEx::failedRowsAreSentAgain_data()
{
    QTest::addColumn<int>("place");
    QTest::addColumn<QString>("afterFailure");
    QTest::newRow("a file takes none") << int(FormDatabase::File) << "c;b;a";
    // The second row fails as its name is taken. Without a transaction the rows around it are
    // written all the same, hence x and z; in the other two places the table is as before.
    QTest::newRow("a server without transactions keeps the others") << int(FormDatabase::Xml) << "x;b;z";
    QTest::newRow("a roll-back brings all marks back") << int(FormDatabase::Json) << "c;b;a";
}

void tst_DBGridEx::failedRowsAreSentAgain()
{
    QFETCH(int, place);
    GridForm form({}, place);
    form.type(0, 1, "x");
    form.type(1, 1, "x"); // the name must be unique
    form.type(2, 1, "z");
    QVERIFY(!form.save());
    QTEST(form.stored("NAME"), "afterFailure");
    // Only this row is corrected, yet x and z must be in the table afterwards. Where the first
    // save was undone, their marks must have survived it, or they would be shown but never stored.
    form.grid->setTypedText(1, 1, "y");
    QVERIFY(form.save());
    QCOMPARE(form.stored("NAME"), "x;y;z");
}

void tst_DBGridEx::rowThatWasNotWrittenIsNotSaved()
{
    {
        GridForm form;
        form.type(1, 1, "x");
        // The grid still remembers 20 as the old QTY, so its condition matches no row. The
        // statement itself runs without an error; the save must nevertheless fail, tell the user
        // and keep the typed x.
        form.database.run("UPDATE T SET QTY = 21 WHERE ID = 2");
        QVERIFY(!form.save());
        QVERIFY(plat::shownAlert());
        QCOMPARE(form.shown(1), "2,x,,20");
    }
    {
        // With no table at the first column the form has nothing to save but the edits of the
        // grid. They must be written, and a failure among them, here the name c that is taken,
        // must still reach the caller.
        GridForm form([](sample::Form &, sample::DBGridEx &grid) { grid.attrib.columns[0]->table = ""; });
        form.type(1, 1, "x"); // the form has no record at all
        QVERIFY(form.save());
        QCOMPARE(form.stored("NAME"), "c;x;a");
        form.type(1, 1, "c");
        QVERIFY(!form.save());
    }
    // There is no statement to update with. The save has to report that instead of dropping the
    // edit silently.
    GridForm form([](sample::Form &, sample::DBGridEx &grid) { grid.updateSql = -1; });
    form.type(1, 1, "x");
    QVERIFY(!form.save());
}

void tst_DBGridEx::failedSearchKeepsWhatWasTyped()
{
    QFETCH(int, place);
    GridForm form({}, place);
    form.type(1, 1, "x");
    // The search fails because its table is gone for a moment. The rows and the edit must stay as
    // they were, so that the save finds the row once the table has its name back.
    form.database.run("ALTER TABLE T RENAME TO U");
    form.grid->browseStart(0);
    form.database.run("ALTER TABLE U RENAME TO T");
    QVERIFY(form.save());
    QCOMPARE(form.stored("NAME"), "c;x;a");
}

void tst_DBGridEx::savesBesideARecord_data()
{
    QTest::addColumn<int>("place");
    QTest::addColumn<bool>("isKeyFirst");
    QTest::addColumn<QString>("columnTable");
    QTest::addColumn<QString>("afterFailure");
    QTest::newRow("behind the key of its table") << int(FormDatabase::File) << true << "T"
                                                 << "1;2;3;4";
    QTest::newRow("before it") << int(FormDatabase::File) << false << "T"
                               << "1;2;3;4";
    QTest::newRow("a column names no table") << int(FormDatabase::File) << false << ""
                                             << "1;2;3;4";
    QTest::newRow("both or neither on a JSON server") << int(FormDatabase::Json) << true << "T"
                                                      << "1;2;3;4";
    // The IDs tell whether the form's own record survived the failure of the grid. With key 5
    // refused the table ends at 4; on the XML server the record was written before the grid
    // failed, and 5 stays.
    QTest::newRow("the record stays on an XML server") << int(FormDatabase::Xml) << true << "T"
                                                       << "1;2;3;4;5";
}

void tst_DBGridEx::savesBesideARecord()
{
    QFETCH(int, place);
    QFETCH(bool, isKeyFirst);
    QFETCH(QString, columnTable);
    const auto design = [&](sample::Form &form, sample::DBGridEx &grid) {
        using Record = sample::InputScndAttrib;
        form.dataSources = {"SHOP"};
        auto &key = form.add<sample::Input>("KEY", {0, 310, 100, 40});
        form.data.tie(key, {"T", "ID", Record::Int, 3, Record::LoadField});
        grid.attrib.columns[0]->table = columnTable;
        // The grid was added first and so comes first. Exchanging the orders puts the key in front
        // of it, since the result must not depend on which of the two is saved first.
        if (isKeyFirst)
            std::swap(key.order, grid.order);
    };
    GridForm form(design, place);
    const auto saveWithKey = [&form](const QString &key) {
        form.find<CAtom>("KEY")->setContentString(key, true);
        return form.save();
    };
    form.type(1, 1, "x");
    QVERIFY(saveWithKey("4"));
    // Record 4 comes from the key field and has no name; without IFNULL its row would drop out of
    // the text.
    QCOMPARE(form.stored("ID || IFNULL(NAME, '')"), "1c;2x;3a;4");
    form.type(1, 1, "c"); // the name must be unique
    QVERIFY(!saveWithKey("5"));
    QTEST(form.stored("ID"), "afterFailure");
}

void tst_DBGridEx::scriptsWriteRows()
{
    GridForm form;
    form.type(0, 1, "typed");
    form.set(203, {2, QString("QTY")}, QString("21")); // the header is row 0
    form.set(203, {2, QString("UNIT")}, QString("<null>"));
    form.set(203, {2}, arrayOf({"3", "whole", "2", "31"}));
    // One cell far behind the end must neither add rows nor fail, and the stored rows below show
    // no trace of it.
    form.set(203, {INT_MAX, 1}, QString("far"));
    QCOMPARE(form.shown(2), "3,whole,pack,31");
    QVERIFY(form.save());
    QCOMPARE(form.stored(), "1,typed,1,-;2,b,-,21;3,whole,2,31");

    // The row -1 addresses the whole column. These values are shown but do not mark their rows:
    // after typing in the second row just that one is written, now with QTY 8, while the others
    // keep NULL and 31.
    form.set(203, {-1, 3}, arrayOf({"7", "8", "9"})); // a column marks no row
    form.type(1, 1, "x");
    QVERIFY(form.save());
    QCOMPARE(form.stored(), "1,typed,1,-;2,x,-,8;3,whole,2,31");

    VariantX answer;
    // Reading counts from 0, unlike the writing above, where row 0 is the header. Row 1 is
    // therefore the one with the x.
    QCOMPARE(form.grid->action(203, CVarArrayX::arguments({1, QString("NAME")}), answer), ScriptResult::Done);
    QCOMPARE(answer.toStringX(), "x");
    form.type(1, 1, "gone");
    // Empties the grid together with the edit that was just typed. The save then has nothing to
    // write, and the x stays in the table.
    form.grid->action(273, CVarArrayX::arguments({}), answer);
    QVERIFY(form.save());
    QCOMPARE(form.grid->getTotalCount(), 0);
    QCOMPARE(form.stored("NAME"), "typed;x;whole");

    // A whole row behind the end is appended, wherever the number points, and reaches the table by
    // the insert statement.
    form.set(203, {100}, arrayOf({"4", "added", "2", "5"}));
    QVERIFY(form.save());
    QCOMPARE(form.stored("NAME"), "typed;x;whole;added");
}

void tst_DBGridEx::importedRowsAreInserted()
{
    GridForm form;
    // The import takes the place of the loaded rows in the grid but deletes nothing from the
    // table. The fifth field is dropped, the empty row skipped, and "1,400" read as 1400.
    QVERIFY(form.grid->setExcelValue({{"4", "d", "2", "40", "too many"}, {}, {"5", "e", "", "1,400"}}, 0, false));
    form.type(0, 3, "41");
    QVERIFY(form.save());
    // By now the row exists in the table. It must be updated, for a second insert would fail on
    // its primary key.
    form.type(1, 1, "f");
    QVERIFY(form.save());
    QCOMPARE(form.stored().section(u';', 3), "4,d,2,41;5,f,,1400");
}

void tst_DBGridEx::editsFollowTheirRows()
{
    GridForm form([](sample::Form &, sample::DBGridEx &grid) {
        grid.attrib.sums = {"Sum@T.UNIT"};
        grid.attrib.columns[3]->flags = sample::BrowseAtom::Summed;
    });
    // The units form the groups: after the two rows with unit 1 stands their sum, NULL and 20
    // giving 20. The record with ID 3 thus moves to row 3, and grid rows no longer equal record
    // numbers.
    QCOMPARE(form.shown(2), "Sum,-,-,20");
    form.tap(&form.cell(2), 1); // the sum of the boxes
    QVERIFY(!plat::TextBox::focused());
    form.type(3, 3, "31");
    // Rebuilding the grid and then sorting by name moves the edited record from row 3 to row 0.
    // The typed 31 must move along and be saved under ID 3.
    form.grid->initControl();
    form.bench.step();
    form.tap(form.view().header(), 1);
    QCOMPARE(form.shown(0), "3,a,,31");
    QVERIFY(form.save());
    QCOMPARE(form.stored(), "1,c,1,-;2,b,1,20;3,a,-,31");
}

void tst_DBGridEx::serverSortsWhatItStillHolds()
{
    // Gives each field of the select the index of its column in the grid, by hand, in place of the
    // plain select of the other tests.
    const auto numberedFields = [](sample::Form &form, sample::DBGridEx &grid) {
        const auto table = std::make_shared<sample::SqlTable>("T");
        for (const auto &column : grid.attrib.columns) {
            table->fields.push_back(std::make_shared<sample::SqlField>(column->field));
            table->fields.back()->fieldIndex = column->order;
        }
        const auto query = std::make_shared<sample::Query>("Q");
        query->statement.tables.push_back(table);
        grid.listSqlIndex = grid.searchSql = form.data.add(query);
    };
    GridForm form(numberedFields, FormDatabase::Xml);
    // With blocks of two the third row stays on the server. Sorting the two loaded rows would put
    // b first; just the server can bring a to the top.
    form.database.server->setBlockSize(2);
    form.grid->browseStart(0);
    const int ends = form.raisedCount(WidgetEvent::ListLoaded);
    form.tap(form.view().header(), 1);
    QCOMPARE(form.shown(0), "3,a,,30");
    QCOMPARE(form.grid->getTotalCount(), 2);
    // The new search must report its end once, and the next one, in the order of the select again,
    // must cost a single statement.
    QCOMPARE(form.raisedCount(WidgetEvent::ListLoaded), ends + 1);
    const qsizetype sent = form.database.server->statements().size();
    form.grid->browseStart(0);
    QCOMPARE(form.shown(0), "1,c,box,");
    QCOMPARE(form.database.server->statements().size(), sent + 1);

    form.type(0, 1, "z"); // the server does not know it yet
    // A new search would bring back c in place of z, so the grid sorts its own two rows. In the
    // end z stands below b, with the unit left out because it repeats.
    form.tap(form.view().header(), 1);
    form.tap(form.view().header(), 1);
    QCOMPARE(form.shown(1), "1,z,,");
    QVERIFY(form.save());
    QCOMPARE(form.stored("NAME"), "z;b;a");
}

void tst_DBGridEx::header()
{
    GridForm form([](sample::Form &, sample::DBGridEx &grid) {
        grid.attrib.headerRows = 2;
        grid.attrib.fixedColumns = 1;
        grid.attrib.columns[0]->hidden = true;
        grid.attrib.columns[3]->gridWidth = 0;
        grid.attrib.merge("Both", 2, 3);
    });
    QCOMPARE(form.titles(form.view().fixedHeader()), "NAME@40");
    // The hidden ID takes no room and NAME is the fixed column, whose 80 points stay free here.
    // UNIT spans 80 to 160. QTY has no width of its own and gets 75, so its middle is 197.5; the
    // merged title spans 80 to 235 with its middle at 157.5.
    QCOMPARE(form.titles(form.view().header()), "Both@157.5 UNIT@120 QTY@197.5");
    // With two header rows, 0 and 1 both address titles. Column 3 is the right half of the merged
    // title, and writing to it changes the shared text.
    form.set(203, {0, 3}, QString("Pair"));
    form.set(203, {1, 2}, QString("Each"));
    form.set(203, {1, 3}, QString("Count"));
    form.set(350, {QString("UNIT")}, QString("Per"));
    QCOMPARE(form.titles(form.view().header()), "Pair@157.5 Per@120 Count@197.5");
    // The column -1 stands for no single column; the setting must arrive at column 2 too.
    form.set(280, {1, -1}, 1145);
    QCOMPARE(form.grid->headerCells().titles(1, form.grid->getColumnList())[2].alignment, Qt::AlignRight);
}

void tst_DBGridEx::taps_data()
{
    QTest::addColumn<int>("selects");
    QTest::addColumn<bool>("isReadOnly");
    QTest::addColumn<int>("fixedColumns");
    QTest::addColumn<QString>("coloured");
    QTest::addColumn<int>("clicks");
    // Four digits for each of the two rows, 1 where the column has the colour of a selection. The
    // second tap hits row 1, column 1, so nothing of the first may remain.
    QTest::newRow("a cell") << 0 << false << 0 << "0000 0100" << 0;
    QTest::newRow("a row") << 1 << false << 0 << "0000 1111" << 2;
    QTest::newRow("a column") << 2 << false << 0 << "0100 0100" << 0;
    QTest::newRow("nothing") << 3 << false << 0 << "0000 0000" << 0;
    QTest::newRow("read only: always the row") << 2 << true << 0 << "0000 1111" << 2;
    QTest::newRow("a fixed cell too") << 0 << false << 3 << "0000 0001" << 2;
}

void tst_DBGridEx::taps()
{
    QFETCH(int, selects);
    QFETCH(bool, isReadOnly);
    QFETCH(int, fixedColumns);
    GridForm form([=](sample::Form &, sample::DBGridEx &grid) {
        grid.attrib.selects = selects;
        grid.attrib.fixedColumns = fixedColumns;
        grid.attrib.gridFlags |= isReadOnly ? sample::DBGridExAttrib::ReadOnly : 0u;
    });
    form.tap(&form.cell(0), 2);
    form.tap(&form.cell(1), 1);
    QCOMPARE(plat::TextBox::focused() != nullptr, !isReadOnly && fixedColumns == 0);
    QTEST(form.raisedCount(WidgetEvent::Click), "clicks");
    QString coloured;
    for (int row : {0, 1}) {
        for (int column = 0; column < 4; ++column) {
            // A point inside the column, at 140 for column 1, close to the top edge. It is mapped
            // to the window, where the bench reads its pixels.
            const QPointF at = form.cell(row).map({column * 80 + 60.0, 2}, nullptr);
            coloured += form.bench.pixel(at.x(), at.y()) == ListFrame::SelectedColour ? '1' : '0';
        }
        coloured += ' ';
    }
    QTEST(coloured.trimmed(), "coloured");
}

void tst_DBGridEx::secondTapUnselectsTheCell()
{
    GridForm form;
    form.type(1, 1, "typed");
    // Typing has selected the cell, so the first tap here takes the selection away and the second
    // brings it back. The edit must stay open with its text in both cases.
    for (const bool isSelected : {false, true}) {
        form.tap(&form.cell(1), 1);
        const QPointF at = form.cell(1).map({82, 2}, nullptr);
        QCOMPARE(form.bench.pixel(at.x(), at.y()) == ListFrame::SelectedColour, isSelected);
        QVERIFY(plat::TextBox::focused());
        QCOMPARE(plat::TextBox::focused()->text(), "typed");
    }
}

void tst_DBGridEx::tabEditsTheNextText()
{
    GridForm form([](sample::Form &, sample::DBGridEx &grid) {
        grid.attrib.columns[2]->kind = 2; // check boxes
        grid.attrib.columns[2]->display = "$CHECK:1$0";
    });
    form.type(0, 1, "x");
    // Tab passes over the check box to QTY, which gets the 7, and then to the ID of the next row,
    // which gets the 8.
    form.bench.type("\t7\t8");
    QCOMPARE(form.shown(0), "1,x,,7");
    form.bench.type("\ty\t\t\tz\t");
    QCOMPARE(form.shown(1), "8,y,,20");
    // The edit is now on QTY of the last row, whose label is empty meanwhile. The 9 then replaces
    // the old 30, and a Tab from there closes the edit, so the words after it go nowhere.
    QCOMPARE(form.shown(2), "3,z,,");
    form.bench.type("9\tbehind the last text");
    QVERIFY(!plat::TextBox::focused());
    QCOMPARE(form.shown(2), "3,z,,9");
}

void tst_DBGridEx::handlerMayClearTheGrid()
{
    GridForm form([](sample::Form &form, sample::DBGridEx &grid) {
        grid.attrib.selects = sample::DBGridExAttrib::Row;
        form.script.text = "on GRID.53() { GRID.54(); }";
    });
    // The handler empties the grid in the middle of the tap. What follows in the tap must notice
    // that the row is gone and open no edit on it.
    form.tap(&form.cell(1), 1);
    QCOMPARE(form.grid->getTotalCount(), 0);
    QVERIFY(!plat::TextBox::focused());
}

void tst_DBGridEx::checkBoxesAreNotSaved()
{
    GridForm form([](sample::Form &, sample::DBGridEx &grid) {
        grid.attrib.columns[2]->kind = 2;
        grid.attrib.columns[2]->display = "$CHECK:1$0";
    });
    const auto isChecked = [&](int row) {
        return form.cell(row).images()[0].kind == GridTableViewCell::Image::Checked;
    };
    QVERIFY(isChecked(0) && isChecked(1) && !isChecked(2));
    // The tap clears the box on the screen. Typing a name makes the row part of the save, yet its
    // unit must be written as the stored 1 and not as the state of the box.
    form.tap(&form.cell(1), 2);
    form.type(1, 1, "x");
    QVERIFY(form.save());
    QVERIFY(!isChecked(1));
    QCOMPARE(form.stored(), "1,c,1,-;2,x,1,20;3,a,-,30");
}

// The test class is declared in a source file, so the output of moc has to be included behind it;
// without that its slots would have no meta-object.
static const TestCase s_case = testCase<tst_DBGridEx>();
#include "tst_DBGridEx.moc"
