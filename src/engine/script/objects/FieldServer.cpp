#include "engine/script/objects/FieldServer.h"

#include "engine/document/CScriptDoc.h"
#include "engine/script/objects/CDataTableServer.h"
#include "engine/script/objects/FormServer.h"
#include "foundation/values/CVarArrayX.h"

bool FieldServer::initialize(const FormServer *form)
{
    m_pDoc = form ? form->getDocument() : nullptr;
    return isValidServer();
}

void FieldServer::dropServer()
{
    m_pDoc = {};
}

bool FieldServer::isValidServer()
{
    return bool(m_pDoc);
}

ScriptResult FieldServer::action(int objectIndex, int propertyId, const CVarArrayX &args, VariantX &value)
{
    CDataTableServer *table = m_pDoc ? m_pDoc->findQueryResult(m_strFieldName) : nullptr;
    if (!table)
        return ScriptResult::NoRecord;
    CVarArrayX cell;
    cell.add(args.argCount() + 1);
    cell.add(m_strFieldName);
    for (int i = 1; i <= args.argCount(); ++i)
        cell.add(args[i]);
    return table->action(objectIndex, propertyId, cell, value);
}
