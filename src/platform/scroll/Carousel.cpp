#include "platform/scroll/Carousel.h"

#include "platform/core/Handler.h"
#include "platform/scroll/ScrollView.h"
#include "platform/touch/Tap.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace plat {

namespace {

constexpr double kEye = 600;      // points between the eye and the page in the middle
constexpr double kTurnTime = 0.4; // seconds, after a tap

} // namespace

// Where a page stands, seen from the one in the middle.
struct Carousel::Place
{
    QPointF shift;
    double depth;
    bool isSeen;
};

// Holds one page. Only the page in the middle takes touches itself.
class Carousel::Slot : public View
{
public:
    explicit Slot(View *page) : m_page(page), m_tap(addGesture<Tap>())
    {
        if (page)
            insert(page);
    }
    View *hit(QPointF point) override
    {
        View *found = View::hit(point);
        return found && !m_bMiddle ? this : found;
    }
    void place(QPointF middle, double distance, const Place &place)
    {
        m_bMiddle = std::abs(distance) < 0.5;
        m_tap->cancelsTouches = !m_bMiddle;
        setPosition(middle);
        const double scale = kEye / (kEye + place.depth);
        const QPointF shift = place.shift * scale;
        setPose({.scaleX = scale, .scaleY = scale, .x = shift.x(), .y = shift.y()});
        setDepth(-place.depth);
        setMoving(std::abs(distance - std::round(distance)) > 1e-6);
        setHidden(!place.isSeen);
    }
    QSizeF fit() // takes the size of the page, as it is scaled
    {
        if (m_page) {
            setBounds({{0, 0}, m_page->frame().size()});
            m_page->setPosition(bounds().center());
        }
        return bounds().size();
    }
    Tap &tap() { return *m_tap; }

private:
    // An animated view is drawn from a picture of itself, which is quick. This animation changes nothing else.
    void setMoving(bool on)
    {
        if (on == m_bMoving)
            return;
        m_bMoving = on;
        if (on)
            animate("moving", {.key = Key::Alpha, .duration = 1, .count = 0});
        else
            stop("moving");
    }

    QPointer<View> m_page;
    Tap *m_tap;
    bool m_bMiddle = false, m_bMoving = false;
};

Carousel::Carousel(const QRectF &frame, Kind kind, CarouselOwner *owner)
    : View(frame), m_kind(kind), m_owner(*owner), m_pScroll(add<ScrollView>(QRectF({0, 0}, frame.size())))
{
    m_pScroll->owner = this;
    m_pScroll->pages = true;
    m_pScroll->verticalBar = m_pScroll->horizontalBar = false;
}

int Carousel::current() const
{
    return std::clamp(int(std::lround(place())), 0, std::max(0, m_owner.pageCount() - 1));
}

void Carousel::show(int index, double seconds)
{
    const int page = std::clamp(index, 0, std::max(0, m_owner.pageCount() - 1));
    m_pScroll->scrollTo(offsetOf(page), seconds);
    m_page = page;
}

void Carousel::reload()
{
    m_bReloadDue = true;
    m_page.reset();
    relayout();
}

double Carousel::place() const
{
    const QRectF bounds = m_pScroll->bounds();
    if (bounds.isEmpty())
        return 0;
    return isDown() ? bounds.y() / bounds.height() : bounds.x() / bounds.width();
}

QPointF Carousel::offsetOf(double place) const
{
    const QSizeF size = m_pScroll->bounds().size();
    return isDown() ? QPointF(0, place * size.height()) : QPointF(place * size.width(), 0);
}

void Carousel::takePages()
{
    const std::vector<Slot *> before = std::exchange(m_slots, {});
    const int count = m_owner.pageCount();
    for (int i = 0; i < count; ++i) {
        m_slots.push_back(m_pScroll->add<Slot>(m_owner.page(i)));
        m_slots.back()->tap().onChange = [this, i](Gesture &) { tapped(i); };
    }
    for (Slot *slot : before) // with the pages that the owner has not given again
        slot->remove();
}

void Carousel::dragBegan(ScrollView &)
{
    m_page.reset();
    m_owner.dragBegan();
}

void Carousel::dragEnded(ScrollView &, bool rollsOn)
{
    if (!rollsOn)
        m_page = current();
    m_owner.dragEnded(rollsOn);
}

void Carousel::rollingEnded(ScrollView &)
{
    m_page = current();
    m_owner.rollingEnded();
}

void Carousel::tapped(int index)
{
    if (!m_owner.mayTap(index) || isRemoved(*this))
        return;
    show(index, kTurnTime); // also the middle one: it may be passing by
    m_owner.tapped(index);
}

void Carousel::layout()
{
    if (!isRemoved(*this) && std::exchange(m_bReloadDue, false))
        takePages();
    const double count = double(m_slots.size());
    const bool isResized = m_pScroll->bounds().size() != bounds().size();
    if (isResized && !m_page && !m_pScroll->isDragged())
        m_pScroll->setOffset(offsetOf(current())); // while the owner can still be told where the rolling ends
    const double before = m_page ? *m_page : place();
    if (isResized)
        m_pScroll->setFrame({{0, 0}, bounds().size()});
    const QPointF length = offsetOf(count);
    m_pScroll->setContent(isDown() ? QSizeF(bounds().width(), length.y()) : QSizeF(length.x(), bounds().height()));
    if (isResized)
        m_pScroll->setOffset(offsetOf(before));

    const double now = place();
    const QPointF middle = m_pScroll->bounds().center();
    for (size_t i = 0; i < m_slots.size(); ++i)
        m_slots[i]->place(middle, double(i) - now, placeAt(double(i) - now, m_slots[i]->fit()));
}

// The place of a page that is `distance` pages behind the middle one.
Carousel::Place Carousel::placeAt(double distance, QSizeF page) const
{
    const double size = isDown() ? page.height() : page.width(), count = std::max<double>(m_slots.size(), 1);
    double side = 0, depth = 0, farthest = 3;
    if (m_kind == Covers) {
        const double next = std::clamp(distance, -1.0, 1.0);
        side = size * (0.75 * next + 0.5 * (distance - next));
        depth = size * 0.5 * std::abs(distance);
    } else {
        const double part = std::numbers::pi / count; // half a page of the ring
        const double radius = count > 2 ? std::max(size / 2, size / 2 / std::tan(part)) : size / 2;
        side = radius * std::sin(2 * part * distance);
        depth = radius * (1 - std::cos(2 * part * distance));
        farthest = count / 2; // the last page does not stand before the first one
    }
    return {isDown() ? QPointF(0, side) : QPointF(side, 0), depth, std::abs(distance) <= farthest};
}

} // namespace plat
