#include "widgets/container/AccordionView.h"

#include "engine/document/page/VxUIView.h"
#include "platform/controls/Button.h"
#include "widgets/container/API_AccordionView.h"
#include "widgets/container/AccordionViewAttrib.h"

namespace {

using Record = AccordionViewAttrib;

} // namespace

const ScriptAction<AccordionView> AccordionView::s_actions[] = {
    {25, 582, &AccordionView::ignore}, // expand
    {26, 583, &AccordionView::ignore}, // collapse
};

ScriptResult AccordionView::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

void AccordionView::initControl()
{
    if (m_atomView) // a quick-link group gives the widget another view
        m_atomView->setBorder(1, Qt::black);
}

void AccordionView::showPage(int index)
{
    if (m_accordion)
        m_accordion->open(index - tabGroupIndex());
}

void AccordionView::setScrollViewContentSize(QSizeF)
{
    m_calls.after(0, [this] { // later, when the widgets below the asking one have moved
        for (int page = 0; m_accordion && page < tabPageCount(); ++page)
            m_accordion->setOriginalSize(page, getViewHeight(page));
    });
}

void AccordionView::buildPages()
{
    takePages(pageCount(), pageCount());
    const auto *attrib = getAttrib<Record>();
    if (!attrib)
        return;
    m_accordion = m_atomView->add<API_AccordionView>(QRectF(), attrib->tabMargin(), attrib->arrowVisiility());
    for (int page = 0; page < pageCount(); ++page)
        addPage(page);
    changeTabViewPosition();
    m_accordion->onContent = whileThere(this, [this](QSizeF before) {
        if (before.height() != m_accordion->content().height())
            changeContentSize();
    });
}

void AccordionView::changeTabViewPosition()
{
    if (!m_accordion)
        return;
    setViewHeight(m_bHasGrown ? m_accordion->content().height() + getAttrib<Record>()->tabMargin() : size().height());
    m_accordion->arrange();
}

void AccordionView::addPage(int page)
{
    const Record &attrib = *getAttrib<Record>();
    const CTabPageItem &item = attrib.tabPageItem()[page];
    plat::View *view = addPageView(*m_accordion, page, getTabViewRect());
    view->setFrame({0, 0, size().width(), getViewHeight(page)});
    for (CAtom *atom : atomsOnPage(page)) {
        if (!atom->isScrollBinded())
            atom->setAtominScrollView(this);
    }

    auto *header = m_accordion->add<plat::Button>(notNegative(QRectF(0, 0, 0, attrib.tabHeight())), item.tabName());
    header->setAlign(Qt::AlignLeft | Qt::AlignVCenter);
    header->setInsets({20, 0, attrib.arrowVisiility() ? 40.0 : 0.0, 0}, {}); // the arrow stands there
    header->setTitleColour(item.colorFore().getColor());
    header->setBackground(item.colorBack().getColor());
    header->setBorder(1, Qt::black);
    m_accordion->addHeader(header, view);
}

// Widgets grow and move without their rectangles. The view of a drawer stands outside of its page.
double AccordionView::getViewHeight(int page) const
{
    double bottom = 0;
    for (CAtom *atom : atomsOnPage(page)) {
        if (!atom->getAttrib() || atom->getAttrib()->isHidden())
            continue;
        const bool isDrawer = atom->asTabPages() && atom->asTabPages()->isSlidingView();
        const plat::View *view = atom->getScrollViewAtom() == this && !isDrawer ? atom->getAtomView() : nullptr;
        bottom = qMax(bottom, view ? view->frame().bottom() : atom->getRectangle().Bottom());
    }
    return bottom;
}

void AccordionView::setViewHeight(double height)
{
    const double margin = getAttrib<Record>()->tabMargin();
    const double width = size().width();
    m_atomView->setFrame(notNegative({m_atomView->frame().topLeft(), QSizeF(width, height)}));
    m_accordion->setFrame(notNegative({margin, margin, width - 2 * margin, height - margin}));
}

void AccordionView::changeContentSize()
{
    const double height = m_accordion->content().height() + getAttrib<Record>()->tabMargin();
    const double diff = std::clamp(height, 0.0, 1e6) - m_atomView->frame().height();
    m_bHasGrown = true;
    setViewHeight(height);
    grow(diff);
}
