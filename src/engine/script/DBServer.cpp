/*
 * Answers the script requests to a data source, from searches to images, with NotHandled after
 * naming the method to notBuilt(). No statement reaches a database and no request calls another.
 */
#include "engine/script/DBServer.h"

#include "platform/NotBuilt.h"

// The document is not passed to m_pDoc, which starts as an empty link whose get() answers null.
DBServer::DBServer(CScriptDoc *) {}

DBServer::~DBServer() {}

// m_pDatasourceInfo stays empty, as the argument is not copied into it.
void DBServer::setDatabase(const std::shared_ptr<DataSourceInfo> &)
{
    notBuilt("DBServer::setDatabase");
}

// Answers false whether or not setDatabase() was called before.
bool DBServer::isValidServer()
{
    notBuilt("DBServer::isValidServer");
    return {};
}

ScriptResult DBServer::actionWithPropertyId(int, const CVarArrayX &, VariantX &)
{
    notBuilt("DBServer::actionWithPropertyId");
    return ScriptResult::NotHandled;
}

ScriptResult DBServer::raw_TransXAction(int, const CVarArrayX &, VariantX &)
{
    notBuilt("DBServer::raw_TransXAction");
    return ScriptResult::NotHandled;
}

ScriptResult DBServer::raw_Search(int, const CVarArrayX &, VariantX &)
{
    notBuilt("DBServer::raw_Search");
    return ScriptResult::NotHandled;
}

ScriptResult DBServer::raw_ExecuteSQL(int, const CVarArrayX &, VariantX &)
{
    notBuilt("DBServer::raw_ExecuteSQL");
    return ScriptResult::NotHandled;
}

ScriptResult DBServer::raw_Close(int, const CVarArrayX &, VariantX &)
{
    notBuilt("DBServer::raw_Close");
    return ScriptResult::NotHandled;
}

ScriptResult DBServer::raw_Image(int, const CVarArrayX &, VariantX &)
{
    notBuilt("DBServer::raw_Image");
    return ScriptResult::NotHandled;
}
