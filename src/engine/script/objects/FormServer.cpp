#include "engine/script/objects/FormServer.h"

#include "engine/document/CScriptDoc.h"

ScriptResult FormServer::getProperty(int objectIndex, int propertyId, VariantX &value)
{
    return m_pDoc ? m_pDoc->getProperty(objectIndex, propertyId, value) : ScriptResult::Done;
}

ScriptResult FormServer::setProperty(int objectIndex, int propertyId, const CVarArrayX &args, const VariantX &value)
{
    return m_pDoc ? m_pDoc->setProperty(objectIndex, propertyId, args, value) : ScriptResult::Done;
}

ScriptResult FormServer::action(int objectIndex, int propertyId, const CVarArrayX &args, VariantX &value)
{
    return m_pDoc ? m_pDoc->action(objectIndex, propertyId, args, value) : ScriptResult::Done;
}

ScriptResult FormServer::getPropertyWithObjName(const QString &name, int propertyId, VariantX &value)
{
    return m_pDoc ? m_pDoc->getPropertyWithObjName(name, propertyId, value) : ScriptResult::Done;
}

ScriptResult FormServer::setPropertyWithObjName(const QString &name, int propertyId, const CVarArrayX &args,
                                                const VariantX &value)
{
    return m_pDoc ? m_pDoc->setPropertyWithObjName(name, propertyId, args, value) : ScriptResult::Done;
}

ScriptResult FormServer::actionWithObjName(const QString &name, int propertyId, const CVarArrayX &args, VariantX &value)
{
    return m_pDoc ? m_pDoc->actionWithString(name, propertyId, args, value) : ScriptResult::Done;
}
