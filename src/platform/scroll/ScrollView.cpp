#include "platform/scroll/ScrollView.h"

#include "platform/core/Device.h"
#include "platform/core/Handler.h"
#include "platform/screen/Screen.h"
#include "platform/scroll/ScrollBars.h"
#include "platform/scroll/ScrollDrag.h"
#include "platform/view/Geometry.h"

#include <algorithm>
#include <cmath>

namespace plat {

namespace {

constexpr double kFrame = 1 / 60.;   // seconds
constexpr double kFriction = 2;      // rolling slows down by e^(-2t)
constexpr double kSlowest = 50;      // points a second; a slower finger lets the content rest
constexpr double kCatching = 100;    // a touch on content that is slower goes on to what lies there
constexpr double kWheelPause = 0.15; // seconds after which the wheel is at rest

Qt::Orientation longerWay(QPointF way)
{
    return std::abs(way.x()) > std::abs(way.y()) ? Qt::Horizontal : Qt::Vertical;
}

double along(Qt::Orientation way, QPointF point)
{
    return way == Qt::Horizontal ? point.x() : point.y();
}

// How far a room has to move until it shows that stretch. One that is longer may stay as it is.
double missing(double begin, double end, double roomBegin, double roomEnd)
{
    const bool isSeen = begin < roomEnd && end > roomBegin;
    if ((begin >= roomBegin && end <= roomEnd) || (isSeen && end - begin > roomEnd - roomBegin))
        return 0;
    return begin < roomBegin ? begin - roomBegin : std::min(begin - roomBegin, end - roomEnd);
}

bool hasOwner(const ScrollView &view)
{
    return view.owner && !isRemoved(view);
}

} // namespace

// The offsets at both ends of one direction.
struct ScrollView::Edges
{
    double least, most;
    double size;     // of the view
    bool takesDrags; // there is something to scroll, or it is to feel so
    bool gives;      // a pull goes past the edge

    double inside(double offset) const { return std::clamp(offset, least, most); }
    bool leaves(double offset, double way) const // room for a way of the offset
    {
        return way > 0 ? offset < most - 0.01 : offset > least + 0.01;
    }
    // The further the pull, the less of it shows.
    double soft(double pulled) const
    {
        const double edge = inside(pulled), beyond = std::abs(pulled - edge);
        if (!gives || beyond == 0 || size <= 0)
            return edge;
        const double shown = size * (1 - 1 / (beyond * 0.55 / size + 1));
        return pulled < edge ? edge - shown : edge + shown;
    }
    double pull(double shown) const // the pull that leads to the shown offset
    {
        const double edge = inside(shown), beyond = std::min(std::abs(shown - edge), 0.99 * size);
        if (!gives || beyond <= 0)
            return edge;
        const double pulled = beyond * size / (0.55 * (size - beyond));
        return shown < edge ? edge - pulled : edge + pulled;
    }
};

// A move without a finger: rolling after a drag, or one that code has asked for.
struct ScrollView::Glide
{
    double begin;
    QPointF from, to;
    double seconds; // 0: it rolls
    QPointF pace;   // how fast the rest of the way shrinks, in each direction
    bool isFree;    // nobody has chosen where the rolling ends

