// The members of a list for scripts.

#include "engine/data/query/DocQueryMgr.h"
#include "engine/data/sql/SqlText.h"
#include "engine/document/VudirERer.h"
#include "engine/script/objects/CDataColServer.h"
#include "engine/script/objects/CDataRowServer.h"
#include "engine/widget/MemberId.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/Kiss.h"
#include "widgets/list/base/Browse.h"
#include "widgets/list/base/ListScript.h"

namespace {

struct DisplayCode
{
    int code;
    QLatin1StringView prefix;
};

constexpr int NoDisplay = 1146;
constexpr DisplayCode DisplayCodes[] = {
    {1156, DisplayKind::User}, {1157, DisplayKind::Period}, {1158, DisplayKind::Check}, {1159, DisplayKind::Date}};

// A display format as scripts see it. A format of an unknown kind has no parts.
struct Display
{
    explicit Display(const QString &display)
    {
        if (display.isEmpty())
            code = QString::number(NoDisplay);
        for (const DisplayCode &kind : DisplayCodes) {
            if (display.startsWith(kind.prefix)) {
                code = QString::number(kind.code);
                prefix = kind.prefix;
                body = display.sliced(prefix.size());
            }
        }
    }

    QString withKind(int newCode) const
    {
        if (newCode == NoDisplay)
            return "";
        const auto *kind = std::ranges::find(DisplayCodes, newCode, &DisplayCode::code);
        return (kind == std::end(DisplayCodes) ? prefix : QString(kind->prefix)) + body;
    }

    QString code = "";
    QString prefix = "";
    QString body = "";
};

RowMarks::Kind markOf(const VariantX &status)
{
    return status.toInt() == ListConstant::CheckedRows ? RowMarks::Checked : RowMarks::Selected;
}

RowMarks::Part partOf(int id)
{
    return id == ListMember::CellBackColour ? RowMarks::Back : RowMarks::Text;
}

// Gives the script a table, a row or a column object with the given rows.
template <class Server>
void setObject(VariantX &value, const CAtom &list, const std::shared_ptr<VxDataTable> &table,
               const QList<QStringList> &rows = {})
{
    for (const QStringList &row : rows)
        table->addRow(row);
    const VudirERer *form = list.getDocument();
    value.setValueWithCObjectX(std::make_shared<Server>(table.get(), form && form->isEblSource()));
}

void setColumnObject(VariantX &value, const CAtom &list, const BrowseAtom &column, const QStringList &cells)
{
    const std::shared_ptr<VxDataTable> table = Browse::makeDataTableForColumn(column);
    table->setColumn(cells, 0);
    setObject<CDataColServer>(value, list, table);
}

} // namespace

const ScriptMember<Browse> Browse::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &Browse::get_Value, &Browse::set_Value},
    {1, ListMember::SortsByHeader, nullptr, &Browse::set_BrowseProperty},
    {2, MemberId::Checked, &Browse::get_BrowseProperty, &Browse::set_BrowseProperty},
    {3, MemberId::Selected, &Browse::get_BrowseProperty, &Browse::set_BrowseProperty},
    {4, MemberId::DataSource, &Browse::get_ItemProperty, nullptr},
    {5, MemberId::Table, &Browse::get_ItemProperty, nullptr},
    {6, MemberId::Field, &Browse::get_ItemProperty, nullptr},
    {7, MemberId::FieldType, &Browse::get_ItemProperty, nullptr},
    {8, MemberId::ColumnLabel, &Browse::get_ItemProperty, &Browse::set_ItemProperty},
    {9, ListMember::ColumnAlignment, &Browse::get_ItemProperty, &Browse::set_ItemProperty},
    {10, MemberId::ColumnVariable, &Browse::get_ItemProperty, &Browse::set_NULL_EX},
    {11, ListMember::IsLoadField, &Browse::get_ItemProperty, nullptr},
    {12, ListMember::DisplayKind, &Browse::get_ItemProperty, &Browse::set_ItemProperty},
    {13, ListMember::DisplayFormat, &Browse::get_ItemProperty, &Browse::set_ItemProperty},
    {14, ListMember::HidesRepeated, &Browse::get_ItemProperty, &Browse::set_ItemProperty},
    {15, MemberId::Where, &Browse::get_ItemProperty, &Browse::set_ItemProperty},
    {16, ListMember::GroupBy, nullptr, &Browse::set_ItemProperty},
    {17, ListMember::OrderBy, nullptr, &Browse::set_ItemProperty},
    {20, ListMember::MultiSelect, &Browse::get_BrowseProperty, &Browse::set_BrowseProperty},
    {21, ListMember::CheckBoxes, &Browse::get_BrowseProperty, &Browse::set_BrowseProperty},
    {23, ListMember::GridLines, nullptr, &Browse::set_BrowseProperty},
    {25, ListMember::HideProgress, nullptr, &Browse::set_BrowseProperty},
    {29, MemberId::BorderStyle, &Browse::get_WindowProperty, &Browse::set_WindowProperty},
    {30, MemberId::Hidden, nullptr, &Browse::set_GdiProperty},
    {31, MemberId::Vanish, nullptr, &Browse::set_GdiProperty},
    {32, MemberId::Disabled, nullptr, &Browse::set_GdiProperty},
    {33, MemberId::BackColour, &Browse::get_WindowProperty, &Browse::set_WindowProperty},
    {34, ListMember::CellTextColour, &Browse::get_CellProperty, &Browse::set_CellProperty},
    {35, MemberId::VariableName, &Browse::get_RefProperty, nullptr},
    {36, MemberId::ReferenceVariable, &Browse::get_RefProperty, &Browse::set_RefProperty},
    {37, MemberId::FormName, &Browse::get_RefProperty, &Browse::set_RefProperty},
    {39, MemberId::Width, &Browse::get_AtomProperty, &Browse::set_AtomProperty},
    {40, MemberId::Height, &Browse::get_AtomProperty, &Browse::set_AtomProperty},
    {58, ListMember::RowCount, &Browse::get_BrowseProperty, nullptr},
    {67, ListMember::CellBackColour, &Browse::get_CellProperty, &Browse::set_CellProperty},
    {71, ListMember::DisplayValue, &Browse::get_Value, nullptr},
};

