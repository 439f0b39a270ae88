#include "engine/data/DocQueryMgr.h"

#include "platform/NotBuilt.h"

DocQueryMgr::DocQueryMgr() {}

DocQueryMgr::~DocQueryMgr() {}

void DocQueryMgr::serialize(CArchiveX &)
{
    notBuilt("DocQueryMgr::serialize");
}

void DocQueryMgr::open(const SQLNode &)
{
    notBuilt("DocQueryMgr::open");
}

int DocQueryMgr::getDBIndex() const
{
    notBuilt("DocQueryMgr::getDBIndex");
    return {};
}

ProcedureNode *DocQueryMgr::getProcNode()
{
    notBuilt("DocQueryMgr::getProcNode");
    return {};
}

QString DocQueryMgr::getProcName()
{
    notBuilt("DocQueryMgr::getProcName");
    return {};
}

QString DocQueryMgr::toQuery(DBMaster *, int, int)
{
    notBuilt("DocQueryMgr::toQuery");
    return {};
}

QString DocQueryMgr::toQuery(DBMaster *, int, int, int, const QueryRow &)
{
    notBuilt("DocQueryMgr::toQuery");
    return {};
}

QString DocQueryMgr::makeScrollWhereStatement(DBMaster *)
{
    notBuilt("DocQueryMgr::makeScrollWhereStatement");
    return {};
}

QString DocQueryMgr::getOrderByQueryAtIndex(int, bool)
{
    notBuilt("DocQueryMgr::getOrderByQueryAtIndex");
    return {};
}

int DocQueryMgr::getMappingFieldIndex(int) const
{
    notBuilt("DocQueryMgr::getMappingFieldIndex");
    return {};
}

void DocQueryMgr::setWhereQuery(const QString &)
{
    notBuilt("DocQueryMgr::setWhereQuery");
}

void DocQueryMgr::setGroupByQuery(const QString &)
{
    notBuilt("DocQueryMgr::setGroupByQuery");
}

void DocQueryMgr::setOrderByQuery(const QString &)
{
    notBuilt("DocQueryMgr::setOrderByQuery");
}

void DocQueryMgr::setModifyPartSQL(int, bool, const QString &)
{
    notBuilt("DocQueryMgr::setModifyPartSQL");
}

void DocQueryMgr::initModifyQuery()
{
    notBuilt("DocQueryMgr::initModifyQuery");
}

bool DocQueryMgr::findValueOfVariable(DBMaster *, const QString &, QString &, bool, const QueryRow &)
{
    notBuilt("DocQueryMgr::findValueOfVariable");
    return {};
}

void DocQueryMgr::setValueOfVariable(DBMaster *, const QString &, const QString &)
{
    notBuilt("DocQueryMgr::setValueOfVariable");
}

QString DocQueryMgr::exchangeRealValue(DBMaster *, const QString &, bool)
{
    notBuilt("DocQueryMgr::exchangeRealValue");
    return {};
}

QString DocQueryMgr::exchangeIndexWithValue(DBMaster *, const QString &, bool, const QueryRow &)
{
    notBuilt("DocQueryMgr::exchangeIndexWithValue");
    return {};
}

QList<ProcedureParam> DocQueryMgr::createParamList(DBMaster *, int)
{
    notBuilt("DocQueryMgr::createParamList");
    return {};
}

void DocQueryMgr::setOutParameter(DBMaster *, const QList<ProcedureParam> &)
{
    notBuilt("DocQueryMgr::setOutParameter");
}
