/*
 * Passes each method's name to notBuilt(), without reading the archive or any argument. The
 * content is a null string, and the four script members answer ScriptResult::NotHandled for every
 * id, with the VariantX of the caller unchanged.
 */
#include "engine/widget/Look.h"

#include "platform/NotBuilt.h"

void Look::serialize(CArchiveX &)
{
    notBuilt("Look::serialize");
}

QString Look::getContentString(bool) const
{
    notBuilt("Look::getContentString");
    return {};
}

ScriptResult Look::get_RectProperty(int, const CVarArrayX &, VariantX &)
{
    notBuilt("Look::get_RectProperty");
    return ScriptResult::NotHandled;
}

ScriptResult Look::set_RectProperty(int, const CVarArrayX &, const VariantX &)
{
    notBuilt("Look::set_RectProperty");
    return ScriptResult::NotHandled;
}

ScriptResult Look::get_LineProperty(int, const CVarArrayX &, VariantX &)
{
    notBuilt("Look::get_LineProperty");
    return ScriptResult::NotHandled;
}

ScriptResult Look::set_LineProperty(int, const CVarArrayX &, const VariantX &)
{
    notBuilt("Look::set_LineProperty");
    return ScriptResult::NotHandled;
}
