/*
 * Fills a report list from its query and keeps it filled. A search fetches the first block,
 * takeRows() puts it in place of the old rows, and getMoreData() appends further blocks while the
 * query may have more. Sorting goes back to the database when rows are still waiting there, and
 * otherwise reorders the loaded ones. These fetches pass through onSearchDBIO(), which also
 * records in m_bCursorRemain whether rows remain.
 */
#include "widgets/list/report/ReportBrowse.h"

#include "engine/widget/Events.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "widgets/list/base/ListScript.h"
#include "widgets/list/report/ReportBrowseAttrib.h"

#include <QElapsedTimer>

namespace {

enum GridLines { UnderRows = 1238, BetweenColumns = 1239, Both = 1240 }; // as scripts name them

const char *const NoStatementLine = "[검색창] 작업을 수행할 질의문이 없습니다.";
constexpr char SearchTimeLine[] = "[속도개선] ( %f ) - [검색창] DB 검색";

} // namespace

// Answers false only when the list has no query; a search that brings nothing still answers true.
// The condition is kept because refreshing and sorting search with it again. Events along the way
// can take the list out of its form, so isInForm() is asked again before going on.
bool ReportBrowse::browseStartWithWhere(const QString &where, bool isStartedFromScript)
{
    if (!listQuery())
        return false;
    m_strWhere = where;
    const std::shared_ptr<VxDataTable> table = onSearchDBIO(BrowseQuery::FirstBlock);
    takeRows(table, m_query.hasStatement());
    if (table)
        refresh();
    if (!isInForm())
        return true;
    // takeRows() has cleared m_bShowsRows when new rows came. It is set again here, except after a
    // start from a script.
    if (!isStartedFromScript)
        showDataOnControl(dataTable());
    showChart();
    displayItemCount(0);
    if (isInForm())
        raiseEvent(WidgetEvent::ListLoaded, CVarArrayX::arguments({1, dataRowCount()}));
    return true;
}

void ReportBrowse::clear()
{
    RowBrowse::clear();
    // Without this, a later block of the old search could be appended to the emptied list.
    m_query.stopFetching();
}

ReportBrowse::Design ReportBrowse::design() const
{
    const auto *attrib = getAttrib<ReportBrowseAttrib>();
    if (!attrib)
        return {};
    const QFont rowFont = getFont();
    const QFont headerFont = attrib->headerFont() ? attrib->headerFont()->toQFont() : rowFont;
    const Color headerBack = attrib->headerBackgroundColor();
    const BrowseAtom *first = findBrowseAtomWithID(0);
    // Wrapping is the record's setting turned round by the user's switch: with autoWrap() true and
    // the switch on, the columns do not wrap. The box in the header depends on column 0 being
    // shown.
    return {.headerLine =
                attrib->headerHidden() ? 0 : ListFrame::lineHeight(headerFont.pixelSize(), attrib->rowHeight()),
            .itemLine = ListFrame::lineHeight(rowFont.pixelSize(), attrib->itemHeight()),
            .hasHeaderBox = first && first->isShown(),
            .rowFont = rowFont,
            .headerFont = headerFont,
            .headerBack = headerBack.getRed() == 255 ? QColor(242, 242, 242) : headerBack.getColor(),
            .fixedColumns = attrib->fixedColumn(),
            .wraps = attrib->autoWrap() != isWrapSwitched(),
            .hasStripes = attrib->showSeparate(),
            .hasRowLines = attrib->showLines(),
            .hasColumnLines = attrib->verticalLine()};
}

// Appends the next block to the present table. Row numbers already in use do not change, so marks
// and selection stay valid. An empty or failed block leaves the list as it is and raises no
// ListLoaded.
void ReportBrowse::getMoreData()
{
    if (!m_query.mayHaveMore())
        return;
    occurEvent(RequestCause::MoreRows);
    const std::shared_ptr<VxDataTable> block = onSearchDBIO(BrowseQuery::NextBlock);
    if (!block || block->getRowCount() == 0)
        return;
    VxDataTable &table = editTable();
    for (const VxDataTable::Row &row : block->rowList())
        table.addRow(row);
    showDataOnControl(&table);
    raiseEvent(WidgetEvent::ListLoaded);
}

