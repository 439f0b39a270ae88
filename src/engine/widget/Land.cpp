/*
 * Answers the calls for content, records, linked search and script members by passing each
 * method's name to notBuilt(). Arguments are not read, and neither the list of target widgets nor
 * their conditions are filled here. Results are the defaults of their types: a null string, 0 or
 * false. The script members answer ScriptResult::NotHandled instead.
 */
#include "engine/widget/Land.h"

#include "platform/NotBuilt.h"

QString Land::getContentString(bool) const
{
    notBuilt("Land::getContentString");
    return {};
}

void Land::setContentString(const QString &, bool)
{
    notBuilt("Land::setContentString");
}

void Land::setReturnValue(const QString &, VariantX &) const
{
    // The VariantX keeps what the caller put into it.
    notBuilt("Land::setReturnValue");
}

int Land::onDBIO(bool, int, CAtom *)
{
    notBuilt("Land::onDBIO");
    return {};
}

int Land::onSaveEdit()
{
    notBuilt("Land::onSaveEdit");
    return {};
}

int Land::onDelete()
{
    notBuilt("Land::onDelete");
    return {};
}

int Land::onPrevNextRecord(int)
{
    notBuilt("Land::onPrevNextRecord");
    return {};
}

bool Land::onBrowseSearch()
{
    notBuilt("Land::onBrowseSearch");
    return {};
}

bool Land::onChartDraw()
{
    notBuilt("Land::onChartDraw");
    return {};
}

bool Land::review()
{
    notBuilt("Land::review");
    return {};
}

bool Land::checkSerialSearch() const
{
    notBuilt("Land::checkSerialSearch");
    return {};
}

void Land::prepareSerialSearch()
{
    notBuilt("Land::prepareSerialSearch");
}

void Land::serialSearch()
{
    notBuilt("Land::serialSearch");
}

ScriptResult Land::get_LabelProperty(int, const CVarArrayX &, VariantX &)
{
    // The id is not looked at, so every number gets the same answer, and the VariantX for the
    // result stays as it came. The other script members below do likewise.
    notBuilt("Land::get_LabelProperty");
    return ScriptResult::NotHandled;
}

ScriptResult Land::set_LabelProperty(int, const CVarArrayX &, const VariantX &)
{
    notBuilt("Land::set_LabelProperty");
    return ScriptResult::NotHandled;
}

ScriptResult Land::get_WindowProperty(int, const CVarArrayX &, VariantX &)
{
    notBuilt("Land::get_WindowProperty");
    return ScriptResult::NotHandled;
}

ScriptResult Land::set_WindowProperty(int, const CVarArrayX &, const VariantX &)
{
    notBuilt("Land::set_WindowProperty");
    return ScriptResult::NotHandled;
}

ScriptResult Land::raw_LandAction(int, const CVarArrayX &, VariantX &)
{
    notBuilt("Land::raw_LandAction");
    return ScriptResult::NotHandled;
}
