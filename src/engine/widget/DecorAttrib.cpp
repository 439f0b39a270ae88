#include "engine/widget/DecorAttrib.h"

#include "platform/NotBuilt.h"

void DecorAttrib::copyStruct(const Attrib *)
{
    notBuilt("DecorAttrib::copyStruct");
}

int DecorAttrib::getGDIKey(int) const
{
    notBuilt("DecorAttrib::getGDIKey");
    return {};
}

bool DecorAttrib::setGDIKeyWithKind(int, int)
{
    notBuilt("DecorAttrib::setGDIKeyWithKind");
    return {};
}
