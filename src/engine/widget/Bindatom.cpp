#include "engine/widget/Bindatom.h"

#include "platform/NotBuilt.h"

bool Bindatom::copy(const CAtom *, int)
{
    notBuilt("Bindatom::copy");
    return false;
}

void Bindatom::dropBindAtom()
{
    notBuilt("Bindatom::dropBindAtom");
}
