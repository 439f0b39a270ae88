/*
 * Builds small forms over tables of a database, works them as a user would, and reports both what
 * the form shows and what the database holds. A design from designs() goes through formOf() to
 * become a form; the constructor then fills the database and opens it. After that, type(), leave()
 * and tap() act on the form, while shown() and stored() read the two sides. A field is named by
 * its column, and one in a list or grid by column, space and row, counted from 0, as in "ITEM 1".
 */
#include "SavedForm.h"

#include "engine/data/DBMaster.h"
#include "engine/data/RecordState.h"
#include "engine/roles/RowScroll.h"
#include "platform/controls/TextBox.h"
#include "platform/screen/Alert.h"
#include "samples/widgets/DataGrid.h"
#include "samples/widgets/Scrolls.h"
#include "samples/writer/Layout.h"
#include "widgets/input/text/Input.h"
#include "widgets/list/grid/DBGridEx.h"
#include "widgets/list/grid/GridTableViewCell.h"
#include "widgets/list/grid/UIDBGridExAtom.h"

namespace {

using Record = sample::InputScndAttrib;

// addGrid() gives it to both columns, and type() works out from it where to tap.
constexpr int GridColumn = 140; // its width

const QString g_notes = "CREATE TABLE NOTE (NO INTEGER PRIMARY KEY, BODY TEXT, MORE TEXT);"
                        "INSERT INTO NOTE VALUES (11, 'one', 'a'), (12, 'two', ''), (14, 'four', 'd')";
const QString g_lines = "CREATE TABLE LINE (NO INTEGER, SERIAL INTEGER, ITEM TEXT, PRIMARY KEY (NO, SERIAL));"
                        "INSERT INTO LINE VALUES (11, 1, 'tea'), (11, 2, 'milk'), (12, 1, 'rum')";
const QString g_orders = "CREATE TABLE HEAD (NO INTEGER PRIMARY KEY, SUBJECT TEXT);"
                         "INSERT INTO HEAD VALUES (11, 'one'), (12, 'two'), (14, 'four')";

Record::Type typeOf(const QString &column)
{
    return SavedForm::isNumber(column) ? Record::Int : column == "STORY" ? Record::Text : Record::Char;
}

template <class Scroll> void addRows(sample::Form &form, const SeenTable &table, int top)
{
    auto &lines = form.add<Scroll>("LINES", {10, top, 300, 30});
    lines.attrib.allRows = lines.attrib.visibleRows = SavedForm::RowCount;
    form.data.tieRows(lines, {table.name, "SERIAL", Record::Int, 4, Record::LoadField});
    // The cast is not checked, so the page's first widget must be an input. The designs with rows
    // list HEAD first, which makes it the input of NO, and the rows are tied to that number.
    form.data.relate(lines, static_cast<const sample::Input &>(*form.page().widgets[0]));
    auto &item = form.add<sample::Input>(table.fields[0], {10, top, 300, 30});
    form.data.tie(item, {table.name, table.fields[0], Record::Char, 40});
    lines.bind(item);
    form.add<sample::Action>("CUT", {280, 40, 85, 30});
    form.script.text = "on CUT.click() { LINES.379(0); }"; // deletes the first row
}

void addGrid(sample::Form &form, const SeenTable &table, int top)
{
    const QString &field = table.fields[0];
    auto &grid = form.add<sample::DBGridEx>("GRID", {10, top, 300, 200});
    grid.listSqlIndex = grid.searchSql =
        form.data.add("LIST", QString("SELECT SERIAL, %1 FROM %2 ORDER BY SERIAL").arg(field, table.name));
    // For PRICE in GOODS this gives "UPDATE GOODS SET PRICE = @PRICE_New WHERE SERIAL = @SERIAL".
    grid.updateSql =
        form.data.add("SET", QString("UPDATE %2 SET %1 = @%1_New WHERE SERIAL = @SERIAL").arg(field, table.name));
    grid.attrib.gridFlags |= sample::DBGridExAttrib::SearchesAtStart;
    // The order matters: SERIAL becomes column 0 and the field column 1, which is where textOf()
    // reads and type() taps.
    for (const QString &name : {QString("SERIAL"), field}) {
        sample::BrowseAtom &column = grid.attrib.addColumn(table.name, name, name == field ? "char" : "int");
        column.width = column.gridWidth = GridColumn;
        column.columnName = name;
    }
}

sample::Form formOf(const SavedForm::Design &design)
{
    sample::Form form(design.name);
    form.dataSources = {"SHOP"};
    // Leaves room for the two rows of buttons above, the lower of which ends at 70. The inputs
    // follow at 80, 114, 148 and so on.
    int top = 80;
    for (const SeenTable &table : design.tables) {
        if (table.part == SeenTable::Rows)
            (design.hasCards ? addRows<sample::ExtensionScroll> : addRows<sample::Scrollable>)(form, table, top);
        else if (table.part == SeenTable::Grid)
            addGrid(form, table, top);
        // A table that is no record gives an empty list here, since its widgets were added above.
        for (const QString &name : table.isRecord() ? table.keys + table.fields : QStringList()) {
            const bool isKey = table.keys.contains(name);
            // The key of the first table loads its record and is required. The key of a further
            // table just loads, and other fields have no flags. In "visit" these are NO, CODE and,
            // for example, WHO.
            unsigned flags = isKey && table.part == SeenTable::First ? Record::LoadField | Record::Required
                             : isKey                                 ? unsigned(Record::LoadField)
                                                                     : 0u;
            if (isKey && design.numbersItself)
                flags |= Record::AutoLoad | Record::AutoIncrease;
            auto &input = form.add<sample::Input>(name, {10, top, 300, 30});
            // The key of a further table gets its value from another field: in "visit", CODE
            // follows WHO.
            if (isKey && !table.source.isEmpty())
                sample::setFormula(input.attrib, table.source, table.source);
            form.data.tie(input, {table.name, name, typeOf(name), 40, flags});
            top += 34;
        }
    }
    // Buttons stand in a grid of 90 by 35: COPY, in column 2 of row 1, is at 190, 40. The fourth
    // place of that row, at 280, 40, belongs to the CUT button of addRows().
    const auto addButton = [&form](const char *name, int column, int row, int action, unsigned options = 0) {
        sample::addButton(form, name, name, {10 + 90 * column, 5 + 35 * row, 85, 30}, action).attrib.options = options;
    };
    using enum sample::ActionAttrib::Code;
    using enum sample::ActionAttrib::Option;
    addButton("PREVIOUS", 0, 0, Previous);
    addButton("NEXT", 1, 0, Next);
    addButton("NEW", 2, 0, New);
    addButton("DELETE", 3, 0, Delete);
    // SAVE, DONE and COPY share one action and differ in their options alone.
    addButton("SAVE", 0, 1, Save, AfterSave);
    addButton("DONE", 1, 1, Save);
    addButton("COPY", 2, 1, Save, AfterSave | AfterSaveIncrease);
    return form;
}

// The values of these columns in one text.
QString textSql(const QStringList &columns, const QString &separator)
{
    // For BODY and MORE with a tab between them this gives ifnull(BODY, '') || '\t' ||
    // ifnull(MORE, ''). In SQL a single null would make the whole text null, hence the ifnull().
    // The list must not be empty, or the SQL would be malformed.
    return "ifnull(" + columns.join(", '') || '" + separator + "' || ifnull(") + ", '')";
}

int rowOf(const QString &field)
{
    // "ITEM 2" gives 2. A name without a space gives 0.
    return field.section(' ', 1).toInt();
}

} // namespace

