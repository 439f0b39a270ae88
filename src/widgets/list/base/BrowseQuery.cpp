#include "widgets/list/base/BrowseQuery.h"

#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "engine/data/query/DocQueryMgr.h"
#include "engine/data/sql/SqlPieces.h"
#include "engine/document/VudirERer.h"
#include "engine/widget/AtomKind.h"
#include "foundation/containers/CStringArray.h"
#include "foundation/text/StringLib.h"
#include "widgets/input/text/Input.h"
#include "widgets/list/base/Browse.h"
#include "widgets/list/rows/CellText.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

constexpr int BlockLength = 60;

// Texts that are no numbers come before all numbers.
double orderedNumber(const QString &text)
{
    bool isNumber = false;
    const double number = text.toDouble(&isNumber);
    return isNumber && std::isfinite(number) ? number : -std::numeric_limits<double>::infinity();
}

// The statement from the blank before FROM on, without grouping and order.
QString fromPart(const QString &sql, const DataSourceInfo *source)
{
    const qsizetype from = findKeyword(sql, u"FROM", source);
    if (from <= 0)
        return sql;
    QString part = sql.sliced(from);
    for (const QStringView words : {u"ORDER BY", u"GROUP BY"}) {
        if (const qsizetype end = findKeyword(part, words, source); end > 0)
            part = part.first(end).trimmed();
    }
    return ' ' + part;
}

bool isSameName(const QString &first, const QString &second)
{
    return !first.isEmpty() && first.compare(second, Qt::CaseInsensitive) == 0;
}

} // namespace

DataSourceInfo *BrowseQuery::source() const
{
    return m_list.dataSource();
}

RequestInfo BrowseQuery::requestInfo(Context context) const
{
    AppSetting *setting = m_list.appSetting();
    if (!setting)
        return RequestInfo();
    VudirERer &form = *m_list.getDocument();
    RequestInfo info(form.modelUID(), form.getFormTitle(), m_list.getProperVar(), "");
    if (context == WithPendingEvent)
        setting->getQueryInfoModelTitle(info.modelTitle, info.atomVar, info.eventName);
    return info;
}

QString BrowseQuery::statement(DocQueryMgr *query, const QString &where, const QString &orderby)
{
    const DataSourceInfo *database = source();
    m_bHasStatement = false;
    if (!query || !database)
        return "";
    // Behind the designer's own order, the order that the user wants would change nothing.
    query->setModifyPartSQL(DocQueryMgr::OrderBy, orderby.isEmpty(), query->aliased(orderby));
    const QString sql =
        query->toQueryWhere(m_list.getDBMaster(), DocQueryMgr::PresentRecord, database->getDbKind(), where);
    query->setModifyPartSQL(DocQueryMgr::OrderBy, true, "");
    m_arSelectAtomList = query->getSelectAtomList();
    m_sumFields.clear();
    for (const Browse::ColumnSum &sum : m_list.columnSumInfo()) {
        const QString field = sum.table + '.' + sum.field;
        const QString aliased = query->aliased(field); // other tables may have a field of that name
        m_sumFields.append(aliased == field ? sum.field : aliased);
    }
    m_bHasStatement = !sql.isEmpty();
    return sql;
}

bool BrowseQuery::runSums(const QString &sql, const RequestInfo &info)
{
    const unsigned number = ++m_nQueries;
    if (!m_list.columnSumInfo().isEmpty())
        showSums(sql, info);
    return number == m_nQueries && m_list.isInForm();
}

std::shared_ptr<VxDataTable> BrowseQuery::fetch(const QString &sql, Block block, const RequestInfo &info)
{
    DataSourceInfo *database = source();
    if (!database)
        return nullptr;
    DbHandler handler(m_list.appSetting());
    const int start = block == NextBlock ? m_nFetched : 0;
    const bool isJson = m_list.appSetting()->isJSONServer();
    const bool addsLimit = isJson && block != AllRows && findKeyword(sql, u"LIMIT", database) < 0;
    std::shared_ptr<VxDataTable> reply;
    if (addsLimit)
        reply = handler.openDataTable(openEnded(sql, database) + QString::asprintf(" LIMIT %d, %d", start, BlockLength),
                                      *database, info);
    else if (isJson || block == AllRows)
        reply = handler.openDataTable(sql, *database, info);
    else if (block == FirstBlock)
        reply = handler.openCursor(sql, *database, info);
    else
        reply = handler.nextCursor(sql, *database, info);
    if (reply) {
        m_strFetched = sql;
        m_nFetched = start + reply->getRowCount();
        m_bMayHaveMore = addsLimit || (block != AllRows && reply->cursorRemain());
    }
    return reply;
}

bool BrowseQuery::mayHaveMore() const
{
    return m_bMayHaveMore && m_bHasStatement && !m_list.isOpenApi(); // nothing follows the rows of a service
}

std::shared_ptr<VxDataTable> BrowseQuery::modifyDataTableByQueryBindIndex(const VxDataTable &reply)
{
    const std::shared_ptr<VxDataTable> table = m_list.makeDataTable(false);
    if (reply.getRowCount() == 0)
        return table;
    if (!m_arQueryBindIndex)
        initQueryBindIndex(reply.columnNameList());
    const QList<int> &bound = *m_arQueryBindIndex;
    const int columnCount = int(bound.size());
    bool isInOrder = true;
    for (int column = 0; column < columnCount; ++column)
        isInOrder = isInOrder && bound[column] == column;
    for (const VxDataTable::Row &row : reply.rowList()) {
        const int length = std::max(row->getCount(), columnCount);
        table->setColumnCount(length);
        if (isInOrder && row->getCount() == columnCount) {
            table->addRow(row);
            continue;
        }
        const auto cells = std::make_shared<VxDataRow>();
        for (int i = 0; i < length; ++i) {
            const int from = bound.value(i, -1);
            cells->add(from >= 0 && from < row->getCount() ? row->getAt(from) : "");
        }
        table->addRow(cells);
    }
    return table;
}

