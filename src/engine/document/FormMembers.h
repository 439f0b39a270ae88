#pragma once

#include "engine/document/FormQueries.h"
#include "engine/widget/ScriptMember.h"

#include <QString>

class CVarArrayX;
class RowScroll;
class VariantX;
class VudirERer;

// The properties and actions by which scripts reach a form and its widgets.
class FormMembers
{
public:
    explicit FormMembers(VudirERer &document);

    // Members by the script index of a widget; -1 is the form itself
    ScriptResult getProperty(int index, int propertyId, VariantX &value);
    ScriptResult setProperty(int index, int propertyId, const CVarArrayX &args, const VariantX &value);
    ScriptResult action(int index, int propertyId, const CVarArrayX &args, VariantX &value);

    // Members by variable name, which may carry a row: "NAME[2]". These functions throw a ScriptError for a name that
    // no widget has.
    ScriptResult getPropertyWithObjName(const QString &name, int propertyId, VariantX &value);
    ScriptResult setPropertyWithObjName(const QString &name, int propertyId, const CVarArrayX &args,
                                        const VariantX &value);
    ScriptResult actionWithString(const QString &name, int propertyId, const CVarArrayX &args, VariantX &value);

    // Members of the form itself
    ScriptResult getPropertyWithPropertyID(int propertyId, const CVarArrayX &args, VariantX &value);
    ScriptResult setPropertyWithPropertyId(int propertyId, const CVarArrayX &args, const VariantX &value);
    ScriptResult actionWithPropertyId(int propertyId, const CVarArrayX &args, VariantX &value);

    FormQueries &queries() { return m_queries; }

private:
    struct Cell;
    Cell cellOf(const QString &name) const;
    static void readCell(RowScroll &scroll, const Cell &cell, int propertyId, VariantX &value);

    ScriptResult get_Property(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult get_FormProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult get_ViewProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult get_ScrollPositionProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_Property(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult set_FormProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult set_ViewProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult set_KeepScreenOn(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult set_StatusBarColor(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult set_ScrollPositionProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_Action(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult raw_UserDefineSql(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult raw_StructDataQuery(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult raw_PlayAnimation(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult raw_StopAnimation(int id, const CVarArrayX &args, VariantX &value);

    ScriptResult setTimer(const CVarArrayX &args);
    ScriptResult clearScreen(const CVarArrayX &args);
    void setCanTrans(bool can);
    void setBackgroundImage(const QString &path);
    void scrollTo(double height); // in units of the form
    double heightOf(const CVarArrayX &args) const;

    static const ScriptMember<FormMembers> s_members[];
    static const ScriptAction<FormMembers> s_actions[];

    VudirERer &m_document;
    FormQueries m_queries;
};
