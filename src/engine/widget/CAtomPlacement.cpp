// Where a widget stands: its container, its rectangles, its view, and how it is drawn anew.

#include "engine/document/FrameAttrib.h"
#include "engine/document/VudirERer.h"
#include "engine/roles/FormController.h"
#include "engine/roles/RowScroll.h"
#include "engine/roles/TabPages.h"
#include "engine/widget/AtomView.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/Information.h"
#include "foundation/device/ScreenGuardManager.h"
#include "foundation/device/SystemLib.h"
#include "platform/scroll/ScrollView.h"

#include <climits>
#include <cstdlib>

// Drawing

void CAtom::drawItem()
{
    if (plat::View *view = m_pAttrib && m_pAttrib->shadow() ? getOwnView() : nullptr)
        view->setShadow(0.3, {4, 4});
    if (!m_pControl)
        return;
    m_pControl->setHidden(isControlHidden());
    const plat::View *view = m_pControl->parentView();
    if (m_bBecomeFirst && view && view->views().back() != m_pControl)
        m_pControl->toFront();
}

void CAtom::refresh()
{
    if (m_atomView)
        m_atomView->setHidden(m_pAttrib && m_pAttrib->isHidden());
    plat::View *view = getAtomView();
    if (!view)
        return;
    if (isScrollBinded())
        getRowScroll()->refreshCell(this);
    else
        view->redraw(getRectangle().getRect());
}

// A list row draws its widgets through this: asking the list to draw the row would never end.
void CAtom::refreshControl()
{
    if (!isScrollBinded() || !m_pControl) {
        refresh();
        return;
    }
    m_pControl->setFrame(getRectangle().getRect().normalized());
    m_pControl->setAlpha(m_pAttrib ? m_pAttrib->getOpacity() / 100.0 : 1);
    drawItem();
}

void CAtom::refreshControlHidden(bool hidden)
{
    if (m_pAttrib)
        m_pAttrib->setHidden(hidden);
    refreshControl();
}

bool CAtom::needsRefresh(const QRectF &rect) const
{
    return rect.intersects(getRectangle().getRect());
}

// Rectangles

VxRectangle CAtom::getRectangle() const
{
    const CAtom *list = getRowHost();
    return list ? getRectangleAtomInScroll(list) : m_rc;
}

VxRectangle CAtom::getOriginalRectangle() const
{
    return getRowHost() ? getRectangle() : m_original_rc;
}

VxRectangle CAtom::getRectangleAtomInScroll(const CAtom *scroll) const
{
    const VxRectangle list = scroll->getOriginalRectangle();
    VxRectangle rect = m_rc;
    rect.setLeft(m_original_rc.Left() - list.Left());
    rect.setTop(m_original_rc.Top() - list.Top());
    rect.setRight(m_rc.Right() - list.Left());
    rect.setBottom(m_rc.Bottom() - list.Top());
    return rect;
}

void CAtom::setAtomRectangleToScroll(const VxRectangle &rect)
{
    if (RowScroll *list = m_pAtomtoPatchOccur ? m_pAtomtoPatchOccur->asRowScroll() : nullptr)
        list->setBoundsStatusAtomStatus(this, rect.Left(), rect.Top(), rect.Width(), rect.Height());
}

QRectF CAtom::getRectInScrollView(const QRectF &rect) const
{
    const plat::ScrollView *scroll = m_pAtominScrollView ? m_pAtominScrollView->scrollView() : nullptr;
    return scroll ? rect.translated(-scroll->offset()) : rect;
}

// Views

plat::View *CAtom::getAtomView() const
{
    return isScrollBinded() ? m_mainView : m_atomView;
}

plat::View *CAtom::getOwnView() const
{
    if (!isScrollBinded())
        return m_atomView;
    if (m_pControl || !m_mainView) // a copy, on the screen or not
        return m_pControl;
    RowScroll &list = *getRowScroll();
    const CAtom *copy = list.findAtom(getProperVar(), qMax(list.getSelectedIndex(), 0));
    return copy ? copy->m_pControl : nullptr;
}

void CAtom::setAtomView(plat::View *view)
{
    dropView();
    m_atomView = view;
}

void CAtom::dropView()
{
    auto *own = dynamic_cast<AtomView *>(m_atomView.data());
    if (own && own->atom() == this) {
        CAtom::removeControl();
        own->setAtom(nullptr);
        own->remove();
    }
    m_atomView = nullptr;
}

