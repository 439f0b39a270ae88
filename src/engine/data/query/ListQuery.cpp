#include "engine/data/query/ListQuery.h"

#include "engine/app/AppSetting.h"
#include "engine/data/DBMaster.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "engine/data/query/DocQueryMgr.h"
#include "engine/document/FrameAttrib.h"
#include "engine/document/VudirERer.h"
#include "engine/widget/CAtom.h"
#include "foundation/values/VxDataTable.h"

ListQuery::ListQuery(const CAtom &atom, int sqlIndex, DataSourceInfo *source) : m_atom(atom)
{
    const DBMaster *master = atom.getDBMaster();
    AppSetting *setting = atom.appSetting();
    m_pQuery = master && setting && sqlIndex >= 0 ? master->getSqlManager(SqlKind::List, sqlIndex) : nullptr;
    if (m_pQuery)
        m_pSource = source ? source : setting->getDataSourceInfoWithDBIndex(m_pQuery->getDBIndex());
}

bool ListQuery::takesCondition() const
{
    return exists() && m_pQuery->nSqlMode() == DocQueryMgr::Select;
}

QString ListQuery::statement(const QString &condition) const
{
    if (!exists())
        return "";
    return m_pQuery->toQueryWhere(m_atom.getDBMaster(), DocQueryMgr::PresentRecord, m_pSource->getDbKind(), condition,
                                  &m_atom);
}

std::shared_ptr<VxDataTable> ListQuery::run(const QString &sql) const
{
    if (!exists() || sql.isEmpty())
        return nullptr;
    VudirERer &document = *m_atom.getDocument();
    const FrameAttrib *frame = document.getFrameAttrib();
    const RequestInfo info(document.modelUID(), frame ? frame->title() : "", m_atom.getProperVar());
    return DbHandler(document.appSetting()).openDataTable(sql, *m_pSource, info);
}

QList<QStringList> ListQuery::rowsOf(const VxDataTable &table)
{
    QList<QStringList> rows;
    rows.reserve(table.getRowCount());
    for (int row = 0; row < table.getRowCount(); ++row) {
        QStringList &cells = rows.emplaceBack();
        for (int column = 0; column < table.columnCount(); ++column)
            cells << table.getAtRowIndex(row, column);
    }
    return rows;
}
