// A scroll and the detail table of its form's record.

#include "engine/data/DBMaster.h"
#include "engine/data/RecordOperation.h"
#include "engine/data/query/DocQueryMgr.h"
#include "engine/data/sql/SqlText.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "engine/widget/bases/Touch.h"
#include "engine/widget/formula/FormulaRun.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/Kiss.h"
#include "foundation/values/VxDataTable.h"
#include "widgets/input/text/LabelNum.h"
#include "widgets/scroll/ScrollAttrib.h"
#include "widgets/scroll/Scrollable.h"
#include "widgets/scroll/records/RowSource.h"
#include "widgets/scroll/view/RowItem.h"
#include "widgets/scroll/view/RowLayout.h"

#include <algorithm>

bool Scrollable::isLoadField() const
{
    return record() && record()->isLoadField();
}

bool Scrollable::canSave() const
{
    return record() && record()->isSaveField();
}

// Loading

int Scrollable::loadRecord(int operation)
{
    if (!getDBMaster())
        return -1;
    if (operation == RecordOperation::Find)
        return findRows();
    prepareRows();
    endEdit();
    const auto table = getDBMaster()->loadScrollData(getSqlIndex(), createDataSourceInfo(*this), operation,
                                                     sealedOddLetters(m_strFilterWhere));
    if (!table)
        return -1;
    if (operation == RecordOperation::Follow && keepsNewRows(table->getRowCount()))
        return 0;
    initScrollData(*table);
    reloadData();
    if (layout())
        layout()->showRow(0);
    m_nPageStart = 0;
    return table->getRowCount() > 0;
}

// After a save without an answer the database alone knows which rows it has, and under which numbers.
int Scrollable::findRows()
{
    const DocQueryMgr *query = getDBMaster()->getSqlManager(SqlKind::Load, getSqlIndex());
    if (!isDBIO() || !query) // rows without numbers can't be told apart
        return 0;
    const auto table = getDBMaster()->loadScrollData(getSqlIndex(), createDataSourceInfo(*this), RecordOperation::Load);
    if (!table)
        return -1;
    const int column = int(query->getFieldIndexList().lastIndexOf(Unbound));
    m_rows.findAgain(table->getColumn(qMax(0, column)), record()->updateSerialNum() && !m_bIsPartial);
    return table->getRowCount() > 0;
}

// New rows stay when nothing is stored under the record's new key: the user has typed them for this key.
bool Scrollable::keepsNewRows(int foundRows)
{
    if (foundRows > 0 || m_nBuiltContent == 0 || m_rows.storedCount() > 0)
        return false;
    takeOwner();
    return true;
}

// The first column of the result is the serial. The others are found by the names of their fields.
void Scrollable::initScrollData(const VxDataTable &table)
{
    QList<int> sources;
    int numbered = -1;
    for (const CAtom *widget : m_columns.widgets()) {
        if (numbered < 0 && ::isExactly<LabelNum>(widget))
            numbered = int(sources.size());
        const QString field = widget->getAttrib()->getFieldName();
        sources.append(field.isEmpty() ? -1 : table.getColumnIndexOfColumnName(field));
    }
    startRows();
    takeOwner();
    for (int row = 0; row < qMin(table.getRowCount(), m_rows.size()); ++row) {
        QStringList &values = m_rows.at(row)->values;
        values.reserve(sources.size());
        for (int source : std::as_const(sources))
            values.append(StringLib::nonString(table.getAtRowIndex(row, source)));
        if (numbered >= 0)
            values[numbered] = QString::number(row + 1);
        m_rows.setLoaded(row, StringLib::nonString(table.getAtRowIndex(row, 0)));
    }
    m_rows.separateSerials();
    m_nBuiltContent = table.getRowCount();
    m_bIsPartial = !m_strFilterWhere.isEmpty() || m_nBuiltContent > m_rows.size();
}

