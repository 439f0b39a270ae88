#include "widgets/container/ExpandView.h"

#include "engine/document/page/VxUIView.h"
#include "engine/widget/Events.h"
#include "foundation/io/VxLog.h"
#include "platform/touch/Tap.h"
#include "widgets/container/ExpandViewAttrib.h"

namespace {

using Record = ExpandViewAttrib;

int headHeight(const Record &attrib)
{
    return std::clamp(attrib.fixedViewHeight(), 0, 65535); // no form is higher
}

} // namespace

const ScriptAction<ExpandView> ExpandView::s_actions[] = {
    {25, 582, &ExpandView::expandView},
    {26, 583, &ExpandView::collapseView},
};

void ExpandView::drawItem()
{
    if (!m_pages[0])
        return;
    borderView()->setBorder(getAttrib<Record>()->getBorderStyle() == 0 ? 0 : 1, QColor(128, 128, 128));
    borderView()->setAlpha(m_pAttrib->getOpacity() / 100.0);
    m_atomView->setHidden(m_pAttrib->isHidden());
    if (!m_pAttrib->isHidden())
        setNeedsDisplayInTabView();
}

ScriptResult ExpandView::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

void ExpandView::setScrollViewContentSize(QSizeF)
{
    m_calls.after(0, [this] { // later, when the widgets below the asking one have moved
        if (!m_bExpandState || bodyPage() < 0)
            return;
        const int growth = qMax(0, m_growth.value_or(0) + missingHeight());
        if (growth != m_growth.value_or(0))
            setGrowth(growth);
    });
}

void ExpandView::showPage(int index)
{
    const int page = bodyPage();
    if (page >= 0 && index == tabGroupIndex() + page && !m_bExpandState &&
        getMaxBottomOfAtoms(page) > getExpandViewRect(page).height())
        expand();
}

void ExpandView::buildPages()
{
    takePages(2, 2);
    if (!getAttrib<Record>())
        return;
    m_atomView->setClips(true);
    for (const int page : {0, 1}) {
        m_pages[page] = addPageView(*m_atomView, page, getExpandViewRect(page));
        auto *tap = m_pages[page]->addGesture<plat::Tap>();
        tap->cancelsTouches = false;
        tap->onChange = whileThere(this, [this, page](plat::Gesture &) { onActionForViewTap(page); });
        for (CAtom *atom : atomsOnPage(page)) {
            if (page == bodyPage() && !atom->isScrollBinded())
                atom->setAtominScrollView(this);
        }
    }
    changeTabViewPosition();
}

// Only the height is this widget's own matter: others may have moved it.
void ExpandView::changeTabViewPosition()
{
    if (!m_pages[0])
        return;
    m_rc.setHeight(m_original_rc.Height() + m_growth.value_or(0));
    m_rc.setBottom(m_original_rc.Bottom() + m_growth.value_or(0));
    m_atomView->setFrame({m_atomView->frame().topLeft(), size()});
    borderView()->setFrame(getTabViewRect());
    for (const int page : {0, 1})
        m_pages[page]->setFrame(getExpandViewRect(page));
    refresh();
}

int ExpandView::bodyPage() const
{
    const int type = m_pages[0] ? getAttrib<Record>()->expandType() : -1;
    return type == Record::HeadBelow || type == Record::HeadAbove ? type : -1;
}

QRectF ExpandView::getExpandViewRect(int page) const
{
    const Record &attrib = *getAttrib<Record>();
    const double inner = m_original_rc.Height() - 2;
    const double head = headHeight(attrib);
    const double rest = inner - head;
    const double growth = m_growth.value_or(0);
    const auto strip = [this](double top, double height) { return notNegative({1, top, size().width() - 2, height}); };
    if (attrib.expandType() == Record::HeadAbove)
        return page == 0 ? strip(1, head) : strip(head, qMax(0.0, rest) + growth);
    if (attrib.expandType() != Record::HeadBelow)
        return strip(1, inner);
    const double body = (rest > 0 ? rest : inner) + growth;
    if (page == 0)
        return strip(1, body);
    return strip(m_growth ? body - head : rest > 0 ? rest : 1, head);
}

double ExpandView::getMaxBottomOfAtoms(int page) const
{
    double bottom = 0;
    for (const CAtom *atom : atomsOnPage(page)) {
        const plat::View *view = atom->isScrollBinded() ? nullptr : atom->getAtomView();
        bottom = qMax(bottom, view ? view->frame().bottom() : atom->getRectangle().Bottom());
    }
    return bottom;
}

int ExpandView::missingHeight() const
{
    const int page = bodyPage();
    const double needed = getMaxBottomOfAtoms(page) + headHeight(*getAttrib<Record>()) + 2;
    return int(std::min(needed, 1e6) - getExpandViewRect(page).height());
}

void ExpandView::onActionForViewTap(int page)
{
    VxLog::debug(QStringLiteral("ExpandView Gesture Tap: %1").arg(page));
    if (bodyPage() != 1 - page)
        return;
    if (m_bExpandState)
        collapse();
    else
        expand();
}

ScriptResult ExpandView::expandView(const CVarArrayX &, VariantX &)
{
    return expand() ? ScriptResult::Done : ScriptResult::NotHandled;
}

ScriptResult ExpandView::collapseView(const CVarArrayX &, VariantX &)
{
    collapse();
    return ScriptResult::Done;
}

bool ExpandView::expand()
{
    m_bExpandState = true;
    const int diff = bodyPage() < 0 ? -1 : missingHeight();
    if (diff < 0)
        return false;
    setGrowth(m_growth.value_or(0) + diff);
    raiseEvent(WidgetEvent::Expanded);
    return true;
}

void ExpandView::collapse()
{
    m_bExpandState = false;
    if (!m_pages[0])
        return;
    setGrowth({});
    raiseEvent(WidgetEvent::Collapsed);
}

void ExpandView::setGrowth(std::optional<int> growth)
{
    const int diff = growth.value_or(0) - m_growth.value_or(0);
    m_growth = growth;
    plat::animate({.duration = 0.1}, [this] { changeTabViewPosition(); });
    grow(diff);
}
