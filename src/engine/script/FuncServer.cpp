/*
 * Hands a script's use of a built-in function to the entry that BuiltIns::find() has for its
 * number, with the entry's own code and this server. Without an entry the answer is NotServed.
 */
#include "engine/script/FuncServer.h"

#include "engine/script/BuiltIns.h"
#include "foundation/CVarArrayX.h"
#include "foundation/VxLog.h"

ScriptResult FuncServer::setPropertyWith(int propertyId, const CVarArrayX &args, const VariantX &value)
{
    VxLog::debug(QStringLiteral("wProId : %1").arg(propertyId));
    const BuiltIn *builtIn = BuiltIns::find(propertyId);
    // An entry may lack a set function; assigning to such a built-in is NotServed too.
    return builtIn && builtIn->set ? builtIn->set(*this, builtIn->code, args, value) : ScriptResult::NotServed;
}

ScriptResult FuncServer::actionWithPropertyId(int propertyId, const CVarArrayX &args, VariantX &value)
{
    const BuiltIn *builtIn = BuiltIns::find(propertyId);
    if (!builtIn)
        return ScriptResult::NotServed;
    const bool hasArguments = args.argCount() > 0; // unlike members of objects, built-ins get no list without them
    // Unlike set, call is not tested, so each entry needs one. The arguments go in as a temporary
    // that ends with this statement.
    return builtIn->call(*this, builtIn->code, hasArguments ? args : CVarArrayX(), value);
}