const ScriptAction<Browse> Browse::s_actions[] = {
    {42, ListMember::BeginSearch, &Browse::raw_Search},
    {43, ListMember::EndSearch, &Browse::raw_Search},
    {44, MemberId::SelectedCount, &Browse::raw_SelectAction},
    {45, MemberId::SelectedIndex, &Browse::raw_SelectAction},
    {46, MemberId::SelectedData, &Browse::raw_SelectAction},
    {47, ListMember::SelectedColumn, &Browse::raw_SelectAction},
    {49, MemberId::InsertRow, &Browse::raw_RowAction},
    {50, MemberId::DeleteRow, &Browse::raw_RowAction},
    {51, ListMember::InsertColumn, &Browse::raw_RowAction},
    {52, MemberId::ClearRows, &Browse::raw_Action},
    {53, ListMember::ColumnNumber, &Browse::raw_Action},
    {55, MemberId::Move, &Browse::raw_MoveAtom},
    {57, MemberId::Redraw, &Browse::raw_Refresh},
    {64, MemberId::Clear, &Browse::raw_Action},
};

ScriptResult Browse::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return readMember(*this, s_members, id, args, value);
}

ScriptResult Browse::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return writeMember(*this, s_members, id, args, value);
}

ScriptResult Browse::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

// The value

ScriptResult Browse::get_Value(int id, const CVarArrayX &args, VariantX &value)
{
    const bool isDisplay = id == ListMember::DisplayValue;
    const auto rowAt = [&](int row) { return isDisplay ? modifyRowDataValueByType(getRowData(row)) : getRowData(row); };
    const TableEdits::Place place = placeOf(args);
    value.setValueWithString("");
    if (place.isAll()) {
        const std::shared_ptr<VxDataTable> table = makeDataTable(false);
        for (int row = 0; row < dataRowCount(); ++row)
            table->addRow(rowAt(row));
        setObject<CDataTableServer>(value, *this, table);
    } else if (place.isRow()) {
        const std::shared_ptr<VxDataTable> table = makeDataTable(false);
        if (place.row < dataRowCount())
            table->addRow(rowAt(place.row));
        setObject<CDataRowServer>(value, *this, table);
    } else if (place.isCell()) {
        value = getVariantXAtColumnIndex(place.column, isDisplay ? getCellDataAtRowIndex(place.row, place.column)
                                                                 : getRowData(place.row).value(place.column));
    } else if (const BrowseAtom *column = place.isColumn() ? findBrowseAtomWithID(place.column) : nullptr) {
        const QStringList cells = m_dataTable ? m_dataTable->getColumn(place.column) : QStringList();
        setColumnObject(value, *this, *column, isDisplay ? modifyColDataValueByType(cells, place.column) : cells);
    }
    return ScriptResult::Done;
}

