/*
 * Passes a script's reading, writing or calling of a member on to whatever serves it. For access
 * by id, the receiver's type decides: platform objects are refused, engine objects go to their
 * ExeServer, and other values go to VariableMembers. Access by widget name and to fields goes
 * straight to the server. The result tells the caller whether the expression still has a value.
 */
#include "engine/script/machine/MemberCall.h"

#include "engine/script/machine/VariableMembers.h"
#include "engine/script/objects/ExeServer.h"
#include "foundation/values/CVarArrayX.h"

namespace {

// Whatever number an object answers, it is no error.
ScriptResult answered(ScriptResult result)
{
    // Just NotHandled is replaced; other results pass unchanged.
    return result == ScriptResult::NotHandled ? ScriptResult::NotServed : result;
}

// Kept during the call, which may replace the receiver.
std::shared_ptr<ExeServer> serverOf(const VariantX &receiver)
{
    // Null when the object is no ExeServer, so each caller checks before use.
    return std::dynamic_pointer_cast<ExeServer>(receiver.pObjVal());
}

} // namespace

ScriptResult MemberCall::getProperty(int objectId, int propertyId, VariantX &value)
{
    // -1 means that the call site has no property id. This is no error, and the value is left as
    // it was.
    if (propertyId == -1)
        return ScriptResult::NotServed;
    if (m_receiver.type() == VariantX::PlatformObject)
        return ScriptResult::NotHandled;
    if (m_receiver.type() != VariantX::EngineObject)
        return VariableMembers(m_receiver, m_bOneBased).getPropertyWithPropertyId(propertyId, value);
    if (const auto server = serverOf(m_receiver); server && server->isValidServer())
        return answered(server->getProperty(objectId, propertyId, value));
    // Reading from an object without a valid server gives 0 and counts as done, so the expression
    // goes on. Writing to one in setProperty gives NotHandled.
    value.setValueWithInt(0);
    return ScriptResult::Done;
}

ScriptResult MemberCall::setProperty(int objectId, int propertyId, const CVarArrayX &args, const VariantX &value)
{
    if (propertyId == -1)
        return ScriptResult::NotServed;
    if (m_receiver.type() == VariantX::PlatformObject)
        return ScriptResult::NotHandled;
    if (m_receiver.type() != VariantX::EngineObject)
        return VariableMembers(m_receiver, m_bOneBased).setPropertyWithPropertyId(propertyId, args, value);
    const auto server = serverOf(m_receiver);
    return server && server->isValidServer() ? answered(server->setProperty(objectId, propertyId, args, value))
                                             : ScriptResult::NotHandled;
}

ScriptResult MemberCall::action(int objectId, int propertyId, const CVarArrayX &args, VariantX &value)
{
    if (propertyId == -1)
        return ScriptResult::NotServed;
    if (m_receiver.type() == VariantX::PlatformObject)
        return ScriptResult::NotHandled;
    if (m_receiver.type() != VariantX::EngineObject)
        return VariableMembers(m_receiver, m_bOneBased).actionWithPropetyId(propertyId, args, value);
    const auto server = serverOf(m_receiver);
    // Unlike with properties, isValidServer is not asked and the server's result is passed on as
    // it is, so NotHandled from a method remains an error.
    return server ? server->action(objectId, propertyId, args, value) : ScriptResult::NotHandled;
}

ScriptResult MemberCall::getPropertyWithObjName(const QString &name, int propertyId, VariantX &value)
{
    const auto server = serverOf(m_receiver);
    // A missing property id goes to the server as 0, for writes as well; actionWithObjName passes
    // -1 on unchanged.
    return server ? server->getPropertyWithObjName(name, propertyId == -1 ? 0 : propertyId, value)
                  : ScriptResult::NotHandled;
}

ScriptResult MemberCall::setPropertyWithObjName(const QString &name, int propertyId, const CVarArrayX &args,
                                                const VariantX &value)
{
    const auto server = serverOf(m_receiver);
    return server ? server->setPropertyWithObjName(name, propertyId == -1 ? 0 : propertyId, args, value)
                  : ScriptResult::NotHandled;
}

ScriptResult MemberCall::actionWithObjName(const QString &name, int propertyId, const CVarArrayX &args, VariantX &value)
{
    const auto server = serverOf(m_receiver);
    return server ? server->actionWithObjName(name, propertyId, args, value) : ScriptResult::NotHandled;
}

ScriptResult MemberCall::getFieldProperty(int objectId, int propertyId, VariantX &value)
{
    const auto server = serverOf(m_receiver);
    // A field without a server counts as done, and the value keeps what the caller put there.
    return server ? answered(server->getProperty(objectId, propertyId, value)) : ScriptResult::Done;
}

ScriptResult MemberCall::fieldAction(int objectId, int propertyId, const CVarArrayX &args, VariantX &value)
{
    const auto server = serverOf(m_receiver);
    // Here too a missing server is no error, but a NotHandled from the server itself is kept.
    return server ? server->action(objectId, propertyId, args, value) : ScriptResult::Done;
}
