#pragma once

#include "engine/script/ScriptResult.h"
#include "foundation/archive/CObjectX.h"

class CVarArrayX;
class VariantX;

// Everything that a script can address as an object: properties and actions by number.
// In `args`, element 0 holds the number of arguments and the arguments follow; an empty array stands
// for a call without arguments. A subclass normally overrides the three functions by id alone.
class ExeServer : public CObjectX
{
public:
    virtual void dropServer() {}
    virtual bool isValidServer() { return false; }

    virtual ScriptResult getPropertyWithPropertyId(int propertyId, VariantX &value);
    virtual ScriptResult setPropertyWith(int propertyId, const CVarArrayX &args, const VariantX &value);
    virtual ScriptResult actionWithPropertyId(int propertyId, const CVarArrayX &args, VariantX &value);

    // The object index names a part of the object, such as a widget of a form; -1 is the object itself.
    virtual ScriptResult getProperty(int objectIndex, int propertyId, VariantX &value);
    virtual ScriptResult setProperty(int objectIndex, int propertyId, const CVarArrayX &args, const VariantX &value);
    virtual ScriptResult action(int objectIndex, int propertyId, const CVarArrayX &args, VariantX &value);

    virtual ScriptResult getPropertyWithObjName(const QString &name, int propertyId, VariantX &value);
    virtual ScriptResult setPropertyWithObjName(const QString &name, int propertyId, const CVarArrayX &args,
                                                const VariantX &value);
    virtual ScriptResult actionWithObjName(const QString &name, int propertyId, const CVarArrayX &args,
                                           VariantX &value);
};
