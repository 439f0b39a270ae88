/*
 * Builds the page views, the bar of tabs and a pager when the form starts, keeps them in place and
 * carries out changes of page. A tap raises the event before the change, moves the pager, then
 * calls changeView(), which stores the selection and raises the event after it. A swipe calls
 * changeView() only when its move completes, and selectPage() leaves out the first event. While
 * m_bPaging is set, further taps and swipes are dropped; the pager's completion clears it.
 */
#include "widgets/container/TabView.h"

#include "engine/document/VudirERer.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/document/page/VxUIView.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/Events.h"
#include "engine/widget/Growth.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/TextBox.h"
#include "platform/touch/Swipe.h"
#include "widgets/container/TabBar.h"
#include "widgets/container/TabCarousel.h"
#include "widgets/container/TabViewAnimationView.h"
#include "widgets/container/TabViewAttrib.h"

#include <QScopedValueRollback>

namespace {

using Record = TabViewAttrib;

} // namespace

TabBar *TabView::tabBar() const
{
    return m_tabTitleView;
}

// The pages

void TabView::setRunmode()
{
    Land::setRunmode();
    // Without form, view or record there is nothing to build yet, and m_bStarted stays false so
    // that a later call can still do it. Once it is set, a repeated call cannot take pages from
    // the form a second time.
    if (m_bStarted || !m_objDoc || !m_atomView || !getAttrib<Record>())
        return;
    m_bStarted = true;
    m_pBorder = m_atomView->add<plat::View>();
    m_pBorder->takesTouches = false;
    buildPages();
    refresh();
}

void TabView::buildPages()
{
    // Comes first because addPageView() finds its pages through the group index that is set here.
    takePages(pageCount(), pageCount());
    m_tabTitleView = m_atomView->add<TabBar>(std::static_pointer_cast<Record>(m_pAttrib));
    m_tabTitleView->onTap = whileThere(this, [this](int page) { showTabView(page); });
    std::vector<plat::View *> pages;
    for (int page = 0; page < pageCount(); ++page)
        pages.push_back(addPageView(*m_atomView, page, getTabViewRect()));
    // The pager takes over views that already exist, so it follows the loop; the places are worked
    // out last, when bar and pager are both there.
    buildPager(pages);
    m_tabTitleView->toFront(); // a ring of pages reaches beneath the bar
    m_tabTitleView->changeTabButtonPosition(size());
    changeTabViewPosition();
}

void TabView::buildPager(const std::vector<plat::View *> &pages)
{
    const Record &attrib = *getAttrib<Record>();
    if (attrib.useCarousel()) {
        m_carousel = m_atomView->add<TabCarousel>(pages, attrib.slidingStyle());
        m_carousel->onTurned = whileThere(this, [this](int page) { carouselTurned(page); });
        return;
    }
    m_pAniView = m_atomView->add<TabViewAnimationView>(getTabViewRect(), pages, attrib.slidingStyle());
    for (plat::View *page : pages) {
        // Each page gets two recognizers, one for each direction: a swipe to the left leads to the
        // next page, one to the right to the page before.
        for (const int step : {-1, 1}) {
            auto *swipe = page->addGesture<plat::Swipe>();
            swipe->way = step > 0 ? plat::Swipe::Left : plat::Swipe::Right;
            swipe->delaysTouches = true;
            swipe->onChange = whileThere(this, [this, step](plat::Gesture &) { detectSwipeGesture(step); });
        }
    }
}

int TabView::pageCount() const
{
    const auto *attrib = getAttrib<Record>();
    return attrib ? int(attrib->tabPageItem().size()) : 0;
}

// The form's cursor tells which pages are still free. With the cursor at 3 and four pages taken
// and passed, this widget owns the indexes 3 to 6, shows 3 first, and the next widget starts at 7.
void TabView::takePages(int count, int passed)
{
    m_nSelectedTabIndex = m_objDoc->tabStartIndex();
    m_nTakenPages = count;
    getAttrib<Record>()->setTabGroupIndex(m_nSelectedTabIndex);
    m_objDoc->setTabStartIndex(m_nSelectedTabIndex + passed);
}

