/*
 * Walks from a widget outwards through its containers, then turns their pages on the way back,
 * outermost first. Since showPage() runs only after the recursion has succeeded, a hidden
 * container on the way leaves all pages as they were.
 */
#include "engine/roles/TabPages.h"

#include "engine/widget/AtomKind.h"
#include "engine/widget/CAtom.h"
#include "platform/screen/Covering.h"

bool showPageOf(CAtom &atom)
{
    CAtom *container = atom.getTabViewAtom();
    if (!container)
        return true;
    const bool slides = isExactly(container, AtomKind::TabView); // a page that slides out is still in sight
    // Being in sight ends the walk here, so neither this container nor those around it are asked
    // to show a page.
    if (!slides && atom.getAtomView() && plat::isInSight(*atom.getAtomView()))
        return true;
    const int page = atom.getViewIndex();
    if (!container->getAttrib() || container->getAttrib()->isHidden() || !showPageOf(*container))
        return false;
    container->asTabPages()->showPage(page);
    return true;
}