    bool isRolling() const { return seconds == 0; }
    QPointF at(double time) const
    {
        if (!isRolling()) {
            const double share = std::clamp(time / seconds, 0.0, 1.0);
            return from + (to - from) * (share * share * (3 - 2 * share));
        }
        const QPointF left = to - from;
        return to - QPointF(left.x() * std::exp(-pace.x() * time), left.y() * std::exp(-pace.y() * time));
    }
    QPointF speed(double time) const
    {
        const QPointF left = to - at(time);
        return isRolling() ? QPointF(left.x() * pace.x(), left.y() * pace.y()) : QPointF();
    }
    bool isOver(double time) const
    {
        const QPointF left = to - at(time);
        return isRolling() ? std::hypot(left.x(), left.y()) < 0.5 : time >= seconds - 1e-6;
    }
};

ScrollView::ScrollView(const QRectF &frame)
    : View(frame), m_pDrag(addGesture<ScrollDrag>(*this)), m_pBars(new ScrollBars(*this))
{
    setClips(true);
    m_pDrag->onChange = [this](Gesture &) { follow(); };
}

ScrollView::~ScrollView() = default;

void ScrollView::setOffset(QPointF offset, bool animated)
{
    scrollTo(offset, animated ? 0.3 : 0);
}

void ScrollView::scrollTo(QPointF offset, double seconds)
{
    if (!m_bTelling) // who answers scrolled() in this way corrects the move and does not end it
        stop();
    if (seconds <= 0 || offset == this->offset()) {
        moveTo(offset);
        return;
    }
    stop();
    m_pGlide.reset(new Glide{.begin = Clock::now(), .from = this->offset(), .to = offset, .seconds = seconds});
    m_pBars->show();
    m_calls.every(
        kFrame, [this] { glide(); }, "glide");
}

void ScrollView::setContent(QSizeF size)
{
    size = size.expandedTo({0, 0}); // an empty QSizeF is -1 wide
    if (size == m_content)
        return;
    const QSizeF before = std::exchange(m_content, size);
    edgesChanged();
    if (const auto tell = onContent)
        tell(before);
}

void ScrollView::setInset(const QMarginsF &inset)
{
    if (inset == m_inset)
        return;
    m_inset = inset;
    edgesChanged();
}

void ScrollView::setFrame(const QRectF &frame)
{
    View::setFrame(frame);
    edgesChanged();
}

ScrollView::Edges ScrollView::edges(Qt::Orientation way) const
{
    const bool isAcross = way == Qt::Horizontal;
    const double size = isAcross ? bounds().width() : bounds().height();
    const double content = isAcross ? m_content.width() : m_content.height();
    const double before = isAcross ? m_inset.left() : m_inset.top();
    const double after = isAcross ? m_inset.right() : m_inset.bottom();
    const double least = -before, most = std::max(least, content + after - size);
    const bool takesDrags = most > least + 0.01 || (isAcross ? alwaysHorizontal : alwaysVertical);
    return {least, most, size, takesDrags, bounces && takesDrags};
}

void ScrollView::flashBars()
{
    m_pBars->show();
    m_pBars->hide(1); // a form that opens needs the first half to slide in
}

void ScrollView::reveal(const QRectF &part)
{
    const QRectF room = bounds().adjusted(0, barInset.top(), 0, 0); // a heading stays there
    const QPointF way(missing(part.left(), part.right(), room.left(), room.right()),
                      missing(part.top(), part.bottom(), room.top(), room.bottom()));
    if (!way.isNull())
        setOffset(inside(offset() + way));
}

QPointF ScrollView::inside(QPointF offset) const
{
    return {edges(Qt::Horizontal).inside(offset.x()), edges(Qt::Vertical).inside(offset.y())};
}

// Text between two pixels would look blurred.
QPointF ScrollView::onPixels(QPointF offset) const
{
    const double scale = Device::current().scale;
    const QPointF whole(std::round(offset.x() * scale) / scale, std::round(offset.y() * scale) / scale);
    return offset == inside(offset) ? inside(whole) : whole;
}

// After a change of the edges nothing may lie beyond them.
void ScrollView::edgesChanged()
{
    m_pBars->place();
    if (isDragged())
        return;
    if (!m_pGlide) {
        moveTo(inside(offset()));
    } else if (m_pGlide->isFree) {
        const double time = Clock::now() - m_pGlide->begin; // rolls on into new content
        const QPointF speed = m_pGlide->speed(time);
        roll(speed, inside(offset() + speed / kFriction), true);
    } else if (m_pGlide->isRolling()) {
        m_pGlide->to = inside(m_pGlide->to);
    }
}

Pan &ScrollView::pan() const
{
    return *m_pDrag;
}

bool ScrollView::isDragged() const
{
    return m_pHeld || m_bWheel;
}

bool ScrollView::takesDrags() const
{
    return scrolls && (edges(Qt::Horizontal).takesDrags || edges(Qt::Vertical).takesDrags);
}

// Whether a drag of this way in the window belongs to this scroll view.
bool ScrollView::takes(QPointF way) const
{
    const QPointF inside = wayIn(this, way);
    const Qt::Orientation axis = longerWay(inside);
    const auto isAlways = [&](const ScrollView &view) {
        return axis == Qt::Horizontal ? view.alwaysHorizontal : view.alwaysVertical;
    };
    const auto leaves = [&](const ScrollView &view) {
        return view.edges(axis).leaves(along(axis, view.offset()), -along(axis, inside));
    };
    if (!scrolls || !edges(axis).takesDrags)
        return false;
    if (isAlways(*this) || leaves(*this))
        return true;
    // At its end, a scroll view leaves the drag to one around it that can go on.
    for (const View *view = parentView(); view; view = view->parentView())
        if (const auto *outer = dynamic_cast<const ScrollView *>(view))
            if (outer->scrolls && (isAlways(*outer) || leaves(*outer)))
                return false;
    return true;
}

// A touch ends the rolling. When the content was quick, the finger only wanted that.
bool ScrollView::isHeldByTouch()
{
    if (!m_pGlide || !m_pGlide->isRolling())
        return false;
    const QPointF speed = m_pGlide->speed(Clock::now() - m_pGlide->begin);
    if (scrolls && std::hypot(speed.x(), speed.y()) >= kCatching)
        return true;
    if (m_pGlide->isFree && offset() == inside(offset())) // else it would stay beside its page, or beyond the edge
        stop();
    return false;
}

// Does what the fingers do.
void ScrollView::follow()
{
    switch (m_pDrag->phase) {
    case Gesture::Began:
        m_pHeld = std::make_unique<Clock::Drag>();
        m_bZoomed = false;
        beginDrag();
        pull(m_pDrag->way());
        break;
    case Gesture::Changed:
        if (m_pDrag->growth() != 1 && canZoom()) {
            m_bZoomed = true;
            zoomAt(m_pDrag->at(this), m_nZoom * m_pDrag->growth());
        }
        pull(m_pDrag->way());
        break;
    case Gesture::Ended:
        m_pHeld.reset();
        letGo(m_bZoomed ? QPointF() : -m_pDrag->speed(this), true);
        break;
    case Gesture::Cancelled:
        m_pHeld.reset();
        letGo({}, true);
        break;
    default:
        break;
    }
}

void ScrollView::beginDrag()
{
    m_pGlide.reset(); // the end of this drag will tell that the content rests
    m_calls.cancel("glide");
    m_calls.cancel("wheel");
    m_bWheel = false;
    m_pulled = {edges(Qt::Horizontal).pull(offset().x()), edges(Qt::Vertical).pull(offset().y())};
    m_pulledTo = offset();
    m_pBars->show();
    if (hasOwner(*this))
        owner->dragBegan(*this);
}

void ScrollView::pull(QPointF way)
{
    if (!scrolls || way.isNull())
        return;
    const Edges across = edges(Qt::Horizontal), down = edges(Qt::Vertical);
    if (offset() != m_pulledTo)
        m_pulled = {across.pull(offset().x()), down.pull(offset().y())};
    m_pulled -= wayIn(this, way);
    if (!across.gives)
        m_pulled.setX(across.inside(m_pulled.x()));
    if (!down.gives)
        m_pulled.setY(down.inside(m_pulled.y()));
    m_pulledTo = {across.soft(m_pulled.x()), down.soft(m_pulled.y())};
    if (!m_bZoomed) // many small steps to and fro would add up
        m_pulledTo = onPixels(m_pulledTo);
    moveTo(m_pulledTo);
}

// The drag is over; `speed` is that of the offset.
void ScrollView::letGo(QPointF speed, bool rolls)
{
    const Edges across = edges(Qt::Horizontal), down = edges(Qt::Vertical);
    if (!scrolls || !across.takesDrags)
        speed.setX(0);
    if (!scrolls || !down.takesDrags)
        speed.setY(0);
    const bool isQuick = std::hypot(speed.x(), speed.y()) > kSlowest;
    moveTo(onPixels(offset()));
    QPointF target = offset();
    if (pages) {
        const auto page = [&](double at, double size, double quickness) {
            const double number = size > 0 ? at / size : 0;
            return size * (!isQuick || quickness == 0 ? std::round(number)
                           : quickness > 0            ? std::ceil(number)
                                                      : std::floor(number));
        };
        target = {page(target.x(), across.size, speed.x()), page(target.y(), down.size, speed.y())};
    } else if (rolls && isQuick) {
        target += speed / kFriction;
    }
    target = inside(target);
    QPointF chosen = target;
    if (hasOwner(*this))
        owner->chooseTarget(*this, speed, chosen);
    const bool isFree = chosen == target && !pages;
    chosen = inside(chosen);
    const bool rollsOn = chosen != offset();
    if (rollsOn)
        roll(speed, chosen, isFree);
    else
        m_pBars->hide();
    if (hasOwner(*this))
        owner->dragEnded(*this, rollsOn);
}

void ScrollView::roll(QPointF speed, QPointF target, bool isFree)
{
    const QPointF way = target - offset();
    const bool isInside = offset() == inside(offset());
    const double slowest = isFree && isInside ? kFriction : 8, quickest = 30;
    const auto pace = [&](double speed, double way) {
        return way == 0 ? slowest : std::clamp(speed / way, slowest, quickest); // begins as fast as the finger was
    };
    m_calls.cancel("glide");
    m_pGlide.reset(new Glide{.begin = Clock::now(),
                             .from = offset(),
                             .to = target,
                             .pace = {pace(speed.x(), way.x()), pace(speed.y(), way.y())},
                             .isFree = isFree});
    m_calls.every(
        kFrame, [this] { glide(); }, "glide");
}

// One frame of a move without a finger.
void ScrollView::glide()
{
    const double time = Clock::now() - m_pGlide->begin;
    if (!m_pGlide->isOver(time)) {
        moveTo(onPixels(m_pGlide->at(time)));
        return;
    }
    const QPointF end = m_pGlide->to;
    moveTo(end);
    if (m_pGlide && m_pGlide->to == end) // scrolled() may have begun another move
        stop();
}

void ScrollView::stop()
{
    if (!m_pGlide)
        return;
    const bool hasRolled = m_pGlide->isRolling();
    m_pGlide.reset();
    m_calls.cancel("glide");
    m_pBars->hide();
    if (hasRolled && hasOwner(*this))
        owner->rollingEnded(*this);
}

void ScrollView::moveTo(QPointF offset)
{
    if (offset == this->offset())
        return;
    setBounds({offset, bounds().size()});
    relayout();
    m_pBars->place();
    // Two scroll views that follow each other come to rest after one round.
    if (m_bTelling || !hasOwner(*this))
        return;
    m_bTelling = true;
    owner->scrolled(*this);
    m_bTelling = false;
}

bool ScrollView::canZoom() const
{
    return minZoom < maxZoom && hasOwner(*this) && owner->zoomed(const_cast<ScrollView &>(*this));
}

void ScrollView::setZoom(double zoom)
{
    stop();
    zoomAt(bounds().center(), zoom);
}

// `point` of the content stays where it shows.
void ScrollView::zoomAt(QPointF point, double zoom)
{
    zoom = std::clamp(zoom, minZoom, std::max(minZoom, maxZoom));
    View *view = hasOwner(*this) ? owner->zoomed(*this) : nullptr;
    if (!view || zoom <= 0 || zoom == m_nZoom)
        return;
    const double growth = zoom / std::exchange(m_nZoom, zoom);
    const QPointF corner = view->frame().topLeft();
    Pose pose = view->state().pose;
    pose.scaleX *= growth;
    pose.scaleY *= growth;
    view->setPose(pose);
    view->setPosition(view->state().position + corner * growth - view->frame().topLeft());
    const QPointF target = offset() + point * (growth - 1);
    setContent(m_content * growth);
    moveTo(inside(target));
    if (hasOwner(*this))
        owner->zoomChanged(*this);
}

void ScrollView::wheelTurned(QPointF at, QPointF by, bool zooms)
{
    if (zooms && canZoom()) {
        const double notch = 60; // points
        zoomAt(Screen::root().map(at, this), m_nZoom * std::pow(1.1, by.y() / notch));
        return;
    }
    const QPointF target = inside(offset() - wayIn(this, by));
    if (!scrolls || zooms || m_pHeld || (target == offset() && !m_bWheel)) {
        View::wheelTurned(at, by, zooms);
        return;
    }
    // Whatever waits for the end of a drag hears of the wheel, too.
    if (!m_bWheel) {
        beginDrag();
        m_bWheel = true;
        m_wheelWay = {};
    }
    m_wheelWay += target - offset();
    moveTo(onPixels(target));
    m_calls.cancel("wheel");
    m_calls.after(
        kWheelPause,
        [this] {
            m_bWheel = false;
            letGo(m_wheelWay / kWheelPause, false);
        },
        "wheel");
}

} // namespace plat
