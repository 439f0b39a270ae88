/*
 * Passes each method's name to notBuilt(); the copying calls ignore their source, and the results
 * are false and 0.
 */
#include "engine/widget/LabelAttrib.h"

#include "platform/NotBuilt.h"

void LabelAttrib::copyStruct(const Attrib *)
{
    notBuilt("LabelAttrib::copyStruct");
}

bool LabelAttrib::assignCopy(const Attrib *, int)
{
    notBuilt("LabelAttrib::assignCopy");
    return {};
}

int LabelAttrib::getAlignment() const
{
    notBuilt("LabelAttrib::getAlignment");
    return {};
}