ScriptResult Browse::set_Value(int, const CVarArrayX &args, const VariantX &value)
{
    if (!takesScriptRows())
        return ScriptResult::Done;
    const TableEdits::Place place = placeOf(args);
    editTable();
    if (place.isRow()) {
        setRowData(place.row, TableEdits::cellsOf(value), false);
    } else if (place.isColumn()) {
        setColumnData(place.column, value.toArray(), false);
    } else if (place.isCell()) {
        setData(value.toStringX(), place.row, place.column);
    } else if (place.isAll()) {
        replaceRows(TableEdits::rowsOf(value));
        showDataOnControl(dataTable());
    }
    reloadDataTable();
    return ScriptResult::Done;
}

// The list as a whole

ScriptResult Browse::get_BrowseProperty(int id, const CVarArrayX &args, VariantX &value)
{
    value = 0;
    const auto *attrib = getAttrib<BrowseAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    switch (id) {
    case MemberId::Checked:
        return getMark(RowMarks::Checked, args, value);
    case MemberId::Selected:
        return getMark(RowMarks::Selected, args, value);
    case ListMember::RowCount:
        value = getTotalCount();
        break;
    case ListMember::MultiSelect:
        value = attrib->isMultiSelect();
        break;
    case ListMember::CheckBoxes:
        value = attrib->isCheckBoxes();
        break;
    }
    return ScriptResult::Done;
}

ScriptResult Browse::set_BrowseProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    auto *attrib = getAttrib<BrowseAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    const bool on = value.toBool();
    switch (id) {
    case MemberId::Checked:
        return setMark(RowMarks::Checked, args, on);
    case MemberId::Selected:
        return setMark(RowMarks::Selected, args, on);
    case ListMember::MultiSelect:
        attrib->setMultiSelect(on);
        if (!on)
            m_marks.clear(RowMarks::Selected);
        break;
    case ListMember::CheckBoxes:
        attrib->setCheckBoxes(on);
        if (!on)
            m_marks.clear(RowMarks::Checked);
        if (!attrib->isMultiSelect())
            m_marks.clear(RowMarks::Selected);
        break;
    case ListMember::GridLines:
        break;
    case ListMember::HideProgress:
        attrib->setHideProgress(on);
        break;
    case ListMember::SortsByHeader:
        attrib->setUnlockHeader(on);
        return ScriptResult::Done;
    default:
        return ScriptResult::Done;
    }
    reloadTableView();
    return ScriptResult::Done;
}

// Columns and the query

ScriptResult Browse::get_ItemProperty(int id, const CVarArrayX &args, VariantX &value)
{
    value.setValueWithString("");
    if (id == MemberId::Where) {
        if (const DocQueryMgr *query = listQuery()) {
            const QString preset = query->getPreset(DocQueryMgr::Where);
            value.setValueWithString(unsealed(preset.isEmpty() ? query->getWhereQuery() : preset));
        }
        return ScriptResult::Done;
    }
    if (args.isEmpty())
        return ScriptResult::BadArguments;
    const BrowseAtom *column = findBrowseAtomWithID(columnOf(args[1]));
    return column ? getColumnProperty(*this, *column, id, value) : ScriptResult::NoRecord;
}

ScriptResult Browse::getColumnProperty(const CAtom &atom, const BrowseAtom &column, int id, VariantX &value)
{
    switch (id) {
    case ListMember::ColumnAlignment:
        value = int(qint64(ListConstant::AlignLeft) + column.alignType());
        break;
    case MemberId::DataSource:
        value = column.DBIndex();
        break;
    case MemberId::Table:
        value = column.table();
        break;
    case MemberId::Field:
        value = column.field();
        break;
    case MemberId::FieldType:
        value = atom.getFieldType(column.dataType());
        break;
    case MemberId::ColumnLabel:
        value = column.label();
        break;
    case MemberId::ColumnVariable:
        value = column.browseVar();
        break;
    case ListMember::DisplayKind:
        value = Display(column.display()).code;
        break;
    case ListMember::DisplayFormat:
        value = Display(column.display()).body;
        break;
    case ListMember::HidesRepeated:
        value = column.isSameDataHide();
        break;
    case ListMember::IsLoadField:
        value = column.isLoadField();
        break;
    default:
        return ScriptResult::NotServed;
    }
    return ScriptResult::Done;
}

