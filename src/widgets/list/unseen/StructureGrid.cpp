/*
 * Keeps a table of texts in memory that scripts read and write as a whole or by row, column or
 * cell. The mode of the record gives its shape: items are either the columns, or the rows of a
 * table with one column. setRunmode() gives the table its columns through initDataTable(). Script
 * calls pass through the member tables to the handlers, where addressOf() turns the arguments for
 * a value into a row and a column, with -1 for a part left open, and get_Value() and set_Value()
 * choose by that address.
 */
#include "widgets/list/unseen/StructureGrid.h"

#include "engine/document/VudirERer.h"
#include "engine/script/objects/CDataTableServer.h"
#include "engine/widget/MemberId.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/CVarArrayX.h"
#include "widgets/list/unseen/StructureGridAttrib.h"

namespace {

constexpr int RowCount = 439, ColumnCount = 523; // ids of script properties

void setTexts(VariantX &value, const QStringList &texts)
{
    CVarArrayX &array = value.makeVarArray();
    for (const QString &text : texts)
        array.add(StringLib::nonString(text));
}

// In an array, a table gives one row with all its cells.
QList<QStringList> rowsOf(const VariantX &value)
{
    // A value that is no array is divided into rows by TableEdits.
    if (!value.isVarArray())
        return TableEdits::rowsOf(value);
    QList<QStringList> rows;
    const CVarArrayX &elements = *value.pvaArray();
    for (int i = 0; i < elements.getSize(); ++i) {
        // Tables are tried first, then lists of cells. What is neither becomes a row with its text
        // as the only cell.
        if (const auto *server = elements[i].objectAs<CDataTableServer>())
            rows.append(server->getStringArrayData().getArray());
        else if (const VxDataTable *table = elements[i].datatable())
            rows.append(CDataTableServer(table, false).getStringArrayData().getArray());
        else
            rows.append(TableEdits::cellsOf(elements[i]).value_or(QStringList{elements[i].toStringX()}));
    }
    return rows;
}

} // namespace

const ScriptMember<StructureGrid> StructureGrid::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &StructureGrid::get_Value, &StructureGrid::set_Value},
    {5, RowCount, &StructureGrid::get_RowCount, nullptr},
    {6, ColumnCount, &StructureGrid::get_ColumnCount, nullptr},
};

// Both actions share one handler, which tells them apart by the id.
const ScriptAction<StructureGrid> StructureGrid::s_actions[] = {
    {1, MemberId::InsertRow, &StructureGrid::raw_Action},
    {2, MemberId::DeleteRow, &StructureGrid::raw_Action},
};

void StructureGrid::setRunmode()
{
    // The base goes first; then the table starts empty, with the columns that the record asks for.
    Land::setRunmode();
    initDataTable();
}

ScriptResult StructureGrid::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult StructureGrid::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult StructureGrid::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

void StructureGrid::setData(const QString &text, int rowIndex, const QString &itemName)
{
    if (itemName.isEmpty())
        return;
    // Where items are columns, the name chooses the column and rowIndex the row. Where they are
    // rows, the name chooses the row of the only column, and rowIndex is not used.
    if (mode() == StructureGridAttrib::ItemsAreColumns)
        TableEdits::setCell(m_dataTable, rowIndex, itemIndex(itemName), text);
    else if (mode() == StructureGridAttrib::ItemsAreRows)
        TableEdits::setCell(m_dataTable, itemIndex(itemName), 0, text);
}

void StructureGrid::limitRows(int count)
{
    // Takes rows from the end: of 5 rows with a count of 3, those at 4 and 3 go. Where items are
    // rows the table is left alone, as cutting it would lose items.
    while (mode() == StructureGridAttrib::ItemsAreColumns && m_dataTable.getRowCount() > count)
        m_dataTable.removeRow(m_dataTable.getRowCount() - 1);
}

int StructureGrid::mode() const
{
    const auto *attrib = getAttrib<StructureGridAttrib>();
    return attrib ? attrib->parameterMode() : 0;
}

int StructureGrid::itemIndex(const QString &name) const
{
    const auto *attrib = getAttrib<StructureGridAttrib>();
    return attrib ? attrib->getIndexWithItemName(name) : -1;
}

// Arguments count from 1, and a text among them is the name of an item. With items as columns and
// an item at index 2, its name alone means column 2, and its name with a row number, in either
// order, means one cell. The flag after the row and the column records a name that the record does
// not have.
StructureGrid::Address StructureGrid::addressOf(const CVarArrayX &args) const
{
    const auto isName = [&](int at) { return args[at].type() == VariantX::String; };
    const auto item = [&](int at) { return itemIndex(args[at].toStringX()); };
    const auto index = [&](int at) { return getRealIndex(args[at].toInt()); };
    const int count = args.argCount();
    Address address;
    if (count == 1 && isName(1) && mode() == StructureGridAttrib::ItemsAreColumns)
        address = {{-1, item(1)}, item(1) < 0};
    else if (count == 1 && isName(1) && mode() == StructureGridAttrib::ItemsAreRows)
        address = {{item(1), -1}, item(1) < 0};
    else if (count == 1)
        address = {{index(1), -1}};
    else if (count == 2 && isName(1))
        address = {{index(2), item(1)}, item(1) < 0};
    else if (count == 2 && isName(2))
        address = {{index(1), item(2)}, item(2) < 0};
    else if (count >= 2)
        address = {{index(1), index(2)}};
    // With items as rows there is only column 0, so a row is already a single cell.
    if (address.row >= 0 && mode() == StructureGridAttrib::ItemsAreRows)
        address = {{address.row, 0}};
    return address;
}