// A page that the file lacks stays empty.
VxUIView *TabView::addPageView(plat::View &parent, int page, const QRectF &frame)
{
    const int index = tabGroupIndex() + page;
    auto *view = parent.add<VxUIView>(frame);
    view->setClips(true);
    // The tag marks the view as a page of this widget; changeTabViewPosition() looks for it among
    // the direct children.
    view->tag = tabGroupIndex();
    // The record holds per cent: 50 becomes an alpha of 0.5. The animation view reads this value
    // from its first page and fades pages in up to it.
    view->setAlpha(m_pAttrib->getOpacity() / 100.0);
    if (LightDMTView *content = m_objDoc->getView(index)) {
        view->setDMTView(content);
        view->drawBackgroundColor();
        m_objDoc->setUIView(view, index);
        makeAtomListInTabView(*content);
    }
    return view;
}

void TabView::makeAtomListInTabView(LightDMTView &page)
{
    // Kept as weak pointers, since a widget may be removed while this list lives on; readers must
    // skip the empty ones.
    for (CAtom *atom : *page.getCategoryList())
        m_atomListInTabView.emplace_back(atom);
}

int TabView::tabGroupIndex() const
{
    const auto *attrib = getAttrib<Record>();
    return attrib ? attrib->tabGroupIndex() : 0;
}

QList<CAtom *> TabView::atomListInTabView() const
{
    QList<CAtom *> atoms;
    for (CAtom *atom : m_atomListInTabView) {
        if (atom)
            atoms.append(atom);
    }
    return atoms;
}

QList<CAtom *> TabView::atomsOnPage(int page) const
{
    LightDMTView *content = m_objDoc ? m_objDoc->getView(tabGroupIndex() + page) : nullptr;
    return content ? content->getAtomList()->atoms() : QList<CAtom *>();
}

void TabView::loadEnding()
{
    for (CAtom *atom : m_atomListInTabView) {
        if (!atom || atom->getScrollAtom())
            continue;
        if (!isA(atom, AtomKind::Browse))
            atom->refresh();
        atom->loadEnding();
    }
}

// Places

QSizeF TabView::size() const
{
    // Normalized because a rectangle with swapped edges would otherwise give a negative width or
    // height.
    return getRectangle().getRect().normalized().size();
}

QSizeF TabView::widgetsExtent() const
{
    QSizeF extent = size();
    for (const CAtom *atom : atomListInTabView())
        extent = extent.expandedTo(QSizeF(atom->getRectangle().Right(), atom->getRectangle().Bottom()));
    return extent;
}

QSizeF TabView::paneExtent() const
{
    // Starts from nothing, unlike widgetsExtent(), and measures the views themselves. Widgets
    // without a view, or that scroll in another widget, don't count, so the result is 0 by 0 when
    // none is left.
    QSizeF extent(0, 0);
    for (const CAtom *atom : atomListInTabView()) {
        const plat::View *view = atom->getScrollViewAtom() == this ? atom->getAtomView() : nullptr;
        if (view)
            extent = extent.expandedTo({view->frame().right(), view->frame().bottom()});
    }
    return extent;
}

void TabView::grow(double diff)
{
    if (const CObArray *followers = m_pAttrib->oaBoundsStatus())
        growBy(*this, *followers, diff);
}

// The bar's frame is cut off at its own edge: a widget of 300 by 200 with a bar 25 high at the
// bottom leaves 300 by 175 for the pages. Before the bar exists the whole widget counts.
QRectF TabView::getTabViewRect() const
{
    const QRectF whole({0, 0}, size());
    if (!m_tabTitleView)
        return whole;
    const QSizeF bar = m_tabTitleView->frame().size();
    switch (getAttrib<Record>()->tabAlignment()) {
    case Record::Top:
        return whole.adjusted(0, bar.height(), 0, 0);
    case Record::Left:
        return whole.adjusted(bar.width(), 0, 0, 0);
    case Record::Right:
        return whole.adjusted(0, 0, -bar.width(), 0);
    default:
        return whole.adjusted(0, 0, 0, -bar.height());
    }
}

