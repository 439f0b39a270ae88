/*
 * Passes each method's name to notBuilt(); the key is 0 for every kind, and setting one answers
 * false.
 */
#include "engine/widget/LandAttrib.h"

#include "platform/NotBuilt.h"

void LandAttrib::copyStruct(const Attrib *)
{
    notBuilt("LandAttrib::copyStruct");
}

int LandAttrib::getGDIKey(int) const
{
    notBuilt("LandAttrib::getGDIKey");
    return {};
}

bool LandAttrib::setGDIKeyWithKind(int, int)
{
    notBuilt("LandAttrib::setGDIKeyWithKind");
    return {};
}
