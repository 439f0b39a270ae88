#pragma once

#include "platform/scroll/CarouselOwner.h"
#include "platform/scroll/ScrollOwner.h"
#include "platform/view/View.h"

#include <optional>

namespace plat {

// Views side by side in depth: flat covers left and right of the middle one, or a ring.
class Carousel : public View, private ScrollOwner
{
public:
    enum Kind { Covers, Ring, RingDown }; // RingDown turns up and down
    Carousel(const QRectF &frame, Kind kind, CarouselOwner *owner);
    int current() const;
    void show(int index, double seconds);
    void reload(); // the owner is asked for its pages again in the next layout

    void layout() override;

private:
    class Slot;
    struct Place;
    void scrolled(ScrollView &) override { relayout(); }
    void dragBegan(ScrollView &) override;
    void dragEnded(ScrollView &, bool rollsOn) override;
    void rollingEnded(ScrollView &) override;

    bool isDown() const { return m_kind == RingDown; }
    double place() const; // in pages, also between two
    QPointF offsetOf(double place) const;
    void takePages();
    void tapped(int index);
    Place placeAt(double distance, QSizeF page) const;

    const Kind m_kind;
    CarouselOwner &m_owner;
    ScrollView *m_pScroll;       // fills the view; its offset tells which page is in the middle
    std::vector<Slot *> m_slots; // one for each page
    bool m_bReloadDue = true;
    std::optional<int> m_page; // in the middle, or sent there by show(); nothing while a finger's move goes on
};

} // namespace plat
