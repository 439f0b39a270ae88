#include "widgets/container/SlidingView.h"

#include "engine/document/FrameAttrib.h"
#include "engine/document/StatusBar.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/document/page/VxUIView.h"
#include "foundation/device/SystemLib.h"
#include "foundation/graphics/GDIMgr.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/TextBox.h"
#include "platform/screen/Controller.h"
#include "platform/screen/Keys.h"
#include "platform/scroll/ScrollView.h"
#include "widgets/container/SlidingViewAttrib.h"

#include <cmath>

namespace {

using Record = SlidingViewAttrib;

enum Member { ShortState = 27, OpenAction = 582, CloseAction = 583, State = 863 };

// What scripts call the states, in the order of the record's.
const QList<int> g_states = {1197, 1125, 1198};

// Lies behind an open drawer, and closes it when the back key is pressed. Most drawers have it dim the form.
class Cover : public plat::View, public plat::BackKeyTaker
{
public:
    Cover(const QRectF &frame, bool dims, std::function<void()> close) : View(frame), m_close(std::move(close))
    {
        takesTouches = dims;
        setBackground(dims ? Qt::black : Qt::transparent);
        setAlpha(0.5);
    }
    void backKeyPressed() override
    {
        plat::TextBox::leaveAll(nullptr);
        m_close();
    }

private:
    std::function<void()> m_close;
};

// The way in which a drawer at that edge opens.
QPointF outwards(int direction)
{
    return QList<QPointF>{{0, -1}, {1, 0}, {-1, 0}, {0, 1}}.value(direction);
}

QPointF getDicrectionWithVelocity(QPointF speed)
{
    if (std::trunc(std::abs(speed.x())) > std::trunc(std::abs(speed.y())))
        return {speed.x() < 0 ? -1.0 : 1.0, 0};
    return {0, speed.y() < 0 ? -1.0 : 1.0};
}

QPointF lastOffset(const plat::ScrollView &scroll)
{
    const QSizeF room = scroll.content() - scroll.bounds().size();
    return {room.width(), room.height()};
}

// Leaves a drag across the drawer's way to the widgets in it, unless the content has more to show there.
class DrawerPan : public plat::Pan
{
public:
    DrawerPan(QPointF way, const plat::ScrollView *content) : m_way(way), m_pContent(content) {}

protected:
    bool wants(QPointF moved) override
    {
        const QPointF room = m_pContent ? lastOffset(*m_pContent) : QPointF();
        if (m_way.x() != 0)
            return std::abs(moved.x()) >= std::abs(moved.y()) || room.y() > 0;
        return std::abs(moved.y()) >= std::abs(moved.x()) || room.x() > 0;
    }

private:
    QPointF m_way;
    QPointer<const plat::ScrollView> m_pContent;
};

} // namespace

const ScriptAction<SlidingView> SlidingView::s_actions[] = {
    {25, OpenAction, &SlidingView::raw_Slide},
    {26, CloseAction, &SlidingView::raw_Slide},
};

SlidingView::~SlidingView()
{
    if (m_backgroundView)
        m_backgroundView->remove();
}

void SlidingView::drawItem()
{
    TabView::drawItem();
    if (!m_scrollView || m_pPicture)
        return;
    const Color colour = record().getColorBack();
    m_scrollView->setBackground(colour.getColor());
    if (colour.getAlpha() == 0)
        m_SlidingView->setBackground(Qt::transparent);
}

void SlidingView::refresh()
{
    TabView::refresh();
    if (m_pAttrib && m_backgroundView && (m_pAttrib->isHidden() || m_nCurrentState != Record::Closed))
        showCover(); // a closing drawer removes its cover at the end of the slide
}

ScriptResult SlidingView::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    if (id != ShortState && id != State)
        return TabView::getProperty(id, args, value);
    value.setValueWithInt(g_states.value(m_nCurrentState, 1));
    return ScriptResult::Done;
}

ScriptResult SlidingView::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    if (id != ShortState && id != State)
        return TabView::setProperty(id, args, value);
    const int state = int(g_states.indexOf(value.toInt()));
    startSlidingAnimation(state < 0 ? Record::Anchored : state);
    return ScriptResult::Done;
}