void CAtom::setMainView(plat::View *view)
{
    m_mainView = view;
    m_bInMenuArea = isContainedAtomInBottomView();
    dropView();
    const QRectF frame = place();
    if (!view || getRowHost())
        return; // the list draws its row copies
    if (m_pAttrib && startsHidden())
        m_pAttrib->setHidden(true);
    auto *own = view->add<AtomView>(frame);
    own->setAtom(this);
    own->setHidden(m_pAttrib && m_pAttrib->isHidden());
    m_atomView = own;
    setScreenGuard();
}

// Turns the loaded rectangle into the one in the own view. Answers where that view belongs in the main view.
QRectF CAtom::place()
{
    m_rc = m_original_rc;
    if (getRowHost())
        return m_rc.getRect();
    const AppSetting *setting = appSetting();
    if (!setting || !setting->isFolbry())
        setRectangleAtomInMenuArea();
    setRectangleAtomInQuickLinkArea();
    const QRectF frame = m_rc.getRect().normalized(); // lines may run upwards
    m_rc.setLeft(0);
    m_rc.setTop(0);
    m_rc.setWidth(int(std::min<double>(frame.width(), INT_MAX)));
    m_rc.setHeight(int(std::min<double>(frame.height(), INT_MAX)));
    return frame;
}

// After a change of the loaded rectangle. A widget that was turned or scaled is placed as designed, and then turned and
// scaled again: the box around it tells nothing of its size.
void CAtom::placeAnew()
{
    const QRectF frame = place();
    if (!m_atomView) {
        refreshControl(); // in a list row
        return;
    }
    const plat::Pose turned = m_atomView->state().pose;
    plat::Pose upright = turned;
    upright.turnX = upright.turnY = upright.turnZ = 0;
    upright.scaleX = upright.scaleY = 1;
    m_atomView->setPose(upright);
    m_atomView->setFrame(frame);
    m_atomView->setPose(turned);
}

void CAtom::setRectangleAtomInMenuArea()
{
    if (!m_bInMenuArea)
        return;
    const int top = getMenuAreaBottomOriginY();
    m_rc.setTop(m_rc.Top() - top);
    m_rc.setBottom(m_rc.Bottom() - top);
}

void CAtom::setRectangleAtomInQuickLinkArea()
{
    const CAtom *strip = getQuickLink();
    if (!strip)
        return;
    if (strip == this) {
        m_rc.setLeft(0);
        m_rc.setTop(0);
        m_rc.calcBottomRight();
        return;
    }
    const VxRectangle area = strip->getOriginalRectangle();
    m_rc.setLeft(m_rc.Left() - area.Left());
    m_rc.setTop(m_rc.Top() - area.Top());
    m_rc.setRight(m_rc.Right() - area.Right());
    m_rc.setBottom(m_rc.Bottom() - area.Bottom());
}

void CAtom::setScreenGuard()
{
    const FrameAttrib *frame = m_objDoc ? m_objDoc->getFrameAttrib() : nullptr;
    if (frame && frame->isPreventCapture() && !isScrollBinded())
        ScreenGuardManager::sharedInstance()->guardScreenshot(m_atomView);
}

void CAtom::scrollDisabledModelViewControllerForIPad()
{
    FormController *controller = getUIViewController();
    if (controller && SystemLib::getUIUserInterfaceIdiom() == 1)
        controller->setScrollable(false);
}

// The areas of the form's frame

bool CAtom::isContainedAtomInView() const
{
    const FrameAttrib *frame = m_objDoc ? m_objDoc->getFrameAttrib() : nullptr;
    if (!frame)
        return true;
    const QRectF rect = getOriginalRectangle().getRect();
    // A widget that has been pushed down is still on the form, whose room has grown too.
    const double height =
        m_bDoBoundsStatus ? qMax<double>(frame->designHeight(), rect.bottom()) : frame->designHeight();
    return QRectF(0, 0, frame->getFrameSize().Width(), height).intersects(rect);
}

bool CAtom::isContainedAtomInTopView() const
{
    const FrameAttrib *frame = m_objDoc ? m_objDoc->getFrameAttrib() : nullptr;
    const int height = frame ? frame->topBarHeight() : 0;
    if (height == 0 || m_original_rc.Top() > height)
        return false;
    return std::abs(height - m_original_rc.Top()) >= std::abs(height - m_original_rc.Bottom());
}

bool CAtom::isContainedAtomInBottomView() const
{
    const FrameAttrib *frame = m_objDoc ? m_objDoc->getFrameAttrib() : nullptr;
    const int start = frame ? frame->bottomBarStartH() : 0;
    if (start == 0)
        return false;
    QRectF place = m_original_rc.getRect();
    const CAtom *tabView = isOnTabView() ? getTabViewAtom() : nullptr;
    if (const plat::View *view = tabView ? tabView->getAtomView() : nullptr)
        place = view->frame();
    const double end = place.top() + place.height();
    return end >= start && std::abs(start - end) >= std::abs(start - place.top());
}