void ReportBrowse::sortFieldItem(int column)
{
    if (!m_query.advanceSortOrder(column))
        return;
    // While rows remain at the database, sorting the loaded ones would order only a part of the
    // result, so the query runs again with an order clause. Without such a clause, or with all
    // rows here, the loaded rows are sorted.
    if (m_bCursorRemain && !m_query.getOrderByQuery(listQuery(), column).isEmpty()) {
        sortOnDBIO(column);
    } else if (dataRowCount() > 0) {
        m_query.sortByComparingString(column);
        reloadDataTable();
        displayItemCount(0);
    }
}

void ReportBrowse::addColumnList(const QStringList &cells, const QString &colName)
{
    editTable().setColumn(cells, getColIDFromName(colName));
}

ScriptResult ReportBrowse::set_BrowseProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    if (auto *attrib = getAttrib<ReportBrowseAttrib>(); attrib && id == ListMember::GridLines) {
        // A value other than the three switches both kinds of lines off. The base class still
        // receives the property afterwards.
        const int lines = value.toInt();
        attrib->setShowLines(lines == UnderRows || lines == Both);
        attrib->setVerticalLine(lines == BetweenColumns || lines == Both);
    }
    return RowBrowse::set_BrowseProperty(id, args, value);
}

// Beginning and ending a search are the same here: the last search runs again.
ScriptResult ReportBrowse::raw_Search(int id, const CVarArrayX &args, VariantX &value)
{
    value = 0;
    if (!getAttrib<BrowseAttrib>())
        return ScriptResult::NoRecord;
    raw_Refresh(id, args, value);
    // Once a search has succeeded the flag stays set, even if a later one fails.
    m_bPrepareSearch |= value.toBool();
    return ScriptResult::Done;
}

ScriptResult ReportBrowse::raw_Refresh(int, const CVarArrayX &, VariantX &value)
{
    // Passing false makes the rows show at once, although a script may be the caller.
    value = int(browseStartWithWhere(m_strWhere, false));
    refresh();
    return ScriptResult::Done;
}

std::shared_ptr<VxDataTable> ReportBrowse::onSearchDBIO(BrowseQuery::Block block, const QString &orderby)
{
    QElapsedTimer timer;
    timer.start();
    // A next block belongs to the present search; what the form shows by now is for the next search.
    const QString sql = block == BrowseQuery::NextBlock ? m_query.fetchedStatement()
                                                        : m_query.statement(listQuery(), m_strWhere, orderby);
    if (sql.isEmpty()) {
        VxLog::info(NoStatementLine);
        return nullptr;
    }
    const RequestInfo info = m_query.requestInfo(BrowseQuery::WithPendingEvent);
    // The sums run before the rows are fetched, and if they fail no rows are fetched either.
    if (!m_query.runSums(sql, info))
        return nullptr;
    const auto *attrib = getAttrib<BrowseAttrib>();
    // A list that loads everything asks for all rows, whichever block the caller wanted.
    const auto reply = m_query.fetch(sql, attrib && attrib->allLoad() ? BrowseQuery::AllRows : block, info);
    // Nanoseconds become milliseconds, so 2500000 is logged as 2.5. The time includes the sums.
    VxLog::debug(QString::asprintf(SearchTimeLine, double(timer.nsecsElapsed()) / 1e6));
    if (!reply)
        return nullptr;
    m_bCursorRemain = reply->cursorRemain();
    return m_query.modifyDataTableByQueryBindIndex(*reply);
}

void ReportBrowse::sortOnDBIO(int column)
{
    const QString order = m_query.getOrderByQuery(listQuery(), column);
    // If the search fails, the old rows and their marks stay. ListLoaded is raised in both cases.
    if (const std::shared_ptr<VxDataTable> table = onSearchDBIO(BrowseQuery::FirstBlock, order)) {
        setDataTable(table);
        marks() = {}; // the old marks belong to other rows
        reloadDataTable();
        displayItemCount(0);
    }
    if (isInForm())
        raiseEvent(WidgetEvent::ListLoaded);
}
