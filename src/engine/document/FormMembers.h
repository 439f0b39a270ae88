#pragma once

#include "engine/script/ScriptResult.h"

#include <QString>

class CVarArrayX;
class VariantX;
class VudirERer;

// The properties and actions by which scripts reach a form and its widgets.
class FormMembers
{
public:
    explicit FormMembers(VudirERer &document);

    // By script index of a widget; -1 is the form itself
    ScriptResult getProperty(int index, int propertyId, VariantX &value);
    ScriptResult setProperty(int index, int propertyId, const CVarArrayX &args, const VariantX &value);
    ScriptResult action(int index, int propertyId, const CVarArrayX &args, VariantX &value);

    // By variable name, which may carry a row: "NAME[2]"
    ScriptResult getPropertyWithObjName(const QString &name, int propertyId, VariantX &value);
    ScriptResult setPropertyWithObjName(const QString &name, int propertyId, const CVarArrayX &args,
                                        const VariantX &value);
    ScriptResult actionWithString(const QString &name, int propertyId, const CVarArrayX &args, VariantX &value);

    // Of the form itself
    ScriptResult getPropertyWithPropertyID(int propertyId, const CVarArrayX &args, VariantX &value);
    ScriptResult setPropertyWithPropertyId(int propertyId, const CVarArrayX &args, const VariantX &value);
    ScriptResult actionWithPropertyId(int propertyId, const CVarArrayX &args, VariantX &value);

private:
    VudirERer &m_document;
};
