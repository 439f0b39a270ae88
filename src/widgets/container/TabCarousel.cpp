/*
 * Lets a finger turn the pages of a tab view on a plat::Carousel and reports the page it stops at.
 * The carousel asks this owner for its pages and tells it of taps and drags. A turn by touch ends
 * in onTurned, whereas show() turns the carousel without that call.
 */
#include "widgets/container/TabCarousel.h"

#include "platform/scroll/Carousel.h"
#include "widgets/container/TabViewAttrib.h"

#include <cstdlib>

namespace {

constexpr double CoverScale = 0.7;
constexpr double TurnTime = 0.5; // seconds

plat::Carousel::Kind getAnimationType(int slidingStyle)
{
    if (slidingStyle == TabViewAttrib::Covers)
        return plat::Carousel::Covers;
    return slidingStyle == TabViewAttrib::Ring ? plat::Carousel::Ring : plat::Carousel::RingDown;
}

} // namespace

TabCarousel::TabCarousel(const std::vector<plat::View *> &pages, int slidingStyle)
    : m_pages(pages),
      m_nSlidingStyle(slidingStyle),
      m_pCarousel(add<plat::Carousel>(QRectF(), getAnimationType(slidingStyle), static_cast<CarouselOwner *>(this)))
{
    setClips(true);
    for (plat::View *page : pages) {
        page->takesTouches = false;
        if (slidingStyle == TabViewAttrib::Covers)
            page->setPose({.scaleX = CoverScale, .scaleY = CoverScale});
    }
    m_pCarousel->layout(); // the carousel fetches its pages
}

// A 300 wide page on a Ring gets 100 more in width; RingDown adds a third of the height instead,
// and Covers add nothing.
QSizeF TabCarousel::extraRoom(QSizeF page, int slidingStyle)
{
    return {slidingStyle == TabViewAttrib::Ring ? page.width() / 3 : 0,
            slidingStyle == TabViewAttrib::RingDown ? page.height() / 3 : 0};
}

void TabCarousel::placePages(const QRectF &area)
{
    for (plat::View *page : m_pages)
        page->setBounds({{0, 0}, area.size()});
    // The view is larger than its pages by the extra room, so it must be sized before the carousel
    // takes over its bounds.
    setFrame({area.topLeft(), area.size() + extraRoom(area.size(), m_nSlidingStyle)});
    m_pCarousel->setFrame(bounds());
    m_pCarousel->layout();
}

void TabCarousel::show(int page)
{
    // A roll that a finger began must not report its page once show() has chosen one.
    m_bDecelerating = false;
    m_pCarousel->show(page, TurnTime);
}

bool TabCarousel::mayTap(int index)
{
    return std::abs(index - m_pCarousel->current()) <= 1;
}

void TabCarousel::tapped(int index)
{
    if (index != m_pCarousel->current())
        onTurned(index);
}

void TabCarousel::dragEnded(bool rollsOn)
{
    // While the carousel rolls on, its final page is open, so the report waits for rollingEnded().
    m_bDecelerating = rollsOn;
    if (!rollsOn)
        onTurned(m_pCarousel->current());
}

void TabCarousel::rollingEnded()
{
    // Clearing the flag as it is read keeps one drag from being reported twice.
    if (std::exchange(m_bDecelerating, false))
        onTurned(m_pCarousel->current());
}
