#include "engine/script/objects/VariableServer.h"

#include "engine/document/CScriptDoc.h"

bool VariableServer::isValidServer()
{
    return bool(m_pDoc);
}

ScriptResult VariableServer::getPropertyWithPropertyId(int propertyId, VariantX &value)
{
    return hasWidget() ? m_pDoc->getPropertyWithObjName(m_properVar, propertyId, value) : ScriptResult::Done;
}

ScriptResult VariableServer::setPropertyWith(int propertyId, const CVarArrayX &args, const VariantX &value)
{
    return hasWidget() ? m_pDoc->setPropertyWithObjName(m_properVar, propertyId, args, value) : ScriptResult::Done;
}

ScriptResult VariableServer::actionOfWidget(int propertyId, const CVarArrayX &args, VariantX &value)
{
    return hasWidget() ? m_pDoc->actionWithString(m_properVar, propertyId, args, value) : ScriptResult::Done;
}

bool VariableServer::hasWidget() const
{
    return m_pDoc && m_pDoc->getAtomScriptIndex(m_properVar) != -1;
}