bool BrowseQuery::advanceSortOrder(int column) const
{
    BrowseAtom *tapped = m_list.findBrowseAtomWithID(column);
    if (!tapped)
        return false;
    const bool wasAscending = tapped->sortOrder() == BrowseAtom::Ascending;
    for (const auto &each : m_list.getColumnList())
        each->setSortOrder(BrowseAtom::Unsorted);
    tapped->setSortOrder(wasAscending ? BrowseAtom::Descending : BrowseAtom::Ascending);
    return true;
}

QString BrowseQuery::getOrderByQuery(const DocQueryMgr *query, int column) const
{
    const BrowseAtom *atom = m_list.findBrowseAtomWithID(column);
    return query && atom ? query->getOrderByQueryAtIndex(column, atom->sortOrder() != BrowseAtom::Descending) : "";
}

QList<int> BrowseQuery::sortByComparingString(int column) const
{
    const BrowseAtom *atom = m_list.findBrowseAtomWithID(column);
    if (!atom || m_list.dataRowCount() == 0)
        return {};
    struct Key
    {
        QString text;
        double number; // only used in a column of numbers
        int row;
    };
    const VxDataTable &unsorted = *m_list.dataTable();
    std::vector<Key> keys;
    keys.reserve(unsorted.getRowCount());
    const bool isNumeric = CellText::isNumeric(*atom);
    for (const VxDataTable::Row &row : unsorted.rowList()) {
        const QString text = row->getAt(column);
        keys.push_back({text, isNumeric ? orderedNumber(text) : 0, int(keys.size())});
    }
    const bool isDescending = atom->sortOrder() == BrowseAtom::Descending;
    std::stable_sort(keys.begin(), keys.end(), [isDescending](const Key &first, const Key &second) {
        if (first.number != second.number)
            return isDescending ? first.number > second.number : first.number < second.number;
        const int order = CStringArray::sortByCaseInsensitiveForcedOrdering(first.text, second.text);
        return isDescending ? order > 0 : order < 0;
    });

    std::vector<VxDataTable::Row> rows;
    rows.reserve(keys.size());
    QList<int> places(keys.size());
    for (const Key &key : keys) {
        places[key.row] = int(rows.size());
        rows.push_back(unsorted.rowList()[key.row]);
    }
    const auto table = std::make_shared<VxDataTable>(); // a copy of the old table would touch every row twice more
    table->setColumnCount(unsorted.columnCount());
    table->setColumnNameList(unsorted.columnNameList());
    table->setColumnTypeList(unsorted.columnTypeList());
    table->setRowList(std::move(rows));
    m_list.setDataTable(table);
    m_list.marks().moveRows([&places](int row) { return places.value(row, -1); });
    return places;
}

void BrowseQuery::showSums(const QString &sql, const RequestInfo &info) const
{
    const QList<Browse::ColumnSum> sums = m_list.columnSumInfo();
    DataSourceInfo *database = source();
    if (!database)
        return;
    QStringList terms;
    for (const QString &field : m_sumFields)
        terms.append("SUM(" + field + ')');
    const QString sumSql = "SELECT " + terms.join(u", ") + ' ' + fromPart(sql, database);
    const std::optional<QStringList> row = DbHandler(m_list.appSetting()).openRow(sumSql, *database, info);
    for (qsizetype i = 0; row && i < sums.size(); ++i) {
        const VudirERer *form = m_list.getDocument();
        CAtom *atom = form ? form->getAtomByVaName(sums[i].properVar) : nullptr;
        if (!atom)
            continue;
        atom->setContentString(StringLib::nonString(row->value(i)), false);
        if (isExactly<Input>(atom))
            static_cast<Input *>(atom)->nextMovement();
    }
}

void BrowseQuery::initQueryBindIndex(const QStringList &replyNames)
{
    const QString prefix = m_list.getProperVar() + '.';
    QStringList fed = m_arSelectAtomList;
    for (QString &name : fed) {
        if (name.startsWith(prefix))
            name.remove(0, prefix.size());
    }
    const int count = int(std::max(replyNames.size(), fed.size()));
    const auto replyColumn = [&](int place) {
        const BrowseAtom &column = *m_list.findBrowseAtomWithID(place);
        const auto isFed = [&](int i) { return isSameName(fed.value(i), column.browseVar()); };
        int first = 0;
        for (; first < count && !isFed(first); ++first) {
            if (isSameName(replyNames.value(first), column.field()) ||
                isSameName(replyNames.value(first), column.label()))
                break;
        }
        if (first == count)
            return -1;
        // Fields of several tables may have one name. Then the variable tells them apart, or otherwise their order.
        const auto hasThatName = [&](int i) {
            return i == first || isSameName(replyNames.value(i), replyNames.value(first));
        };
        for (int i = first; i < count; ++i) {
            if (hasThatName(i) && isFed(i))
                return i;
        }
        return place > first && hasThatName(place) ? place : first;
    };
    m_arQueryBindIndex.emplace();
    for (int column = 0; column < m_list.columnCount(); ++column)
        m_arQueryBindIndex->append(replyColumn(column));
}