bool Scrollable::setExcelValue(const QList<QStringList> &rows, int, bool isAttach)
{
    if (rows.isEmpty() || !record())
        return false;
    if (!isAttach)
        clearContent(true, false); // the stored rows stay in the database, and the new ones come behind them
    for (int row = 0; row < rows.size() && row < wantedRows(); ++row) {
        for (int column = 1; column <= rows[row].size() && column <= m_columns.count(); ++column)
            setData(rows[row][column - 1], row, column, true);
    }
    runFormulas(FormulaRun::OutsideList); // in all rows
    return true;
}

// Saving

int Scrollable::saveOrDelete(SqlKind kind, int tableIndex)
{
    if (!getDBMaster())
        return -1;
    return m_columns.count() == 0 ? 0 : m_saver.saveOrDelete(kind, tableIndex);
}

void Scrollable::finishInput()
{
    const QList<RowItem *> shown = layout() ? layout()->shownItems() : QList<RowItem *>();
    for (RowItem *item : shown)
        item->finishInput();
}

void Scrollable::saveFinished(SaveOutcome outcome)
{
    m_saver.finish(outcome);
}

QString Scrollable::getContentScrollIndex(int row) const
{
    return m_rows.at(row) ? m_saver.storedRow(*m_rows.at(row)).flag.serial : "";
}

QString Scrollable::storedKey(int row, const QString &properVar) const
{
    const ScrollRow *found = m_rows.at(row);
    const int column = findColumn(properVar);
    return found && column >= 0 ? m_saver.storedRow(*found).values.value(column, found->text(column + 1)) : "";
}

std::function<void()> Scrollable::beginNextRecord()
{
    const auto isLoaded = [this](int row) { return m_rows.at(row) && m_rows.at(row)->real.isLoaded(); };
    loadRest();
    for (int row = 0; row < m_rows.size() && !hasOtherOwner(); ++row) {
        for (int column = 1; column <= m_columns.count() && isLoaded(row); ++column)
            loadFile(row, column);
    }
    const auto back = [this, rows = m_rows, isPartial = m_bIsPartial] {
        m_rows = rows;
        m_bIsPartial = isPartial;
    };
    m_bIsPartial = false;
    m_rows.deletedRows().clear();
    for (int row = 0; row < m_rows.size(); ++row) {
        if (!isLoaded(row))
            continue;
        m_rows.at(row)->setLetter(RowFlag::Inserted);
        m_rows.at(row)->stored.clear();
    }
    return back;
}

std::optional<int> Scrollable::lastStoredSerial() const
{
    DocQueryMgr *query = getDBMaster() ? getDBMaster()->getSqlManager(SqlKind::Load, getSqlIndex()) : nullptr;
    DataSourceInfo *source = createDataSourceInfo(*this);
    if (!query || !source)
        return 0;
    query->setModifyPartSQL(DocQueryMgr::Where, true, ""); // an extension scroll has its filter there
    const auto table = getDBMaster()->loadScrollData(getSqlIndex(), source, RecordOperation::Load, "");
    if (!table)
        return std::nullopt;
    int last = 0;
    for (int row = 0; row < table->getRowCount(); ++row)
        last = qMax(last, Kiss::toInt32(StringLib::nonString(table->getAtRowIndex(row, 0))));
    return last;
}

int Scrollable::getValidRowCount() const
{
    QList<int> required = m_columns.requiredColumns();
    required.removeIf([this](int column) { return !dynamic_cast<Touch *>(m_columns.at(column)->widget.get()); });
    const auto isNumbered = [this](int column) { return ::isExactly<LabelNum>(m_columns.at(column)->widget.get()); };
    if (std::ranges::all_of(required, isNumbered))
        return m_nBuiltContent;
    int count = 0;
    for (int i = 0; i < m_rows.size(); ++i) {
        const ScrollRow &row = *m_rows.at(i);
        count += row.real.letter != RowFlag::New && row.real.letter != RowFlag::Deleted &&
                 std::ranges::all_of(required, [&](int column) { return m_columns.hasValue(row, column); });
    }
    return count;
}