ScriptResult SlidingView::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

plat::ScrollView *SlidingView::scrollView() const
{
    return m_scrollView;
}

double SlidingView::openPageHeight(double now) const
{
    return m_scrollView ? scrollFrame(getSlidingViewRect(Record::Open).size()).height() : now;
}

void SlidingView::setScrollViewContentSize(QSizeF wanted)
{
    if (!m_scrollView)
        return;
    const QSizeF menus(0, m_dTopMenu + m_dBottomMenu);
    const QSizeF inPane = paneExtent(); // empty while the drawer is being built
    const QSizeF extent = inPane.isEmpty() ? widgetsExtent() - menus : inPane.expandedTo(size() - menus);
    const double height = record().VertScroll() ? extent.height() : size().height();
    m_scrollView->setContent({record().HorzScroll() ? extent.width() : size().width(), qMax(height, wanted.height())});
    if (m_pPicture)
        m_pPicture->setFrame({QPointF(), m_scrollView->content()});
}

void SlidingView::showPage(int)
{
    if (m_nCurrentState != Record::Open) // without a slide, since the widget with the focus is scrolled into sight next
        plat::withoutAnimation([this] { startSlidingAnimation(Record::Open); });
}

// Building

void SlidingView::buildPages()
{
    takePages(1, pageCount());
    if (!getAttrib<Record>() || !screen())
        return;
    plat::View &root = *screen()->view();
    m_screen = root.bounds().size();
    const int formWidth = m_objDoc->getFrameAttrib()->getFrameSize().Width();
    if (formWidth > 0 && m_screen.width() > 0)
        m_dInitialScale = m_screen.width() / formWidth;
    m_nCurrentState = record().AnchorState();

    makeCover(root);
    root.insert(m_atomView);
    m_atomView->setClips(true);
    m_atomView->setAlpha(m_pAttrib->getOpacity() / 100.0);
    makeSlidingView();
    changeTabViewPosition();
    m_atomView->addGesture<DrawerPan>(outwards(record().SlidingDirection()), m_scrollView)->onChange =
        whileThere(this, [this](plat::Gesture &gesture) { onPanGesture(static_cast<plat::Pan &>(gesture)); });
}

void SlidingView::changeTabViewPosition()
{
    if (m_scrollView)
        setPanelFrame(getSlidingViewRect(m_nCurrentState));
}

const SlidingViewAttrib &SlidingView::record() const
{
    return *getAttrib<Record>();
}

void SlidingView::makeSlidingView()
{
    m_atomView->setFrame({}); // near the lower edge the widgets would count as those of the bottom bar
    VxUIView *panel = addPageView(*m_atomView, 0, getTabViewRect());
    panel->setIsMenuArea(true);
    panel->setPose({.scaleX = m_dInitialScale, .scaleY = m_dInitialScale});
    panel->setBorder(1, Qt::black);
    m_SlidingView = panel;

    m_scrollView = panel->add<plat::ScrollView>();
    m_scrollView->scrolls = m_scrollView->bounces = false;
    m_scrollView->setClips(true);
    if (const LightDMTView *page = panel->getDMTView()) {
        m_dTopMenu = page->getViewAttrib()->getTopMenuHeight();
        m_dBottomMenu = page->getViewAttrib()->getBottomMenuHeight();
        m_scrollView->setBackground(page->getViewAttrib()->getViewColor().getColor());
        setScrollViewContentSize({-1, -1});
        setBackgroundImage();
        distributeWidgets();
    }
}

// The widgets of the two menu areas stay outside the scroll view.
void SlidingView::distributeWidgets()
{
    const double content = m_scrollView->content().height();
    const double outOfSight = content - scrollFrame(getSlidingViewRect(Record::Open).size()).height();
    for (CAtom *atom : atomsOnPage(0)) {
        plat::View *view = atom->isScrollBinded() ? nullptr : atom->getAtomView();
        if (!view)
            continue;
        const QRectF frame = view->frame();
        if (frame.top() > content + m_dTopMenu) {
            view->setFrame(frame.translated(0, -outOfSight));
            view->toFront();
        } else if (frame.top() < m_dTopMenu) {
            view->toFront();
        } else {
            view->setFrame(frame.translated(0, -m_dTopMenu));
            m_scrollView->insert(view);
            atom->setAtominScrollView(this);
        }
    }
}

