#include "engine/widget/Growth.h"

#include "engine/roles/FormController.h"
#include "engine/roles/TabPages.h"
#include "engine/widget/BoundsStatusManager.h"
#include "engine/widget/CAtom.h"

#include <cmath>

void growBy(CAtom &atom, const CObArray &boundsList, double diff)
{
    BoundsStatusManager().changeBoundStatus(&atom, boundsList, std::trunc(diff));
    growRoom(atom, diff);
}

void growRoom(CAtom &atom, double diff)
{
    if (atom.getScrollViewAtom()) // keeps its size on the form, or sees to its own growth
        fitPane(atom);
    else if (FormController *form = atom.getUIViewController())
        form->autoSizeChanged(diff);
}

void fitPane(const CAtom &atom)
{
    if (CAtom *pane = atom.getScrollViewAtom())
        pane->asTabPages()->setScrollViewContentSize({-1, -1});
}