QList<SavedForm::Design> SavedForm::designs()
{
    using enum SeenTable::Part;
    // The numbers 11, 12 and 14 leave a gap at 13. In "page" the number 11 occurs in both books,
    // so it takes both keys to name a record. The SQL constants do not end in a semicolon, so one
    // is put between them where they are joined.
    return {
        {"note", {{First, "NOTE", {"NO"}, {"BODY", "MORE"}}}, g_notes},
        {"number", {{First, "NOTE", {"NO"}, {"BODY", "MORE"}}}, g_notes, true},
        {"story",
         {{First, "NOTE", {"NO"}, {"BODY", "STORY"}}},
         "CREATE TABLE NOTE (NO INTEGER PRIMARY KEY, BODY TEXT, STORY TEXT);"
         "INSERT INTO NOTE VALUES (11, 'one', 'long'), (12, 'two', ''), (14, 'four', 'longer')"},
        {"page",
         {{First, "PAGE", {"BOOK", "NO"}, {"BODY"}}},
         "CREATE TABLE PAGE (BOOK TEXT, NO INTEGER, BODY TEXT, PRIMARY KEY (BOOK, NO));"
         "INSERT INTO PAGE VALUES ('a', 11, 'one'), ('a', 12, 'two'), ('b', 11, 'three'), ('b', 14, 'four')"},
        {"lines", {{First, "HEAD", {"NO"}, {"SUBJECT"}}, {Rows, "LINE", {"NO"}, {"ITEM"}}}, g_orders + ';' + g_lines},
        {"cards",
         {{First, "HEAD", {"NO"}, {"SUBJECT"}}, {Rows, "LINE", {"NO"}, {"ITEM"}}},
         g_orders + ';' + g_lines,
         false,
         true},
        {"grid",
         {{First, "HEAD", {"NO"}, {"SUBJECT"}}, {Grid, "GOODS", {}, {"PRICE"}}},
         g_orders + ";CREATE TABLE GOODS (SERIAL INTEGER PRIMARY KEY, PRICE TEXT);"
                    "INSERT INTO GOODS VALUES (1, '10'), (2, '20'), (3, '30')"},
        {"visit",
         {{First, "VISIT", {"NO"}, {"WHO", "BODY"}}, {Further, "CUSTOMER", {"CODE"}, {"NAME", "CITY"}, "WHO"}},
         "CREATE TABLE VISIT (NO INTEGER PRIMARY KEY, WHO TEXT, BODY TEXT);"
         "INSERT INTO VISIT VALUES (11, 'a', 'one'), (12, 'b', 'two'), (14, '', 'four');"
         "CREATE TABLE CUSTOMER (CODE TEXT PRIMARY KEY, NAME TEXT, CITY TEXT);"
         "INSERT INTO CUSTOMER VALUES ('a', 'Ann', 'Ulm'), ('b', 'Ben', ''), ('c', 'Cid', 'Rom')"},
    };
}