void SlidingView::setBackgroundImage()
{
    LightDMTView *page = m_objDoc->getView(tabGroupIndex());
    const ViewAttrib &look = *page->getViewAttrib();
    if (!look.isBackgroundImage() || !page->getGDIManager() || !page->getGDIManager()->getImage(look.imageKey()))
        return;
    auto *picture = m_scrollView->add<VxUIView>(QRectF(QPointF(), m_scrollView->content()));
    picture->takesTouches = false;
    picture->setDMTView(page);
    picture->drawBackgroundProperty();
    m_pPicture = picture;
}

void SlidingView::makeCover(plat::View &root)
{
    const FrameAttrib &frame = *m_objDoc->getFrameAttrib();
    QRectF place(0, statusBarHeight(frame), m_screen.width(), m_screen.height());
    if (record().SlidingDirection() == Record::FromBottom)
        place.setHeight(m_screen.height() - frame.bottomBarHeight());
    else if (record().SlidingDirection() == Record::FromTop)
        place.setTop(place.top() + frame.topBarHeight() * m_dInitialScale); // where the drawer begins
    else if (!isHorizontalorVertical())
        return;
    m_backgroundView = root.add<Cover>(notNegative(place), record().CoverTouchable(),
                                       whileThere(this, [this] { startSlidingAnimation(Record::Closed); }));
    showCover();
}

void SlidingView::showCover()
{
    const int least = record().CoverTouchable() ? Record::Anchored : Record::Open; // else it may always stay anchored
    if (m_backgroundView)
        m_backgroundView->setHidden(m_nCurrentState < least || m_pAttrib->isHidden());
}

// Places

bool SlidingView::isHorizontalorVertical() const
{
    return outwards(record().SlidingDirection()).x() != 0;
}

// In units of the form.
QSizeF SlidingView::openSize() const
{
    const FrameAttrib &frame = *m_objDoc->getFrameAttrib();
    const bool isBelowBar = record().SlidingDirection() == Record::FromBottom && frame.topBarHeight() > 0;
    return size() - QSizeF(0, isBelowBar ? statusBarHeight(frame) + frame.topBarHeight() : 0);
}

QRectF SlidingView::getSlidingViewRect(int state) const
{
    const FrameAttrib &frame = *m_objDoc->getFrameAttrib();
    const double open = isHorizontalorVertical() ? openSize().width() : openSize().height();
    const QList<double> depths{double(record().ShadowSize()), double(record().AnchorSize()), open};
    const double depth = qMax(0.0, depths.value(state)) * m_dInitialScale;
    const double status = statusBarHeight(frame);
    const double home = SystemLib::getHomeIndicatorBottomHeight();
    const double topBar = frame.topBarHeight() * m_dInitialScale;
    const double bottomBar = frame.bottomBarHeight() * m_dInitialScale;
    const double width = openSize().width() * m_dInitialScale;
    const double left = (m_screen.width() - width) / 2;
    const double height = qMax(0.0, qMin<double>(frame.getFrameSize().Height(), m_screen.height()) - home - status);
    switch (record().SlidingDirection()) {
    case Record::FromBottom:
        return {left, m_screen.height() - depth - bottomBar - home, width, depth};
    case Record::FromLeft:
        return {0, status, depth, height};
    case Record::FromRight:
        return {m_screen.width() - depth, status, depth, height};
    case Record::FromTop:
        return {left, topBar + status, width, depth};
    }
    return {};
}

QRectF SlidingView::scrollFrame(QSizeF panel) const
{
    return notNegative(QRectF(QPointF(), panel / m_dInitialScale).adjusted(0, m_dTopMenu, 0, -m_dBottomMenu));
}

void SlidingView::setPanelFrame(const QRectF &frame)
{
    m_atomView->setFrame(frame);
    m_SlidingView->setFrame({QPointF(), frame.size()});
    m_scrollView->setFrame(scrollFrame(frame.size()));
}

// Dragging

