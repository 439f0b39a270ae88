#include "host/FormViews.h"

#include "book/FolbryPageViewController.h"
#include "engine/document/FrameAttrib.h"
#include "engine/document/StatusBar.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/document/page/VxUIView.h"
#include "engine/roles/FormController.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/CAtom.h"
#include "foundation/device/SystemLib.h"
#include "platform/controls/TextBox.h"
#include "platform/core/Device.h"
#include "platform/scroll/ScrollView.h"

namespace {

bool isInBar(const plat::View *view)
{
    while (view && view->tag != FormController::barTag)
        view = view->parentView();
    return view;
}

} // namespace

FormViews::FormViews(VudirERer &document, plat::View &root, bool isEmbedded)
    : m_document(document), m_root(root), m_bEmbedded(isEmbedded)
{
    const FrameAttrib &frame = *document.getFrameAttrib();
    const VxSize form = frame.getFrameSize();
    const QSizeF screen = root.bounds().size();
    if (form.Width() > 0)
        m_dScale = screen.width() / form.Width();
    if (!isEmbedded)
        m_dStatusBarHeight = statusBarHeight(frame);

    const double top = frame.topBarHeight() * m_dScale;
    const double bottom = frame.bottomBarHeight() * m_dScale;
    const double safeBottom = isEmbedded ? 0 : SystemLib::getHomeIndicatorBottomHeight();
    m_dBottom = screen.height() - safeBottom - bottom;

    m_pStatusStrip = root.add<plat::View>(QRectF(0, 0, screen.width(), m_dStatusBarHeight));
    m_pScrollView = root.add<plat::ScrollView>(
        QRectF(0, m_dStatusBarHeight, screen.width(), qMax(0.0, m_dBottom - m_dStatusBarHeight)));
    m_pScrollView->owner = this;
    m_pScrollView->delaysTouches = false;
    m_pScrollView->barInset.setTop(top);
    m_pScrollView->minZoom = m_pScrollView->maxZoom = m_dScale;

    m_dPageHeight = pageHeight(document);
    const QSizeF size(form.Width(), m_dPageHeight);
    plat::View *parent = m_pScrollView;
    if (isEmbedded) // widgets look for the scroll view one level further up here
        parent = m_pScrollView->add<plat::View>(QRectF({0, 0}, size));
    m_pPage = addPage(*parent, QRectF({0, 0}, size), size, false);
    m_pScrollView->setContent(size);
    m_pScrollView->setZoom(m_dScale);
    m_pScrollView->setOffset({0, 0}); // the zoom has kept the middle in its place
    setScrollable(true);
    if (top > 0)
        m_pTop = addBar({0, m_dStatusBarHeight, screen.width(), top});
    if (bottom > 0)
        m_pBottom = addBar({0, m_dBottom, screen.width(), bottom});
}

void FormViews::showWidgets()
{
    m_document.setUIView(m_pPage, 0);
    if (m_pTop)
        m_document.setUIViewTop(m_pTop, 0);
    if (m_pBottom)
        m_document.setUIViewBottom(m_pBottom, 0);
}

FormViews::~FormViews()
{
    for (const QPointer<VxUIView> &page : m_pages) {
        if (page)
            page->setDMTView(nullptr);
    }
}

// The height in units of the form. Widgets may stand in the strip that the status bar takes from the form's height.
double FormViews::pageHeight(const VudirERer &widgets) const
{
    const FrameAttrib &frame = *m_document.getFrameAttrib();
    const double bar = frame.bottomBarHeight();
    const double least = qMax(0.0, frame.getFrameSize().Height() - bar);
    double lowest = 0;
    for (CAtom *atom : *widgets.getFirstView()->getAtomList()) {
        if (!atom->isContainedAtomInView() || atom->isContainedAtomInBottomView() || atom->canMoveOutOfBound())
            continue;
        const VxRectangle place = atom->getOriginalRectangle(); // in a list that of the first row
        const RowScroll *list = atom->asRowScroll();
        const int furtherRows = list ? qMax(0, list->getRealRowCount() - 2) : 0;
        lowest = qMax(lowest, place.Bottom() + double(furtherRows) * place.Height());
    }
    return qMax(least, qMin(lowest, frame.designHeight() - bar));
}

VxUIView *FormViews::addBar(const QRectF &place)
{
    return addPage(*m_root.add<plat::View>(place), {}, place.size() / m_dScale, true);
}

// A part of the form, in units of the form. In a bar it is scaled by itself, and the bar gets its mark.
VxUIView *FormViews::addPage(plat::View &parent, const QRectF &frame, QSizeF size, bool isMenuArea)
{
    auto *page = parent.add<VxUIView>(isMenuArea ? QRectF({0, 0}, size) : frame);
    page->setDMTView(m_document.getFirstView());
    page->setIsMenuArea(isMenuArea);
    if (isMenuArea) {
        parent.tag = FormController::barTag;
        parent.setClips(true);
        page->setAnchor({0, 0});
        page->setPosition({0, 0});
        page->setPose({.scaleX = m_dScale, .scaleY = m_dScale});
        page->drawBackgroundColor();
    } else {
        page->drawBackgroundProperty();
    }
    m_pages.emplace_back(page);
    return page;
}