bool SavedForm::isNumber(const QString &column)
{
    return column == "NO";
}

SavedForm::SavedForm(const Design &design, int place)
    : TestForm(formOf(design)), database(*appSetting, place), m_tables(design.tables)
{
    // This splits at every semicolon, so no value in a design's SQL may contain one. The tables
    // must be filled before open(), because a grid searches as soon as it starts.
    for (const QString &sql : design.sql.split(';'))
        database.run(sql);
    document->initDbIndexToKeyArray();
    open();
    bench.step();
}

SeenForm::Stored SavedForm::stored()
{
    SeenForm::Stored stored;
    for (const SeenTable &table : m_tables) {
        // A grid's table has no keys, and textSql() cannot take an empty list, so an empty text
        // stands in for the key.
        const QString key = table.keys.isEmpty() ? "''" : textSql(table.keys, "/");
        // Each row becomes one line, with its key, a tab and its fields between tabs. Lists and
        // grids are sorted by SERIAL, so that their values come in the order of the rows on the
        // form.
        const QString rows = database.value("SELECT group_concat(X, '\n') FROM (SELECT " + key + " || '\t' || " +
                                            textSql(table.fields, "\t") + " X FROM " + table.name +
                                            (table.isRecord() ? ")" : " ORDER BY SERIAL)"));
        for (const QString &row : rows.split('\n', Qt::SkipEmptyParts))
            stored[table.name + ' ' + row.section('\t', 0, 0)] += row.split('\t').sliced(1);
    }
    return stored;
}

