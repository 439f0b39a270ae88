#pragma once

#include "engine/script/ScriptResult.h"
#include "foundation/values/VariantX.h"

// How a script reaches the members of a value: those of the object that the value holds, or the variable's own ones.
// NotHandled is an error: the expression has no value then. Objects may also throw a ScriptError.
class MemberCall
{
public:
    // `oneBased`: the script counts positions from 1.
    MemberCall(VariantX &receiver, bool oneBased) : m_receiver(receiver), m_bOneBased(oneBased) {}

    ScriptResult getProperty(int objectId, int propertyId, VariantX &value);
    ScriptResult setProperty(int objectId, int propertyId, const CVarArrayX &args, const VariantX &value);
    ScriptResult action(int objectId, int propertyId, const CVarArrayX &args, VariantX &value);

    // Widgets of a form, by their names
    ScriptResult getPropertyWithObjName(const QString &name, int propertyId, VariantX &value);
    ScriptResult setPropertyWithObjName(const QString &name, int propertyId, const CVarArrayX &args,
                                        const VariantX &value);
    ScriptResult actionWithObjName(const QString &name, int propertyId, const CVarArrayX &args, VariantX &value);

    // Form fields, each by the symbol that stands for it
    ScriptResult getFieldProperty(int objectId, int propertyId, VariantX &value);
    ScriptResult fieldAction(int objectId, int propertyId, const CVarArrayX &args, VariantX &value);

private:
    VariantX &m_receiver;
    bool m_bOneBased;
};
