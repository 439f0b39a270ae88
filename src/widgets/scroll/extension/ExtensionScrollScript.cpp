// Rows that come and go in an extension scroll, and what scripts do with it beyond the row scroll.

#include "engine/script/objects/CDataTableServer.h"
#include "engine/widget/MemberId.h"
#include "engine/widget/RecordClasses.h"
#include "engine/widget/bases/Touch.h"
#include "engine/widget/formula/FormulaRun.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/Kiss.h"
#include "foundation/values/VxDataTable.h"
#include "widgets/scroll/extension/ExtensionScroll.h"
#include "widgets/scroll/extension/ExtensionScrollAttrib.h"

#include <typeinfo>

// Rows

int ExtensionScroll::bufferRows() const
{
    return qMax(wantedRows(), m_nBuiltContent);
}

void ExtensionScroll::addScrollData(int row)
{
    while (m_rows.size() <= row)
        m_rows.insert(m_rows.size(), m_rows.size() + 1);
}

void ExtensionScroll::addScrollRow(int row)
{
    ExtensionScrollAttrib *attrib = record();
    const bool isNew = row >= m_rows.size();
    if (!attrib || (!isNew && (!isReadOnly() || row < m_nBuiltContent - 1)))
        return;
    if (isNew && !attrib->setAllRow(qint64(row) / qMax(attrib->allColumn(), 1) + 1))
        return;
    addScrollData(row);
    m_nBuiltContent = m_nEffectiveRow = row + 1;
    reloadAfter(isNew ? Cause::Other : Cause::AddedRow);
}

bool ExtensionScroll::insertRowWithIndex(int row)
{
    if (!record() || !record()->updateSerialNum())
        return false;
    endEdit();
    loadRest(); // the rows behind the new one get new serials, also those that have not come yet
    makeDataBuffer(-1);
    if (row == -1)
        row = m_nBuiltContent;
    const ScrollRow *before = m_rows.at(row);
    if (!before && row < m_nBuiltContent)
        return false;
    const qint64 serial = before ? Kiss::toInt32(before->shown.serial) : m_rows.getLastSerialNumber() + qint64(1);
    row = qMin(row, m_rows.size());
    m_rows.insert(row, serial).setLetter(RowFlag::Inserted);
    m_rows.renumberEmptyRows(row + 1);
    for (int *position : {&m_nRowSel, &m_nMarkedRow})
        *position += *position >= row && *position < INT_MAX;
    ++m_nBuiltContent;
    ++m_nEffectiveRow;
    reloadAfter(Cause::AddedRow);
    return true;
}

bool ExtensionScroll::deleteRowWithIndex(int row)
{
    const qint64 id = m_rows.idAt(row == -1 ? m_nBuiltContent : row);
    endEdit();
    row = m_rows.find(id);
    if (!record() || row < 0 || (isReadOnly() && row >= m_nBuiltContent))
        return false;
    const bool leaves = m_rows.at(row)->shown.letter != RowFlag::Prepared;
    if (leaves)
        m_rows.remove(row, m_saver.hasWritten(id));
    else
        m_rows.at(row)->dropRecords();
    for (int *position : {&m_nRowSel, &m_nMarkedRow})
        *position = *position == row ? -1 : *position - (leaves && *position > row);
    m_rows.renumberAll(row, m_nBuiltContent);
    // The other built rows stay built, or they would not be saved.
    const bool wasBuilt = leaves ? row < m_nBuiltContent : row == m_nBuiltContent - 1;
    m_nBuiltContent = m_nEffectiveRow = qMin(m_nBuiltContent - wasBuilt, m_rows.size());
    reloadAfter(Cause::DeletedRow);
    runFormulas(FormulaRun::OtherRows);
    return true;
}

// Scripts

ScriptResult ExtensionScroll::action(int id, const CVarArrayX &args, VariantX &value)
{
    constexpr int shortMove = 27, shortInsert = 30, previousPage = 1154, nextPage = 1155;
    if (id == shortInsert || id == MemberId::InsertRow) {
        value = insertRowWithIndex(rowArgument(args));
    } else if (id == shortMove || id == MemberId::Move) {
        if (args[1].toInt() == nextPage)
            moveNextPageScrollPosition();
        else if (args[1].toInt() == previousPage)
            movePrevPageScrollPosition();
        value = 0;
    } else {
        return Scrollable::action(id, args, value);
    }
    return ScriptResult::Done;
}

ScriptResult ExtensionScroll::get_ScrollProperty(int id, const CVarArrayX &args, VariantX &value)
{
    const ExtensionScrollAttrib *attrib = record();
    if (id != AllRow || !attrib)
        return Scrollable::get_ScrollProperty(id, args, value);
    value = attrib->allColumn() == 0 ? 0 : attrib->allRow() / attrib->allColumn();
    return ScriptResult::Done;
}