void SlidingView::onPanGesture(plat::Pan &pan)
{
    if (!m_objDoc || !m_scrollView)
        return;
    if (pan.phase == plat::Gesture::Ended && !m_bScrollAble)
        setViewPosition();
    if (pan.phase != plat::Gesture::Changed)
        return;
    const QPointF moved = pan.moved(m_atomView);
    if (m_bScrollAble)
        scrollScrollView(moved / m_dInitialScale, pan.speed(m_atomView));
    else
        expandViewWithPoint(moved);
    pan.setMoved({}, nullptr);
}

// Where the content has no more room in the way that closes, the rest of the drag belongs to the panel.
void SlidingView::scrollScrollView(QPointF moved, QPointF speed)
{
    const QPointF way = outwards(record().SlidingDirection());
    const QPointF last = lastOffset(*m_scrollView);
    QPointF offset = m_scrollView->offset() - moved;
    const QPointF edge = way.x() + way.y() > 0 ? last : QPointF();
    if (QPointF::dotProduct(offset - edge, way) >= 0) {
        if (isHorizontalorVertical())
            offset.setX(m_scrollView->offset().x());
        else
            offset.setY(m_scrollView->offset().y());
        if (getDicrectionWithVelocity(speed) == -way)
            m_bScrollAble = false;
    }
    m_scrollView->setOffset({qMin(qMax(offset.x(), 0.0), last.x()), qMin(qMax(offset.y(), 0.0), last.y())});
}

void SlidingView::expandViewWithPoint(QPointF moved)
{
    const QPointF way = outwards(record().SlidingDirection());
    const double growth = QPointF::dotProduct(moved, way);
    const QPointF step = way * growth;
    const bool holdsItsCorner = way.x() + way.y() > 0; // the left and the top drawer
    const QRectF frame = holdsItsCorner ? m_atomView->frame().adjusted(0, 0, step.x(), step.y())
                                        : m_atomView->frame().adjusted(step.x(), step.y(), 0, 0);
    const auto depth = [this](QSizeF size) { return isHorizontalorVertical() ? size.width() : size.height(); };
    const double shown = depth(frame.size()) / m_dInitialScale;
    if (shown > depth(openSize()) || shown < qMax(0, record().ShadowSize()))
        return;
    if (holdsItsCorner && growth < 0)
        m_scrollView->setOffset(m_scrollView->offset() - 2 * step);
    setPanelFrame(frame);
}

void SlidingView::setViewPosition()
{
    const QSizeF now = m_atomView->frame().size();
    const QSizeF open = openSize() * m_dInitialScale;
    const double anchor = record().AnchorSize();
    const double shadow = record().ShadowSize();
    if (now.width() >= (open.width() + anchor) / 2 && now.height() >= (open.height() + anchor) / 2)
        startSlidingAnimation(Record::Open);
    else if (qMin(now.width(), now.height()) < m_dInitialScale * (shadow + anchor) / 2 || shadow == anchor)
        startSlidingAnimation(Record::Closed);
    else
        startSlidingAnimation(Record::Anchored);
}

void SlidingView::startSlidingAnimation(int state)
{
    if (!m_objDoc || !m_scrollView)
        return;
    m_nCurrentState = state;
    m_bScrollAble = state == Record::Open;
    if (state != Record::Closed)
        showCover(); // at once: what lies behind is out of reach from now on
    const auto slide = [this] {
        changeTabViewPosition();
        if (record().SlidingDirection() == Record::FromTop)
            m_scrollView->setOffset({0, lastOffset(*m_scrollView).y()});
        else if (record().SlidingDirection() == Record::FromLeft)
            m_scrollView->setOffset({lastOffset(*m_scrollView).x(), 0});
    };
    plat::animate({.duration = 0.5}, slide, whileThere(this, [this](bool) { showCover(); }));
    if (state == Record::Closed)
        plat::TextBox::leaveAll(m_atomView); // the user must not type on out of his sight
}

ScriptResult SlidingView::raw_Slide(int id, const CVarArrayX &, VariantX &)
{
    startSlidingAnimation(id == OpenAction ? Record::Open : Record::Closed);
    return ScriptResult::Done;
}