// Inside the border, which on the side of the bar runs beneath the tabs.
QRectF TabView::getTabViewCorrectRect(const QRectF &area) const
{
    const Record &attrib = *getAttrib<Record>();
    // With a bar, the page goes right up to it; without one, that edge needs its own unit for the
    // border. At the bottom, 300 by 175 becomes 298 by 174 with tabs and 298 by 173 with NoBar.
    const int atBar = attrib.pageStyle() == Record::NoBar ? 1 : 0;
    switch (attrib.tabAlignment()) {
    case Record::Top:
        return notNegative(area.adjusted(1, atBar, -1, -2));
    case Record::Left:
        return notNegative(area.adjusted(atBar, 1, -2, -1));
    case Record::Right:
        return notNegative(area.adjusted(1, 1, -atBar, -1));
    default:
        return notNegative(area.adjusted(1, 1, -1, -atBar));
    }
}

// How far the widget's view grows on each side for a ring of pages.
QPointF TabView::ringShift() const
{
    if (!m_carousel)
        return {};
    const QSizeF page = getTabViewCorrectRect(getTabViewRect()).size();
    const QSizeF room = TabCarousel::extraRoom(page, getAttrib<Record>()->slidingStyle());
    return {room.width() / 2, room.height() / 2};
}

void TabView::changeTabViewPosition()
{
    if (!m_bStarted || !m_atomView)
        return;
    // Set anew from the widget's size on each call, so that the shift added below for a ring
    // doesn't pile up.
    if (m_tabTitleView)
        m_tabTitleView->setFrame(m_tabTitleView->getTabTitleViewRect(size()));
    for (plat::View *view : m_atomView->views()) {
        if (dynamic_cast<VxUIView *>(view) && view->tag == tabGroupIndex())
            view->setFrame(getTabViewRect());
    }
    const QRectF area = getTabViewCorrectRect(getTabViewRect());
    // Setting the frame makes the animation view size and place all its pages again, which an
    // unchanged area doesn't need.
    if (m_pAniView && m_pAniView->frame() != area)
        m_pAniView->setFrame(area);
    if (m_carousel) {
        const QPointF shift = ringShift();
        // Worked out from size(), not from the present frame, so repeated calls give the same
        // result. With a shift of 50, a widget 300 wide gets a view 400 wide around the same
        // centre, and the front page stays where it was.
        QRectF grown({0, 0}, size() + QSizeF(shift.x(), shift.y()) * 2);
        grown.moveCenter(m_atomView->frame().center());
        m_atomView->setFrame(grown);
        m_carousel->placePages(area);
        // A bar on top goes up with the view, and leaves the room below it to the ring.
        const bool isOnTop = getAttrib<Record>()->tabAlignment() == Record::Top;
        m_tabTitleView->setFrame(m_tabTitleView->frame().translated(shift.x(), isOnTop ? 0 : shift.y()));
    }
    refresh();
}

// Drawing

void TabView::drawItem()
{
    Land::drawItem();
    const auto *attrib = getAttrib<Record>();
    if (!m_pBorder || !attrib)
        return;
    // One unit around the pages, cut at the widget's edge. Pages of 300 by 175 in a widget 200
    // high get a border of 300 by 176, whose last unit lies under the bar.
    const QRectF border = getTabViewRect().adjusted(-1, -1, 1, 1) & QRectF({0, 0}, size());
    m_pBorder->setFrame(border.translated(ringShift()));
    m_pBorder->setBorder(attrib->getBorderStyle() == 0 ? 0 : 1, attrib->borderOrGrey().getColor());
    m_atomView->setHidden(attrib->isHidden());
    if (!attrib->isHidden())
        setNeedsDisplayInTabView();
}

void TabView::setNeedsDisplayInTabView()
{
    for (const CAtom *atom : atomListInTabView()) {
        if (atom->getAtomView() && (isA(atom, AtomKind::Scan) || isA(atom, AtomKind::Input)))
            atom->getAtomView()->redraw();
    }
}

// Changing the page

void TabView::showTabView(int page)
{
    if (m_bPaging)
        return;
    // Set before the event, so that a swipe or another tap during its handler is dropped;
    // movePager() sees to clearing it.
    m_bPaging = true;
    m_touchTap = true;
    doScript(page, selectedPage(), true);
    movePager(page);
    changeView(page);
}