ScriptResult ExtensionScroll::set_ScrollProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    if (!record() || (id != AllRow && id != MemberId::Value))
        return Scrollable::set_ScrollProperty(id, args, value);
    if (id == MemberId::Value) {
        setScrollValue(args, value);
        return ScriptResult::Done;
    }
    endEdit();
    if (!record()->setAllRow(value.toInt()))
        return ScriptResult::OutOfRange;
    addScrollData(wantedRows() - 1);
    const int stored = m_rows.storedCount();
    m_rows.truncate(wantedRows());
    if (m_rows.storedCount() < stored)
        setPartial();
    m_nBuiltContent = qMin(m_nBuiltContent, m_rows.size());
    reloadAfter(Cause::TotalRowCount);
    return ScriptResult::Done;
}

// Takes the table of a query. A value for a single row or cell changes nothing.
void ExtensionScroll::setScrollValue(const CVarArrayX &args, const VariantX &value)
{
    const auto *server = value.objectAs<CDataTableServer>();
    if (namesCell(args) || !server || typeid(*server) != typeid(CDataTableServer) || !server->dataTable())
        return;
    const VxDataTable table = *server->dataTable();
    endEdit();
    addScrollData(table.getRowCount() - 1);
    for (int index = 0; index < table.columnNameList().size(); ++index) {
        const int column = getColumnIndexFromFieldName(table.getColumnNameAtColumnIndex(index)) + 1;
        for (int row = 0; row < table.getRowCount() && column > 0; ++row)
            setData(StringLib::nonString(table.getAtRowIndex(row, index)), row, column, true);
    }
    reloadData();
    removeEmptyRowFromLastIndex();
}

bool ExtensionScroll::namesCell(const CVarArrayX &args) const
{
    const int count = args.argCount();
    int numbers = 0, texts = 0;
    bool isNamed = false;
    for (int i = 1; i <= count && count <= 2; ++i) {
        const bool isNumber = args[i].type() == VariantX::Integer;
        numbers += isNumber;
        texts += args[i].type() == VariantX::String;
        isNamed = isNamed || (isNumber ? args[i].toInt() : findColumn(args[i].toStringX())) != -1;
    }
    return isNamed && numbers > 0 && numbers + texts == count;
}

int ExtensionScroll::getColumnIndexFromFieldName(const QString &name) const
{
    for (int column = 1; column <= m_columns.count() && !name.isEmpty(); ++column) {
        const RowTemplate::Column &each = *m_columns.at(column);
        if (dynamic_cast<Touch *>(each.widget.get()) &&
            each.record->getFieldName().compare(name, Qt::CaseInsensitive) == 0)
            return column - 1;
    }
    return -1;
}

// A widget in all items

ScriptResult ExtensionScroll::setPropertyAllRow(CAtom *atom, int propertyId, const CVarArrayX &args,
                                                const VariantX &value)
{
    const int column = atom && record() ? m_columns.columnOf(atom->getProperVar()) : 0;
    if (column == 0)
        return ScriptResult::Done;
    const bool isSaved = (propertyId == 0 || propertyId == MemberId::Value) && m_columns.dbConnectAtom(column);
    for (int row = 0, count = itemsOfAllLines(); row < count; ++row) {
        const ScrollRow *values = m_rows.at(row);
        if (isSaved && values && values->isNew()) { // shown there, but only the user's input makes a row to save
            writeCell(value.toStringX(), row, column, {.isComputed = true});
            continue;
        }
        setOwnProperty(row, column, propertyId, args, value);
        checkValidRow(row, column);
    }
    reloadData();
    return ScriptResult::Done;
}

// The widget of the first item runs the action, and the others take over its record.
ScriptResult ExtensionScroll::actionAllRow(CAtom *atom, int propertyId, const CVarArrayX &args, VariantX &value)
{
    const int column = atom && record() ? m_columns.columnOf(atom->getProperVar()) : 0;
    CAtom *widget = widgetOfCell(0, column);
    if (!widget)
        return ScriptResult::Done;
    const std::shared_ptr<Attrib> used = widget->sharedAttrib();
    widget->action(propertyId, args, value);
    const bool isDesigned = used == m_columns.at(column)->record;
    for (int row = 0, count = itemsOfAllLines(); row < count; ++row) {
        ScrollRow &values = *m_rows.at(row);
        if (!isDesigned || values.extras.contains(column))
            values.extras[column].record = isDesigned ? nullptr : RecordClasses::copyForCell(*used);
        checkValidRow(row, column);
    }
    reloadData();
    return ScriptResult::Done;
}

int ExtensionScroll::itemsOfAllLines() const
{
    return int(qMin<qint64>(qint64(getLastRowIndex()) * getCurrentColumn(), m_rows.size()));
}

// Rows up to the last one with a value in that column count as built.
void ExtensionScroll::checkValidRow(int row, int column)
{
    if (!getDataAtColumn(row, column, false).isEmpty())
        m_nContentMarks = qMax(m_nContentMarks, row + 1);
    m_nEffectiveRow = qMin(m_nContentMarks, m_rows.size());
    m_nBuiltContent = qMax(m_nBuiltContent, m_nEffectiveRow);
}

bool ExtensionScroll::takesFocusFrom(const CAtom &input, const CAtom *asker) const
{
    return asker && input.getProperVar() == asker->getProperVar();
}
