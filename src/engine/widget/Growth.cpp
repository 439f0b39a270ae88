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
    TabPages *pane = atom.getScrollViewAtom() ? atom.getScrollViewAtom()->asTabPages() : nullptr;
    FormController *form = atom.getUIViewController();
    if (form && !(pane && pane->growsWithWidgets()))
        form->autoSizeChanged(diff);
    if (pane)
        pane->setScrollViewContentSize({-1, -1});
}