bool CAtom::canMoveOutOfBound() const
{
    return isScrollBinded() || getScrollViewAtom() || isOnTabView();
}

// The finger's point is in the widget's main view. That is the page, the bottom bar or a quick-link strip.
bool CAtom::isAtomTouchContainsPoint(QPointF point) const
{
    if (m_atomView && m_mainView && !isScrollBinded()) // others may have moved the view, or taken it into their own
        return m_atomView->bounds().contains(m_mainView->map(point, m_atomView));
    const QRectF rect = getOriginalRectangle().getRect();
    if (getRectInScrollView(rect).contains(point))
        return true;
    if (m_bInMenuArea && getRectInScrollView(rect.translated(0, -getMenuAreaBottomOriginY())).contains(point))
        return true;
    const CAtom *strip = getQuickLink();
    return strip && rect.translated(-strip->getOriginalRectangle().getPoint()).contains(point);
}

int CAtom::getStatusBarGap() const
{
    const FrameAttrib *frame = m_objDoc ? m_objDoc->getFrameAttrib() : nullptr;
    if (!frame || !frame->isUsedInfoBar())
        return 0;
    const int designed = frame->versionInfo() >= 102 ? frame->modelStatusBarHeight() : 40;
    const double bar = SystemLib::checkNotchDevice() ? SystemLib::getNotchTopHeight(frame->isHorizonalView())
                                                     : SystemLib::statusBarHeight();
    return int(designed - bar);
}

int CAtom::getMainViewHeight() const
{
    const FrameAttrib *frame = m_objDoc ? m_objDoc->getFrameAttrib() : nullptr;
    return frame ? frame->getFrameSize().Height() - getStatusBarGap() - frame->bottomBarHeight() : 0;
}

int CAtom::getMenuAreaBottomOriginY() const
{
    const FrameAttrib *frame = m_objDoc ? m_objDoc->getFrameAttrib() : nullptr;
    if (!frame)
        return 0;
    return frame->versionInfo() < 102 || frame->isSystemNavigation() ? getMainViewHeight() : frame->bottomBarStartH();
}

// Containers

// The list in whose rows the widget stands, by itself or through a lookup popup.
CAtom *CAtom::getRowHost() const
{
    CAtom *host = m_pAtomtoPatchOccur;
    if (host && host->isBindPopup())
        host = host->m_pAtomtoPatchOccur;
    return host && host->asRowScroll() ? host : nullptr;
}

CAtom *CAtom::getScrollAtom() const
{
    auto *self = const_cast<CAtom *>(this);
    return self->asRowScroll() ? self : getRowHost();
}

RowScroll *CAtom::getRowScroll() const
{
    CAtom *list = getScrollAtom();
    return list ? list->asRowScroll() : nullptr;
}

CAtom *CAtom::getPatchScrollAtom(CAtom *atom) const
{
    while (atom && !atom->asRowScroll())
        atom = atom->m_pAtomtoPatchOccur;
    return atom;
}

bool CAtom::isScrollBinded() const
{
    const CAtom *list = getScrollAtom();
    return list && list != this;
}

bool CAtom::isBindedPopup() const
{
    return m_pAtomtoPatchOccur && m_pAtomtoPatchOccur->isBindPopup();
}

void CAtom::setAtomtoPatchOccur(CAtom *atom)
{
    // Damaged forms bind widgets in a circle, in which every search for a list would go round for ever.
    for (const CAtom *host = atom; host; host = host->m_pAtomtoPatchOccur) {
        if (host == this)
            return;
    }
    m_pAtomtoPatchOccur = atom;
}

CAtom *CAtom::getQuickLink() const
{
    return isQuickLinkGroup() ? const_cast<CAtom *>(this) : m_pAtominQuickLink.get();
}

CAtom *CAtom::getTabViewAtom() const
{
    if (!m_objDoc)
        return nullptr;
    for (CAtom *atom : m_objDoc->getTabViewAtomList()) {
        const TabPages *tabs = atom->asTabPages();
        if (tabs && tabs->tabGroupIndex() <= m_nViewIndex &&
            m_nViewIndex < tabs->tabGroupIndex() + tabs->tabPageCount())
            return atom;
    }
    return nullptr;
}

bool CAtom::isOnTabView() const
{
    return m_pInformation && m_pInformation->isOnTabView();
}
