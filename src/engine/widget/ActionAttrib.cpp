#include "engine/widget/ActionAttrib.h"

#include "platform/NotBuilt.h"

void ActionAttrib::copyStruct(const Attrib *)
{
    notBuilt("ActionAttrib::copyStruct");
}

bool ActionAttrib::assignCopy(const Attrib *, int)
{
    notBuilt("ActionAttrib::assignCopy");
    return {};
}

int ActionAttrib::getActionType() const
{
    notBuilt("ActionAttrib::getActionType");
    return {};
}
