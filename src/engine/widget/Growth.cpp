#include "engine/widget/Growth.h"

#include "engine/roles/FormController.h"
#include "engine/roles/TabPages.h"
#include "engine/widget/BoundsStatusManager.h"
#include "engine/widget/CAtom.h"

#include <cmath>

void growBy(CAtom &atom, const CObArray &boundsList, double diff)
{
    const CAtom::Stay stay(&atom);
    BoundsStatusManager().changeBoundStatus(&atom, boundsList, std::trunc(diff));
    growRoom(atom, diff);
}

void growRoom(CAtom &atom, double diff)
{
    if (CAtom *pane = atom.getScrollViewAtom()) // keeps its size on the form, or sees to its own growth
        pane->asTabPages()->setScrollViewContentSize({-1, -1});
    else if (FormController *form = atom.getUIViewController())
        form->autoSizeChanged(diff);
}
