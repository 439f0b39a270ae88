#include "engine/script/objects/ExeServer.h"

#include "engine/script/ScriptError.h"

ScriptResult ExeServer::getPropertyWithPropertyId(int, VariantX &)
{
    return ScriptResult::Done;
}

ScriptResult ExeServer::setPropertyWith(int, const CVarArrayX &, const VariantX &)
{
    return ScriptResult::Done;
}

ScriptResult ExeServer::actionWithPropertyId(int, const CVarArrayX &, VariantX &)
{
    return ScriptResult::Done;
}

ScriptResult ExeServer::getProperty(int, int propertyId, VariantX &value)
{
    if (propertyId == -1)
        return ScriptResult::NotServed;
    try {
        return getPropertyWithPropertyId(propertyId, value);
    } catch (const ScriptError &) {
        return ScriptResult::NotServed;
    }
}

ScriptResult ExeServer::setProperty(int, int propertyId, const CVarArrayX &args, const VariantX &value)
{
    if (propertyId == -1)
        return ScriptResult::NotServed;
    try {
        return setPropertyWith(propertyId, args, value);
    } catch (const ScriptError &) {
        return ScriptResult::NotServed;
    }
}

ScriptResult ExeServer::action(int, int propertyId, const CVarArrayX &args, VariantX &value)
{
    return propertyId == -1 ? ScriptResult::NotServed : actionWithPropertyId(propertyId, args, value);
}

ScriptResult ExeServer::getPropertyWithObjName(const QString &, int, VariantX &)
{
    return ScriptResult::NotServed;
}

ScriptResult ExeServer::setPropertyWithObjName(const QString &, int, const CVarArrayX &, const VariantX &)
{
    return ScriptResult::NotServed;
}

ScriptResult ExeServer::actionWithObjName(const QString &, int, const CVarArrayX &, VariantX &)
{
    return ScriptResult::NotServed;
}