plat::View *FormViews::zoomed(plat::ScrollView &)
{
    return m_bEmbedded && m_pPage ? m_pPage->parentView() : m_pPage;
}

void FormViews::setPageMaster(const std::shared_ptr<VudirERer> &master)
{
    m_pPage->setPageMaster(master);
    m_pPage->drawBackgroundProperty();
    if (master) { // its page number may stand in the strip of the status bar
        m_dPageHeight = qMax(m_dPageHeight, pageHeight(*master));
        setContentHeight(m_dPageHeight);
    }
}

void FormViews::setMarginViewColor()
{
    if (const LightDMTView *page = m_document.getFirstView())
        m_root.setBackground(page->getViewAttrib()->getViewColor().getColor());
}

void FormViews::setStatusBarBackgroundColor(const QColor &color)
{
    m_pStatusStrip->setBackground(color);
}

void FormViews::setScrollable(bool scrollable)
{
    m_pScrollView->scrolls = scrollable && m_document.getFrameAttrib()->enableVerticalScroll();
}

double FormViews::contentHeight() const
{
    return m_pScrollView->content().height() / m_pScrollView->zoom();
}

void FormViews::setContentHeight(double height)
{
    height = qMax(0.0, height);
    m_pScrollView->setContent({m_pScrollView->content().width(), height * m_pScrollView->zoom()});
    // Widgets may still stand at the end of a page that scrolls less far. They would take no touches outside it.
    plat::View *scaled = zoomed(*m_pScrollView);
    scaled->setFrame({0, 0, scaled->frame().width(), qMax(height, m_dPageHeight) * m_pScrollView->zoom()});
    if (scaled != m_pPage)
        m_pPage->setFrame(scaled->bounds());
}

void FormViews::setScrollViewOffset(double height)
{
    const double last = m_pScrollView->content().height() - m_pScrollView->frame().height();
    const double offset = m_pScrollView->offset().y() - height * m_dScale;
    m_pScrollView->setOffset({m_pScrollView->offset().x(), qBound(0.0, offset, qMax(0.0, last))});
}

int FormViews::moveViewPosition(double height, int keyboardHeight, const CAtom *selected)
{
    const plat::View *edited = plat::TextBox::focused();
    if (isInBar(edited))
        return -moveViewPositionForSlidingView(edited->map(edited->bounds().bottomLeft(), &m_root).y(), keyboardHeight,
                                               selected);
    const double top = height * m_pScrollView->zoom() - m_pScrollView->offset().y();
    const int hidden = hiddenBy(keyboardHeight, top, selected);
    return hidden > 0 ? lift(hidden) : 0;
}

// A drawer and the bars lie above the scroll view, so all of the screen goes up in place of that.
int FormViews::moveViewPositionForSlidingView(double height, int keyboardHeight, const CAtom *selected)
{
    const int hidden = hiddenBy(keyboardHeight, height, selected);
    if (hidden > 0) {
        restoreViewPosition();
        m_root.setBounds({QPointF(0, hidden), m_root.bounds().size()});
    }
    return -hidden;
}

// How far what stands at that height of the screen has to go up.
int FormViews::hiddenBy(int keyboardHeight, double top, const CAtom *selected)
{
    static constexpr double messengerGap = 110;
    static constexpr double gap = 30;
    const double limit = plat::Device::current().shownScreen().height() - keyboardHeight - SystemLib::statusBarHeight();
    if (top <= limit)
        return 0;
    return isA(selected, AtomKind::LumoMessenger) ? int(top - limit + messengerGap)
                                                  : int(qMin(top - limit + gap, double(keyboardHeight)));
}

int FormViews::lift(int height)
{
    restoreViewPosition();
    m_nLift = height;
    moveForm(-m_nLift);
    return height;
}

// With the bar above, which lies over its upper edge, and the strips around a page of a book.
void FormViews::moveForm(int down)
{
    const plat::View *bar = m_pTop ? m_pTop->parentView() : nullptr;
    for (plat::View *part : m_root.views()) {
        if (part == m_pScrollView || part == bar || part->tag == FolbryPageViewController::stripTag)
            part->setFrame(part->frame().translated(0, down));
    }
}

void FormViews::restoreViewPosition()
{
    moveForm(m_nLift);
    m_nLift = 0;
    m_root.setBounds({QPointF(), m_root.bounds().size()});
}

void FormViews::makeQuickLinkAreaView(const QRectF &place)
{
    static constexpr double gap = 10;
    QRectF area(place.topLeft() * m_dScale, place.size() * m_dScale);
    area.translate(0, m_dStatusBarHeight);
    if (area.bottom() > m_dBottom)
        area.moveBottom(m_dBottom - gap);
    VxUIView *links = addBar(area);
    links->setBackground(Qt::transparent); // the strip floats over the form
    m_document.setUIViewQuickLink(links, 0);
}
