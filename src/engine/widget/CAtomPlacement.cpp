#include "engine/widget/CAtom.h"

#include "engine/widget/AtomView.h"
#include "platform/NotBuilt.h"

void CAtom::drawItem()
{
    notBuilt("CAtom::drawItem");
}

void CAtom::refresh()
{
    notBuilt("CAtom::refresh");
}

void CAtom::refreshControl()
{
    notBuilt("CAtom::refreshControl");
}

void CAtom::refreshControlHidden(bool)
{
    notBuilt("CAtom::refreshControlHidden");
}

bool CAtom::needsRefresh(const QRectF &) const
{
    notBuilt("CAtom::needsRefresh");
    return {};
}

VxRectangle CAtom::getRectangle() const
{
    notBuilt("CAtom::getRectangle");
    return {};
}

VxRectangle CAtom::getOriginalRectangle() const
{
    notBuilt("CAtom::getOriginalRectangle");
    return {};
}

void CAtom::setAtomRectangleToScroll(const VxRectangle &)
{
    notBuilt("CAtom::setAtomRectangleToScroll");
}

QRectF CAtom::getRectInScrollView(const QRectF &) const
{
    notBuilt("CAtom::getRectInScrollView");
    return {};
}

plat::View *CAtom::getAtomView() const
{
    notBuilt("CAtom::getAtomView");
    return {};
}

void CAtom::setAtomView(AtomView *)
{
    notBuilt("CAtom::setAtomView");
}

void CAtom::setMainView(plat::View *)
{
    notBuilt("CAtom::setMainView");
}

void CAtom::setScreenGuard()
{
    notBuilt("CAtom::setScreenGuard");
}

void CAtom::scrollDisabledModelViewControllerForIPad()
{
    notBuilt("CAtom::scrollDisabledModelViewControllerForIPad");
}

bool CAtom::isContainedAtomInView() const
{
    notBuilt("CAtom::isContainedAtomInView");
    return {};
}

bool CAtom::isContainedAtomInTopView() const
{
    notBuilt("CAtom::isContainedAtomInTopView");
    return {};
}

bool CAtom::isContainedAtomInBottomView() const
{
    notBuilt("CAtom::isContainedAtomInBottomView");
    return {};
}

bool CAtom::canMoveOutOfBound() const
{
    notBuilt("CAtom::canMoveOutOfBound");
    return {};
}

bool CAtom::isAtomTouchContainsPoint(QPointF) const
{
    notBuilt("CAtom::isAtomTouchContainsPoint");
    return {};
}

int CAtom::getStatusBarGap() const
{
    notBuilt("CAtom::getStatusBarGap");
    return {};
}

int CAtom::getMainViewHeight() const
{
    notBuilt("CAtom::getMainViewHeight");
    return {};
}

int CAtom::getMenuAreaBottomOriginY() const
{
    notBuilt("CAtom::getMenuAreaBottomOriginY");
    return {};
}

bool CAtom::isA(const char *) const
{
    notBuilt("CAtom::isA");
    return {};
}

CAtom *CAtom::getScrollAtom() const
{
    notBuilt("CAtom::getScrollAtom");
    return {};
}

RowScroll *CAtom::getRowScroll() const
{
    notBuilt("CAtom::getRowScroll");
    return {};
}

CAtom *CAtom::getPatchScrollAtom(CAtom *) const
{
    notBuilt("CAtom::getPatchScrollAtom");
    return {};
}

bool CAtom::isScrollBinded() const
{
    notBuilt("CAtom::isScrollBinded");
    return {};
}

bool CAtom::isBindedPopup() const
{
    notBuilt("CAtom::isBindedPopup");
    return {};
}

CAtom *CAtom::getQuickLink() const
{
    notBuilt("CAtom::getQuickLink");
    return {};
}

CAtom *CAtom::getTabViewAtom() const
{
    notBuilt("CAtom::getTabViewAtom");
    return {};
}

bool CAtom::isOnTabView() const
{
    notBuilt("CAtom::isOnTabView");
    return {};
}

VxRectangle CAtom::getRectangleAtomInScroll(const CAtom *) const
{
    notBuilt("CAtom::getRectangleAtomInScroll");
    return {};
}

void CAtom::setRectangleAtomInMenuArea()
{
    notBuilt("CAtom::setRectangleAtomInMenuArea");
}

void CAtom::setRectangleAtomInQuickLinkArea()
{
    notBuilt("CAtom::setRectangleAtomInQuickLinkArea");
}
