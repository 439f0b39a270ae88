#include "engine/document/FormMembers.h"

#include "platform/NotBuilt.h"

FormMembers::FormMembers(VudirERer &document) : m_document(document) {}

ScriptResult FormMembers::getProperty(int, int, VariantX &)
{
    notBuilt("FormMembers::getProperty");
    return ScriptResult::NotHandled;
}

ScriptResult FormMembers::setProperty(int, int, const CVarArrayX &, const VariantX &)
{
    notBuilt("FormMembers::setProperty");
    return ScriptResult::NotHandled;
}

ScriptResult FormMembers::action(int, int, const CVarArrayX &, VariantX &)
{
    notBuilt("FormMembers::action");
    return ScriptResult::NotHandled;
}

ScriptResult FormMembers::getPropertyWithObjName(const QString &, int, VariantX &)
{
    notBuilt("FormMembers::getPropertyWithObjName");
    return ScriptResult::NotHandled;
}

ScriptResult FormMembers::setPropertyWithObjName(const QString &, int, const CVarArrayX &, const VariantX &)
{
    notBuilt("FormMembers::setPropertyWithObjName");
    return ScriptResult::NotHandled;
}

ScriptResult FormMembers::actionWithString(const QString &, int, const CVarArrayX &, VariantX &)
{
    notBuilt("FormMembers::actionWithString");
    return ScriptResult::NotHandled;
}

ScriptResult FormMembers::getPropertyWithPropertyID(int, const CVarArrayX &, VariantX &)
{
    notBuilt("FormMembers::getPropertyWithPropertyID");
    return ScriptResult::NotHandled;
}

ScriptResult FormMembers::setPropertyWithPropertyId(int, const CVarArrayX &, const VariantX &)
{
    notBuilt("FormMembers::setPropertyWithPropertyId");
    return ScriptResult::NotHandled;
}

ScriptResult FormMembers::actionWithPropertyId(int, const CVarArrayX &, VariantX &)
{
    notBuilt("FormMembers::actionWithPropertyId");
    return ScriptResult::NotHandled;
}