void TabView::detectSwipeGesture(int step)
{
    const int page = selectedPage() + step;
    // Swiping past the first or last page does nothing, as the pages don't wrap around here.
    if (getAttrib<Record>()->slidingStyle() == Record::NoSwipe || m_bPaging || page < 0 || page >= pageCount())
        return;
    m_bPaging = true;
    m_touchTap = false;
    doScript(page, selectedPage(), true);
    if (!m_pAniView)
        return;
    // The selection changes in the completion, so until then selectedPage() still names the old
    // page while currentIndex() is already the new one.
    m_pAniView->movePage(page, step > 0, whileThere(this, [this] {
                             changeView(m_pAniView->currentIndex()); // the focus may have led elsewhere meanwhile
                             m_bPaging = false;
                         }));
}

void TabView::carouselTurned(int page)
{
    const int before = m_nSelectedTabIndex;
    m_touchTap = false;
    doScript(page, selectedPage(), true);
    if (m_nSelectedTabIndex == before) // the event's handler may have sent the carousel on
        changeView(page);
}

// Unlike other changes of page, showPage() is never dropped: what has the focus must be seen.
void TabView::showPage(int index)
{
    const int page = index - tabGroupIndex();
    // During a swipe only the animation view knows the page being moved to. Comparing with
    // selectedPage() would miss that the wanted page is already coming, or is just leaving.
    const int shown = m_pAniView ? m_pAniView->currentIndex() : selectedPage();
    if (m_tabTitleView && page != shown)
        selectPage(page);
}

void TabView::selectPage(int page)
{
    m_touchTap = false;
    if (getAttrib<Record>()->slidingStyle() != Record::NoSwipe)
        m_bPaging = true;
    // Must precede changeView(), which asks the animation view for the page before this move.
    movePager(page);
    changeView(page);
}

void TabView::movePager(int page)
{
    if (m_pAniView) {
        m_pAniView->movePage(page, m_pAniView->currentIndex() < page, whileThere(this, [this] { m_bPaging = false; }));
        return;
    }
    if (m_carousel)
        m_carousel->show(page);
    // A carousel, or a widget without pager, has no completion to wait for, so the next change may
    // begin at once.
    m_bPaging = false;
}

void TabView::changeView(int page)
{
    // Read before the index below is overwritten; without an animation view the old selection
    // would otherwise be lost to the event.
    const int previous = m_pAniView ? m_pAniView->BeforeIndex() : selectedPage();
    m_nSelectedTabIndex = tabGroupIndex() + page;
    if (m_tabTitleView) {
        m_tabTitleView->select(page);
        endEditing(page);
    }
    doScript(page, previous, false);
}

// The keyboard doesn't stay for an input on a page that is out of sight, and what has been typed there counts.
void TabView::endEditing(int page)
{
    plat::TextBox *box = plat::TextBox::focused();
    const plat::View *shown = m_objDoc ? m_objDoc->getUIView(tabGroupIndex() + page) : nullptr;
    // Climbs from the focused box towards the root. Meeting the shown page first means the box is
    // in sight and keeps the focus; meeting the widget's view first means it sits on another page.
    // A box outside the widget meets neither and is left alone.
    for (const plat::View *view = box; view && view != shown; view = view->parentView()) {
        if (view == m_atomView) {
            box->leave();
            return;
        }
    }
}

// An event whose steps select a page themselves would never come to an end.
void TabView::doScript(int page, int previous, bool isBefore)
{
    if (m_bTelling || !m_objDoc || m_objDoc->modelStatus() == VudirERer::Closed)
        return;
    // The flag returns to its old value on leaving the scope, so the event can be raised again for
    // the next change.
    const QScopedValueRollback telling(m_bTelling, true);
    // The handler gets the old page, the new page, whether the change is still to come, and
    // whether a tap on a tab began it. Both pages are converted from the internal count by
    // getRealReturnIndex().
    raiseEvent(WidgetEvent::PageChanged,
               CVarArrayX::arguments({getRealReturnIndex(previous), getRealReturnIndex(page), isBefore, m_touchTap}));
}
