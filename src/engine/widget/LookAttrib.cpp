/*
 * Passes each method's name to notBuilt(); the key is 0 for every kind, and setting one answers
 * false.
 */
#include "engine/widget/LookAttrib.h"

#include "platform/NotBuilt.h"

void LookAttrib::copyStruct(const Attrib *)
{
    notBuilt("LookAttrib::copyStruct");
}

int LookAttrib::getGDIKey(int) const
{
    notBuilt("LookAttrib::getGDIKey");
    return {};
}

bool LookAttrib::setGDIKeyWithKind(int, int)
{
    notBuilt("LookAttrib::setGDIKeyWithKind");
    return {};
}
