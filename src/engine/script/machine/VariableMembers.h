#pragma once

#include "engine/script/ScriptResult.h"

class CVarArrayX;
class QString;
class VariantX;

// The built-in members of a script variable that holds no engine object: string functions on its text,
// array operations on its elements, conversions and mathematical functions on its number.
class VariableMembers
{
public:
    // `oneBase`: the script counts positions from 1.
    VariableMembers(VariantX &variable, bool oneBase) : m_variable(variable), m_bOneBase(oneBase) {}

    ScriptResult getPropertyWithPropertyId(int propertyId, VariantX &value);
    ScriptResult setPropertyWithPropertyId(int propertyId, const CVarArrayX &args, const VariantX &value);
    ScriptResult actionWithPropetyId(int propertyId, const CVarArrayX &args, VariantX &value);

    int getRealIndex(int position) const { return m_bOneBase && position > 0 ? position - 1 : position; }
    int getRealReturnIndex(int index) const { return m_bOneBase && index >= 0 ? index + 1 : index; }

private:
    VariantX &m_variable;
    bool m_bOneBase;
};