ScriptResult Browse::set_ItemProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    if (!getAttrib<BrowseAttrib>())
        return ScriptResult::NoRecord;
    if (id == MemberId::Where || id == ListMember::GroupBy || id == ListMember::OrderBy) {
        setQueryText(id, sealedOddLetters(value.toStringX()));
        return ScriptResult::Done;
    }
    if (args.isEmpty())
        return ScriptResult::BadArguments;
    BrowseAtom *column = findBrowseAtomWithID(columnOf(args[1]));
    if (!column)
        return ScriptResult::NoRecord;
    switch (id) {
    case ListMember::ColumnAlignment:
        column->setAlignType(int(qint64(value.toInt()) - ListConstant::AlignLeft));
        reloadTableView();
        break;
    case MemberId::ColumnLabel:
        column->setLabel(value.toStringX());
        refreshHeaderColumn();
        break;
    case ListMember::HidesRepeated:
        column->setSameDataHide(value.toBool());
        reloadTableView();
        break;
    case ListMember::DisplayKind:
    case ListMember::DisplayFormat: {
        const Display display(column->display());
        column->setDisplay(id == ListMember::DisplayKind ? display.withKind(value.toInt())
                                                         : display.prefix + value.toStringX());
        m_shownRows.forgetSums();
        reloadDataTable();
        break;
    }
    default:
        return ScriptResult::NotServed;
    }
    return ScriptResult::Done;
}

// Colours of cells

ScriptResult Browse::get_CellProperty(int id, const CVarArrayX &args, VariantX &value)
{
    const auto *attrib = getAttrib<BrowseAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    if (args.argCount() < 2)
        return ScriptResult::BadArguments;
    const auto colour = m_marks.colour(getRealIndex(args[1].toInt()), columnOf(args[2]), partOf(id));
    value = colour.value_or(attrib->getColorFore()).toArgb();
    return ScriptResult::Done;
}

ScriptResult Browse::set_CellProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    if (!getAttrib<BrowseAttrib>())
        return ScriptResult::NoRecord;
    if (args.argCount() < 2)
        return ScriptResult::BadArguments;
    m_marks.setColour(getRealIndex(args[1].toInt()), columnOf(args[2]), partOf(id), Color(value.toInt()));
    reloadTableView();
    return ScriptResult::Done;
}

// Methods

ScriptResult Browse::raw_Search(int id, const CVarArrayX &, VariantX &value)
{
    value = 0;
    if (id == ListMember::BeginSearch) {
        if (!getAttrib<BrowseAttrib>())
            return ScriptResult::NoRecord;
        const bool hasSearched = browseStartWithWhere("", true);
        m_bPrepareSearch |= hasSearched;
        value = hasSearched;
    } else {
        reloadDataTable();
        value = 1;
        m_bPrepareSearch = false;
    }
    refresh();
    return ScriptResult::Done;
}

ScriptResult Browse::raw_SelectAction(int id, const CVarArrayX &args, VariantX &value)
{
    value = 0;
    switch (id) {
    case MemberId::SelectedCount:
        value = int(getSelectedIndices(markOf(args[1])).size());
        break;
    case MemberId::SelectedIndex:
        if (args.argCount() < 1 || args[1].toInt() == ListConstant::SelectedRow) {
            value = getRealReturnIndex(getLastSelectedRow());
        } else {
            CVarArrayX &rows = value.makeVarArray();
            for (int row : getSelectedIndices(markOf(args[1])))
                rows.add(getRealReturnIndex(row));
        }
        break;
    case MemberId::SelectedData: {
        const bool isMulti = args[1].toInt() == ListConstant::AllSelectedRows;
        const bool loadFieldsOnly = args[2].toInt() == ListConstant::LoadFields;
        const QList<QStringList> rows = getSelectedRowData(markOf(args[1]), loadFieldsOnly, isMulti);
        if (isMulti)
            setObject<CDataTableServer>(value, *this, makeDataTable(loadFieldsOnly), rows);
        else
            setObject<CDataRowServer>(value, *this, makeDataTable(loadFieldsOnly), rows);
        break;
    }
    case ListMember::SelectedColumn: {
        if (args.isEmpty())
            return ScriptResult::BadArguments;
        const int index = columnOf(args[1]);
        if (const BrowseAtom *column = findBrowseAtomWithID(index))
            setColumnObject(value, *this, *column, getSelectedColData(index, markOf(args[2])));
        break;
    }
    }
    return ScriptResult::Done;
}

