#include "engine/widget/Bindatom.h"

#include "platform/NotBuilt.h"

void Bindatom::dropBindAtom()
{
    notBuilt("Bindatom::dropBindAtom");
}
