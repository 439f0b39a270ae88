#include "widgets/scroll/records/BlockLoader.h"

#include "engine/app/AppSetting.h"
#include "engine/data/DBMaster.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "engine/data/query/DocQueryMgr.h"
#include "engine/data/query/ListQuery.h"
#include "engine/data/sql/SqlText.h"
#include "engine/document/VudirERer.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/VxDataTable.h"
#include "widgets/scroll/Scrollable.h"
#include "widgets/scroll/records/RowSource.h"

BlockLoader::Block BlockLoader::first(int blockSize)
{
    const QString sql = statement();
    const Block result = onSearchDBIO(sql, false, blockSize, 0);
    if (!result)
        return nullptr;
    m_strSql = sql;
    m_nBlockSize = blockSize;
    m_nTaken = 0;
    m_bHasEnded = false;
    m_localDataTable = isLocalDBType() && blockSize > 0 ? result : nullptr;
    return counted(m_localDataTable ? getLocalDbDataTableBlockSearch() : result);
}

BlockLoader::Block BlockLoader::next()
{
    Block block;
    if (m_nBlockSize > 0 && m_localDataTable) {
        block = getLocalDbDataTableBlockSearch();
    } else if (m_nBlockSize > 0) {
        const int known = m_scroll.rows().storedCount();
        block = onSearchDBIO(m_strSql, true, m_nBlockSize, known);
        m_nTaken = known;
    }
    m_bHasEnded = !block || block->getRowCount() == 0;
    return counted(block);
}

void BlockLoader::stop()
{
    m_nBlockSize = 0;
    m_bMayHaveMore = false;
}

bool BlockLoader::isLocalDBType() const
{
    const DataSourceInfo *source = createDataSourceInfo(m_scroll);
    return source && source->isLocalDb();
}

bool BlockLoader::hasFiles() const
{
    const DataSourceInfo *source = createDataSourceInfo(m_scroll);
    return source && DbHandler(m_scroll.appSetting()).speaksJson(*source);
}

QString BlockLoader::statement() const
{
    DBMaster *master = m_scroll.getDBMaster();
    DocQueryMgr *query = master ? master->getSqlManager(SqlKind::Load, m_scroll.getSqlIndex()) : nullptr;
    const DataSourceInfo *source = createDataSourceInfo(m_scroll);
    if (!query || !source || !m_scroll.getDocument())
        return "";
    const QString filter = query->aliased(sealedOddLetters(m_scroll.filterWhere()));
    query->setModifyPartSQL(DocQueryMgr::Where, filter.isEmpty(), filter);
    return query->toQuery(master, DocQueryMgr::PresentRecord, source->getDbKind());
}

BlockLoader::Block BlockLoader::onSearchDBIO(const QString &sql, bool isMore, int blockSize, int offset)
{
    DataSourceInfo *source = createDataSourceInfo(m_scroll);
    if (sql.isEmpty() || !source) {
        VxLog::info(NoStatementLine);
        return nullptr;
    }
    DbHandler handler(m_scroll.appSetting());
    RequestInfo info(m_scroll.getDocument()->modelUID(), "modelTitle", "atomVar");
    info.reader = m_scroll.getProperVar();
    if (!m_scroll.appSetting()->isJSONServer()) {
        if (isMore && offset == m_nTaken)
            return handler.dbBlockSearch(sql, *source, info, "NextCursor", blockSize);
        // Rows that a save has deleted are behind the cursor: the next block would leave out as many other rows.
        const Block block = handler.dbBlockSearch(sql, *source, info, "OpenCursor", offset + blockSize);
        if (block)
            block->setRowList({block->rowList().begin() + qMin(offset, block->getRowCount()), block->rowList().end()});
        return block;
    }
    const bool hasLimit = !source->isLocalDb() && blockSize > 0;
    const QString limited = hasLimit ? DBMgrNode::addLimitQuery(sql, offset, blockSize, *source) : sql;
    m_bLimitsItself = hasLimit && limited == sql;
    if (isMore && m_bLimitsItself)
        return nullptr; // the statement's rows are here already
    return handler.openDataTable(limited, *source, info);
}

BlockLoader::Block BlockLoader::getLocalDbDataTableBlockSearch() const
{
    const auto block = std::make_shared<VxDataTable>();
    block->setColumnCount(m_localDataTable->columnCount());
    block->setColumnNameList(m_localDataTable->columnNameList());
    block->setColumnTypeList(m_localDataTable->columnTypeList());
    for (int row = m_nTaken; row < m_localDataTable->getRowCount() && row - m_nTaken < m_nBlockSize; ++row)
        block->addRow(m_localDataTable->getRow(row));
    return block;
}

BlockLoader::Block BlockLoader::counted(const Block &block)
{
    const int count = block ? block->getRowCount() : 0;
    m_nStart = std::exchange(m_nTaken, m_nTaken + count);
    m_bMayHaveMore = m_nBlockSize > 0 && count >= m_nBlockSize && !m_bLimitsItself;
    return block;
}
