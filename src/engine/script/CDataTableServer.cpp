/*
 * Answers scripts that use a table object: each request names itself to notBuilt() and returns
 * NotHandled, false or an empty container. Only the constructors pass something on, the choice of
 * counting from one, which goes to CDataServer. No call changes a table or a script value.
 */
#include "engine/script/CDataTableServer.h"

#include "foundation/CVarArrayX.h"
#include "foundation/VxDataTable.h"
#include "platform/NotBuilt.h"

CDataTableServer::CDataTableServer(bool oneBase) : CDataServer(oneBase) {}

// The table is not read and stays the caller's; the object starts the same as with the other
// constructor.
CDataTableServer::CDataTableServer(const VxDataTable *, bool oneBase) : CDataServer(oneBase) {}

CDataTableServer::~CDataTableServer() {}

// False tells the caller that no table was attached.
bool CDataTableServer::attach(const VxDataTable *)
{
    notBuilt("CDataTableServer::attach");
    return {};
}

QList<QStringList> CDataTableServer::dettach() const
{
    notBuilt("CDataTableServer::dettach");
    return {};
}

CVarArrayX CDataTableServer::getStringArrayData() const
{
    notBuilt("CDataTableServer::getStringArrayData");
    return {};
}

void CDataTableServer::removeAll()
{
    notBuilt("CDataTableServer::removeAll");
}

// Ownership moves in with the parameter, so a table that is moved here is destroyed when the call
// ends, and pointers to it must not be used afterwards.
void CDataTableServer::setDataTable(std::unique_ptr<VxDataTable>)
{
    notBuilt("CDataTableServer::setDataTable");
}

void CDataTableServer::dropServer()
{
    notBuilt("CDataTableServer::dropServer");
}

bool CDataTableServer::isValidServer()
{
    notBuilt("CDataTableServer::isValidServer");
    return {};
}

ScriptResult CDataTableServer::getPropertyWithPropertyId(int, VariantX &)
{
    notBuilt("CDataTableServer::getPropertyWithPropertyId");
    return ScriptResult::NotHandled;
}

ScriptResult CDataTableServer::actionWithPropertyId(int, const CVarArrayX &, VariantX &)
{
    notBuilt("CDataTableServer::actionWithPropertyId");
    return ScriptResult::NotHandled;
}

ScriptResult CDataTableServer::get_Value(int, const CVarArrayX &, VariantX &)
{
    notBuilt("CDataTableServer::get_Value");
    return ScriptResult::NotHandled;
}

ScriptResult CDataTableServer::raw_ArrayFunc(int, const CVarArrayX &, VariantX &)
{
    notBuilt("CDataTableServer::raw_ArrayFunc");
    return ScriptResult::NotHandled;
}

// The first argument is left as it was, so a caller sees its earlier content.
void CDataTableServer::setReturnValue(VariantX &, const QString &, const QString &)
{
    notBuilt("CDataTableServer::setReturnValue");
}
