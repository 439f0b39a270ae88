#include "engine/data/DBMaster.h"

#include "engine/data/CTransXMgr.h"
#include "engine/data/DocQueryMgr.h"
#include "engine/data/TableMaster.h"
#include "foundation/CArchiveX.h"
#include "platform/NotBuilt.h"

DBMaster::DBMaster() {}

DBMaster::~DBMaster() {}

void DBMaster::serialize(CArchiveX &archive)
{
    CObArray::serialize(archive);
    if (archive.isStored())
        return;
    for (TableMaster *table : all<TableMaster>())
        table->setDBMaster(this);

    const int version = archive.getVersion("__DM");
    CObArray kinds;
    kinds.serialize(archive);
    m_poaSql.clear();
    for (int i = 0; i < kinds.getSize(); ++i) {
        m_poaSql.emplace_back();
        const auto *queries = kinds.at<CObArray>(i);
        for (int j = 0; queries && j < queries->getSize(); ++j)
            m_poaSql.back().push_back(shared(queries->at<DocQueryMgr>(j))); // null keeps the place
    }
    if (version >= 101)
        m_scriptVarMap.serialize(archive);
    if (version >= 106)
        CObArray().serialize(archive); // not used
    if (version >= 107) {
        // English names of the variables, not used
        const int count = qMin(archive.toCount(), m_scriptVarMap.getCount());
        for (int i = 0; i < count; ++i)
            archive.toStringX();
    }
}

void DBMaster::setDocument(VudirERer *)
{
    notBuilt("DBMaster::setDocument");
}

void DBMaster::setInformation(Information *)
{
    notBuilt("DBMaster::setInformation");
}

void DBMaster::initDocQueryMgr()
{
    notBuilt("DBMaster::initDocQueryMgr");
}

TableMaster *DBMaster::getTable(int tableIndex) const
{
    return at<TableMaster>(tableIndex);
}

int DBMaster::getTableIndex(int) const
{
    notBuilt("DBMaster::getTableIndex");
    return {};
}

int DBMaster::getFieldIndex(int)
{
    notBuilt("DBMaster::getFieldIndex");
    return {};
}

QString DBMaster::getDBInfo(int, int) const
{
    notBuilt("DBMaster::getDBInfo");
    return {};
}

int DBMaster::getDBIndex(int) const
{
    notBuilt("DBMaster::getDBIndex");
    return {};
}

int DBMaster::getDBKind(int) const
{
    notBuilt("DBMaster::getDBKind");
    return {};
}

int DBMaster::getFieldLen(int) const
{
    notBuilt("DBMaster::getFieldLen");
    return {};
}

QString DBMaster::getFieldValue(int, bool) const
{
    notBuilt("DBMaster::getFieldValue");
    return {};
}

bool DBMaster::setFieldValue(const QString &, int)
{
    notBuilt("DBMaster::setFieldValue");
    return {};
}

bool DBMaster::clearFieldValue(bool, int)
{
    notBuilt("DBMaster::clearFieldValue");
    return {};
}

QString DBMaster::getPrefix(int) const
{
    notBuilt("DBMaster::getPrefix");
    return {};
}

QString DBMaster::getFieldProperVar(int) const
{
    notBuilt("DBMaster::getFieldProperVar");
    return {};
}

Attrib *DBMaster::getAttrib(int) const
{
    notBuilt("DBMaster::getAttrib");
    return {};
}

int DBMaster::getFieldMasterPos(int) const
{
    notBuilt("DBMaster::getFieldMasterPos");
    return {};
}

QString DBMaster::getFilter(int) const
{
    notBuilt("DBMaster::getFilter");
    return {};
}

QString DBMaster::getFilterWithOperator(int, const QString &) const
{
    notBuilt("DBMaster::getFilterWithOperator");
    return {};
}

int DBMaster::getInsertMode(int) const
{
    notBuilt("DBMaster::getInsertMode");
    return {};
}

void DBMaster::setInsertMode(int, int)
{
    notBuilt("DBMaster::setInsertMode");
}

DocQueryMgr *DBMaster::getSqlManager(SqlKind kind, int sqlIndex) const
{
    const auto &queries = getAtSqlKindManager(kind);
    return sqlIndex >= 0 && sqlIndex < int(queries.size()) ? queries[sqlIndex].get() : nullptr;
}

const std::vector<std::shared_ptr<DocQueryMgr>> &DBMaster::getAtSqlKindManager(SqlKind kind) const
{
    static const std::vector<std::shared_ptr<DocQueryMgr>> nothing;
    return size_t(kind) < m_poaSql.size() ? m_poaSql[size_t(kind)] : nothing;
}

bool DBMaster::modifyUserQuery(int, int, bool, const QString &)
{
    notBuilt("DBMaster::modifyUserQuery");
    return {};
}

int DBMaster::loadData(int, int, int, AppSetting *)
{
    notBuilt("DBMaster::loadData");
    return {};
}

std::shared_ptr<VxDataTable> DBMaster::loadScrollData(int, DataSourceInfo *, int, AppSetting *, const QString &)
{
    notBuilt("DBMaster::loadScrollData");
    return {};
}

QString DBMaster::getScrollWhereStatement(CAtom *) const
{
    notBuilt("DBMaster::getScrollWhereStatement");
    return {};
}

QString DBMaster::getScrollTableStatement(CAtom *) const
{
    notBuilt("DBMaster::getScrollTableStatement");
    return {};
}

QString DBMaster::getScrollGroupByStatement(CAtom *) const
{
    notBuilt("DBMaster::getScrollGroupByStatement");
    return {};
}

QString DBMaster::getScrollOrderByStatement(CAtom *) const
{
    notBuilt("DBMaster::getScrollOrderByStatement");
    return {};
}

int DBMaster::runUserQuery(int, bool, std::shared_ptr<VxDataTable> &, AppSetting *)
{
    notBuilt("DBMaster::runUserQuery");
    return {};
}

int DBMaster::loadDataEx(DocQueryMgr &, std::shared_ptr<VxDataTable> &, AppSetting *)
{
    notBuilt("DBMaster::loadDataEx");
    return {};
}

int DBMaster::callProcedure(DocQueryMgr &, std::shared_ptr<VxDataTable> &, AppSetting *)
{
    notBuilt("DBMaster::callProcedure");
    return {};
}

void DBMaster::fillQueryDataAtAtom(VxDataTable &, DocQueryMgr &, bool)
{
    notBuilt("DBMaster::fillQueryDataAtAtom");
}

QString DBMaster::saveOrDelete(AppSetting *, int)
{
    notBuilt("DBMaster::saveOrDelete");
    return {};
}

int DBMaster::saveOrDeleteRows(AppSetting *, int, const ScrollSave &)
{
    notBuilt("DBMaster::saveOrDeleteRows");
    return {};
}

int DBMaster::saveOrDeleteEx(DocQueryMgr &, AppSetting *)
{
    notBuilt("DBMaster::saveOrDeleteEx");
    return {};
}

CTransXMgr *DBMaster::openTransXMgr()
{
    notBuilt("DBMaster::openTransXMgr");
    return {};
}

void DBMaster::closeTranXMgr()
{
    notBuilt("DBMaster::closeTranXMgr");
}