QList<SeenRecord> SavedForm::shown()
{
    QList<SeenRecord> records;
    for (const SeenTable &table : m_tables) {
        SeenRecord record;
        QStringList keys;
        for (const QString &key : table.keys)
            keys << textOf(key);
        record.key = keys.join('/');
        if (table.part != SeenTable::Grid) {
            // The state of a record is read from the input of its first key, and that of a list
            // from the list itself. A grid is not asked, so its record keeps the defaults.
            const SqlKind mode = find<CAtom>(table.isRecord() ? table.keys[0] : "LINES")->getInsertMode();
            record.isStored = mode == SqlKind::Update;
            record.isUnread = mode == RecordState::Unread;
        }
        for (const QString &field : table.fields) {
            // A list or grid is read row by row, from "ITEM 0" up to RowCount; a record has one
            // value for each field.
            for (int row = 0; !table.isRecord() && row < RowCount; ++row)
                record.values << textOf(field + ' ' + QString::number(row));
            if (table.isRecord())
                record.values << textOf(field);
        }
        // Unused rows at the end read as empty and are dropped, so tea, milk and two empty rows
        // become tea and milk, as in stored(). An empty row between filled ones stays.
        while (!table.isRecord() && !record.values.isEmpty() && record.values.last().isEmpty())
            record.values.removeLast();
        records << record;
    }
    return records;
}

bool SavedForm::shows(const QString &field) const
{
    return gridOf(field) || inputOf(field)->VxTextView();
}

bool SavedForm::type(const QString &field, const QString &text)
{
    // exchange() notes the new field and returns the one before, so this is true when the same
    // field is typed into twice in a row.
    if (field == std::exchange(m_strEdited, field))
        leave(); // else the first text counts for nothing
    bench.step(0.5);
    if (const DBGridEx *grid = gridOf(field)) {
        // The grid's own view must be the last one in its atom view, since the cast is not
        // checked.
        auto &view = *dynamic_cast<UIDBGridExAtom *>(grid->getAtomView()->views().back());
        // The point lies at 160, which is 20 into the second column, as SERIAL takes up the first
        // 140.
        bench.tap(view.table()->cellAt(rowOf(field)), {GridColumn + 20, 10});
    } else {
        bench.tap(inputOf(field)->getOwnView());
    }
    bench.step(0.5);
    // If an alert is up after the tap, nothing is typed and the answer is false. m_strEdited names
    // the new field even so.
    if (plat::shownAlert())
        return false;
    if (!plat::TextBox::focused())
        qFatal("%s takes no text", qPrintable(field));
    // With everything selected, the typed text replaces the old one instead of being added to it.
    plat::Screen::selectAll();
    // Typing an empty text would change nothing, so a backspace deletes the selection.
    plat::Screen::type(text.isEmpty() ? "\b" : text);
    return true;
}

void SavedForm::leave()
{
    if (plat::TextBox::focused())
        plat::TextBox::focused()->leave();
    // Gives the program a turn to act on the finished input, also when no text box had the focus.
    bench.step();
}

void SavedForm::tap(const QString &button)
{
    bench.tap(find<CAtom>(button)->getOwnView());
    bench.step(1);
}

const DBGridEx *SavedForm::gridOf(const QString &field) const
{
    // The space marks a field in a row, which can belong to a list as well. Without a widget GRID
    // on the form the answer is nullptr, and callers go on to inputOf().
    return field.contains(' ') ? find<DBGridEx>("GRID") : nullptr;
}

Input *SavedForm::inputOf(const QString &field) const
{
    CAtom *atom = find<CAtom>(field.section(' ', 0, 0));
    // In a list, the atom found by name leads to its scroll, which finds the one for the wanted
    // row. The result is nullptr if that is no Input.
    return dynamic_cast<Input *>(
        field.contains(' ') ? atom->getRowScroll()->findAtom(atom->getProperVar(), rowOf(field)) : atom);
}

QString SavedForm::textOf(const QString &field) const
{
    // Column 1 is the field; column 0 holds SERIAL.
    if (const DBGridEx *grid = gridOf(field))
        return grid->shownText(rowOf(field), 1);
    return shows(field) ? inputOf(field)->VxTextView()->text() : "";
}
