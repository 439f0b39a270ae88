#include "widgets/container/ScrollViewAtom.h"

#include "engine/document/page/VxUIView.h"
#include "engine/widget/MemberId.h"
#include "platform/scroll/ScrollView.h"
#include "widgets/container/ScrollViewAtomAttrib.h"

void ScrollViewAtom::drawItem()
{
    TabView::drawItem();
    if (m_scrollView)
        m_scrollView->setBorder(getAttrib<LandAttrib>()->getBorderStyle() == 0 ? 0 : 1, Qt::black);
}

ScriptResult ScrollViewAtom::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    constexpr int shortPlace = 17;
    const ScriptResult result = TabView::setProperty(id, args, value);
    if (id != shortPlace && id != MemberId::Place)
        return result;
    if (m_atomView)
        m_atomView->setFrame(getOriginalRectangle().getRect().normalized());
    return result == ScriptResult::Done ? result : ScriptResult(1);
}

plat::ScrollView *ScrollViewAtom::scrollView() const
{
    return m_scrollView;
}

void ScrollViewAtom::setScrollViewContentSize(QSizeF wanted)
{
    m_wanted = wanted;
    fitContent();
    m_calls.after(0, [this] { fitContent(); }); // again when the widgets below the asking one have moved
}

void ScrollViewAtom::buildPages()
{
    takePages(1, pageCount());
    m_scrollView = addPageView(*m_atomView, 0, getTabViewRect())->add<plat::ScrollView>(getTabViewRect());
    m_scrollView->bounces = false;
    m_scrollView->setClips(true);
    for (CAtom *atom : atomsOnPage(0)) {
        if (atom->isScrollBinded() || !atom->getAtomView())
            continue;
        m_scrollView->insert(atom->getAtomView());
        atom->setAtominScrollView(this);
    }
    setScrollViewContentSize({-1, -1});
}

void ScrollViewAtom::changeTabViewPosition()
{
    if (!m_scrollView)
        return;
    TabView::changeTabViewPosition();
    m_scrollView->setFrame(getTabViewRect());
    fitContent();
}

void ScrollViewAtom::fitContent()
{
    const auto *attrib = getAttrib<ScrollViewAtomAttrib>();
    if (!attrib || !m_scrollView)
        return;
    const QSizeF extent = widgetsExtent().expandedTo(paneExtent());
    const QSizeF content(attrib->HorzScroll() ? extent.width() : size().width(),
                         attrib->VertScroll() ? extent.height() : size().height());
    m_scrollView->setContent(content.expandedTo(m_wanted));
}