void StructureGrid::initDataTable()
{
    const auto *attrib = getAttrib<StructureGridAttrib>();
    m_dataTable.clear();
    // One column when items are rows, otherwise one for each item, and none without a record.
    m_dataTable.setColumnCount(mode() == StructureGridAttrib::ItemsAreRows ? 1 : attrib ? attrib->itemCount() : 0);
}

bool StructureGrid::setRowData(int row, std::optional<QStringList> cells, bool isInsertMode)
{
    // No cells means that the value could not be read as a row; the table stays as it is.
    if (!cells)
        return false;
    // A replaced row is brought to the full width, so that no old cell remains: in 3 columns, a
    // alone becomes a and two empty texts. An inserted row is only cut when it is too long.
    const bool replaces = !isInsertMode && row >= 0 && row < m_dataTable.getRowCount();
    if (replaces || cells->size() > m_dataTable.columnCount())
        cells->resize(m_dataTable.columnCount(), "");
    return TableEdits::setRow(m_dataTable, row, *cells, isInsertMode);
}

void StructureGrid::setColumnData(int column, const QStringList &cells)
{
    if (cells.isEmpty())
        return;
    // Adds rows until there is one for each cell: 3 cells in a table of 1 row add 2. Rows beyond
    // the given cells are kept.
    while (m_dataTable.getRowCount() < cells.size())
        m_dataTable.addEmptyRow();
    if (column < m_dataTable.columnCount())
        TableEdits::setColumn(m_dataTable, column, cells, false);
}

ScriptResult StructureGrid::get_Value(int, const CVarArrayX &args, VariantX &value)
{
    const Address at = addressOf(args);
    // The answer when none of the cases below applies.
    value.setValueWithString("");
    if (at.isAll()) {
        value.setValueWithCObjectX(
            std::make_shared<CDataTableServer>(&m_dataTable, m_objDoc && m_objDoc->isEblSource()));
    } else if (at.isCell()) {
        value.setValueWithString(StringLib::nonString(m_dataTable.getAtRowIndex(at.row, at.column)));
    } else if (at.column == -1) {
        // Cells have been dealt with above, so an open column means a whole row here. A row
        // outside the table reads as an empty array, and so does a column past the last one.
        const VxDataTable::Row row = m_dataTable.getRow(at.row);
        setTexts(value, row ? row->toStringList() : QStringList());
    } else if (at.column >= 0) {
        setTexts(value, at.column < m_dataTable.columnCount() ? m_dataTable.getColumn(at.column) : QStringList());
    }
    return ScriptResult::Done;
}

ScriptResult StructureGrid::set_Value(int, const CVarArrayX &args, const VariantX &value)
{
    const Address at = addressOf(args);
    if (at.hasUnknownName) // an unknown name would mean the whole row, or the whole table
        return ScriptResult::Done;
    if (at.isAll()) {
        // Assigning the whole table replaces it: the old rows go first, then the new ones are
        // inserted with -1 for no given position.
        initDataTable();
        for (const QStringList &row : rowsOf(value))
            setRowData(-1, row, true);
    } else if (at.isColumn()) {
        setColumnData(at.column, value.toArray());
    } else if (at.isRow()) {
        setRowData(at.row, TableEdits::cellsOf(value), false);
    } else if (at.isCell()) {
        // A cell takes one text. Of a list the last one counts, so a and b store b, and an empty
        // list stores an empty text.
        const QStringList texts = TableEdits::cellsOf(value).value_or(QStringList{value.toStringX()});
        TableEdits::setCell(m_dataTable, at.row, at.column, texts.value(texts.size() - 1, ""));
    }
    return ScriptResult::Done;
}

ScriptResult StructureGrid::get_RowCount(int, const CVarArrayX &, VariantX &value)
{
    value = m_dataTable.getRowCount();
    return ScriptResult::Done;
}

ScriptResult StructureGrid::get_ColumnCount(int, const CVarArrayX &, VariantX &value)
{
    value = m_dataTable.columnCount();
    return ScriptResult::Done;
}

ScriptResult StructureGrid::raw_Action(int id, const CVarArrayX &args, VariantX &value)
{
    // Remains the answer when nothing is done.
    value = 0;
    if (args.isEmpty())
        return ScriptResult::BadArguments;
    // Here the rows are the items of the record, so scripts can neither insert nor delete them.
    if (mode() == StructureGridAttrib::ItemsAreRows)
        return ScriptResult::Done;
    if (args.argCount() < 1)
        return ScriptResult::BadArguments;
    if (id == MemberId::DeleteRow) {
        m_dataTable.removeRow(getRealIndex(args[1].toInt()));
        value = true;
    } else if (args.argCount() == 1) {
        // A single argument holds the cells, and no position is given. With two, the first is the
        // position and the second holds the cells.
        value = setRowData(-1, TableEdits::cellsOf(args[1]), true);
    } else {
        value = setRowData(getRealIndex(args[1].toInt()), TableEdits::cellsOf(args[2]), true);
    }
    return ScriptResult::Done;
}