ScriptResult Browse::raw_RowAction(int id, const CVarArrayX &args, VariantX &value)
{
    if (args.isEmpty())
        return ScriptResult::BadArguments;
    value = 0;
    if (!takesScriptRows())
        return ScriptResult::Done;
    const int count = args.argCount();
    if (count < 1)
        return ScriptResult::BadArguments;
    switch (id) {
    case MemberId::InsertRow:
        editTable();
        value = count == 1 ? setRowData(-1, TableEdits::cellsOf(args[1]), true)
                           : setRowData(getRealIndex(args[1].toInt()), TableEdits::cellsOf(args[2]), true);
        break;
    case MemberId::DeleteRow:
        if (args[1].toInt() != -1)
            deleteRows(getSelectedIndices(markOf(args[1])));
        else if (count > 1)
            deleteRows({getRealIndex(args[2].toInt())});
        value = true;
        break;
    case ListMember::InsertColumn:
        value = setColumnData(columnOf(args[1]), args[2].toArray(), true);
        break;
    default:
        return ScriptResult::NotServed;
    }
    reloadDataTable();
    return ScriptResult::Done;
}

ScriptResult Browse::raw_Refresh(int id, const CVarArrayX &args, VariantX &value)
{
    const ScriptResult result = raw_LandAction(id, args, value);
    reloadTableView();
    return result;
}

ScriptResult Browse::raw_Action(int id, const CVarArrayX &args, VariantX &value)
{
    value = 0;
    if (id == ListMember::ColumnNumber) {
        if (args.argCount() < 1)
            return ScriptResult::BadArguments;
        value = getColIDFromName(args[1].toStringX()) + 1; // from 1 for every script
    } else {
        removeAllUIControl();
        clear();
        value = true;
    }
    return ScriptResult::Done;
}

// Helpers

bool Browse::takesScriptRows() const
{
    const auto *attrib = getAttrib<BrowseAttrib>();
    return m_bPrepareSearch || !attrib || attrib->sumInfo().isEmpty();
}

TableEdits::Place Browse::placeOf(const CVarArrayX &args) const
{
    return TableEdits::placeOf(args, *this, [this](const QString &name) { return getColIDFromName(name); });
}

int Browse::columnOf(const VariantX &argument) const
{
    if (argument.type() == VariantX::Empty)
        return -1;
    return argument.type() == VariantX::String ? getColIDFromName(argument.toStringX())
                                               : getRealIndex(argument.toInt());
}

VariantX Browse::getVariantXAtColumnIndex(int column, const QString &text) const
{
    switch (VariantX::getVariantXType(m_dataTable ? m_dataTable->getColumnTypeAtColumnIndex(column) : "char")) {
    case VariantX::Integer:
        return Kiss::toInt32(text);
    case VariantX::Double:
        return Kiss::toDouble(text);
    default:
        return StringLib::nonString(text);
    }
}

ScriptResult Browse::getMark(RowMarks::Kind kind, const CVarArrayX &args, VariantX &value) const
{
    if (args.isEmpty())
        return ScriptResult::BadArguments;
    const int row = getRealIndex(args[1].toInt());
    const int count = getTotalCount();
    if (row >= 0) {
        value = m_marks.has(kind, row) && (kind == RowMarks::Checked || row < count);
        return ScriptResult::Done;
    }
    CVarArrayX &states = value.makeVarArray();
    for (int each = 0; each < count; ++each)
        states.add(m_marks.has(kind, each));
    return ScriptResult::Done;
}

ScriptResult Browse::setMark(RowMarks::Kind kind, const CVarArrayX &args, bool on)
{
    if (args.isEmpty())
        return ScriptResult::BadArguments;
    const int row = getRealIndex(args[1].toInt());
    const int count = getTotalCount();
    if (kind == RowMarks::Checked && row == -1) {
        for (int each = 0; each < count; ++each)
            m_marks.set(kind, each, on);
    } else if (row < 0 || row >= count) {
        return ScriptResult::Done;
    } else if (kind == RowMarks::Selected && on && !getAttrib<BrowseAttrib>()->isMultiSelect()) {
        didSelectedRowByScript(row);
    } else {
        m_marks.set(kind, row, on);
    }
    reloadTableView();
    return ScriptResult::Done;
}

void Browse::setQueryText(int id, const QString &text)
{
    DocQueryMgr *query = listQuery();
    if (!query)
        return;
    if (id == MemberId::Where)
        query->setWhereQuery(text);
    else if (id == ListMember::GroupBy)
        query->setGroupByQuery(text);
    else
        query->setOrderByQuery(text);
}
