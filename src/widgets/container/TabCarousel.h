#pragma once

#include "platform/scroll/CarouselOwner.h"
#include "platform/view/View.h"

#include <functional>

namespace plat {
class Carousel;
}

// Holds the pages of a tab view as covers or on a ring, which a finger turns.
class TabCarousel : public plat::View, private plat::CarouselOwner
{
public:
    TabCarousel(const std::vector<plat::View *> &pages, int slidingStyle); // takes the pages over
    std::function<void(int page)> onTurned;                                // by a finger, also back to the same page

    static QSizeF extraRoom(QSizeF page, int slidingStyle); // what a ring needs for the neighbours of its front page
    void placePages(const QRectF &area);
    void show(int page);

private:
    int pageCount() override { return int(m_pages.size()); }
    plat::View *page(int index) override { return m_pages[index]; }
    bool mayTap(int index) override;
    void tapped(int index) override;
    void dragEnded(bool rollsOn) override;
    void rollingEnded() override;

    std::vector<plat::View *> m_pages; // belong to the carousel
    int m_nSlidingStyle;
    plat::Carousel *m_pCarousel; // belongs to this view
    bool m_bDecelerating = false;
};
