// How a grid writes its changed rows back.

#include "engine/data/DBMaster.h"
#include "engine/data/DataNotice.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "engine/document/VudirERer.h"
#include "widgets/list/grid/DBGridEx.h"
#include "widgets/list/grid/GridStatements.h"
#include "widgets/list/rows/TableEdits.h"

int DBGridEx::saveOrDelete(SqlKind, int)
{
    onSearchDBIO(SaveQuery, "", ""); // nobody needs the rows, but a form may count on the query's running
    if (!isInForm())
        return -1;
    const QString insertQuery = getQuery(InsertTemplate);
    const QString updateQuery = getQuery(UpdateTemplate);
    if (executeSQLDirect(insertQuery, updateQuery))
        return 1;
    if (const DataSourceInfo *source = m_query.source())
        tellNotSaved(*source);
    else
        tellNotice("Change not saved");
    return -1;
}

// Only now is it known whether the rows that were sent stay written.
void DBGridEx::saveFinished(SaveOutcome outcome)
{
    bool isWritten = false;
    for (auto &[row, edit] : m_edits.rows()) {
        std::optional<QStringList> sent = std::exchange(edit.sent, std::nullopt);
        if (!sent || outcome == SaveOutcome::RolledBack)
            continue;
        const bool hasChangedSince = edit.withTyped(getRowData(row)) != *sent;
        for (const auto [column, text] : edit.typed.asKeyValueRange())
            TableEdits::setCell(editTable(), row, column, shownValue(text, column));
        edit.typed.clear();
        for (int column = 0; edit.loaded && column < std::min(sent->size(), edit.loaded->size()); ++column) {
            if (sent->at(column) == shownValue(edit.loaded->at(column), column)) // the cell was left as it is
                (*sent)[column] = edit.loaded->at(column);
        }
        edit.loaded = std::move(sent);
        edit.mark = hasChangedSince ? GridEdits::Updated : GridEdits::Unchanged;
        isWritten = true;
    }
    reloadTableView();
    if (isWritten && isInForm())
        showChart();
}

// A row that fails keeps its mark, and the other rows are sent all the same.
bool DBGridEx::executeSQLDirect(const QString &insertQuery, const QString &updateQuery)
{
    struct Write
    {
        int row;
        QStringList values;
    };
    DataSourceInfo *source = m_query.source();
    QList<Write> writes;
    QStringList statements;
    bool isComplete = true;
    for (const auto &[row, edit] : m_edits.rows()) {
        if (edit.mark == GridEdits::Unchanged)
            continue;
        if (!source)
            return false;
        const GridStatements maker(getColumnList(), *source, isOnXmlServer());
        const QStringList cells = getRowData(row);
        const QStringList values = edit.withTyped(cells);
        const QString sql = edit.mark == GridEdits::Added ? maker.insert(insertQuery, values)
                                                          : maker.update(updateQuery, values, oldValues(*edit.loaded));
        if (sql.isEmpty()) {
            isComplete = false;
            continue;
        }
        writes.append({row, values});
        statements.append(sql);
    }
    if (statements.isEmpty())
        return isComplete;

    RequestInfo info = m_query.requestInfo(BrowseQuery::Plain);
    info.needsRow = true;
    info.pTransXMgr = getDBMaster()->getTransXMgr();
    const QStringList answers = DbHandler(appSetting()).executeAll(statements, *source, info);
    for (qsizetype i = 0; i < writes.size(); ++i) {
        const auto edit = m_edits.rows().find(writes[i].row);
        if (edit == m_edits.rows().end())
            continue;
        const bool foundNoRow =
            source->isLocalDb() && edit->second.mark == GridEdits::Updated && answers[i] == DbService::NoRow;
        if (answers[i] == DbService::Failed || foundNoRow)
            isComplete = false;
        else
            edit->second.sent = writes[i].values;
    }
    return isComplete;
}

// For each column of the grid, the value of the table column with its name, or else the one that the grid shows.
QStringList DBGridEx::oldValues(const QStringList &loaded) const
{
    QStringList values;
    for (const auto &column : getColumnList()) {
        const int named = dataTable()->getColumnIndexOfColumnName(column->columnName());
        values.append(loaded.value(named >= 0 ? named : values.size()));
    }
    return values;
}
