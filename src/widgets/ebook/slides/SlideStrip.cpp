/*
 * Shows slides in two arrangements: side by side for paging, or stacked at page 0 for a
 * cross-fade. m_nOnTop has a value only while they are stacked; lineUp and show lead back to the
 * row.
 */
#include "widgets/ebook/slides/SlideStrip.h"

#include <cmath>

SlideStrip::SlideStrip(const QRectF &frame, int pageCount) : ScrollView(frame)
{
    pages = true;
    verticalBar = horizontalBar = false;
    setContent({frame.width() * pageCount, frame.height()});
    for (int index = 0; index < pageCount; ++index) {
        m_slides.append(add());
        put(*m_slides.last(), index, 1);
    }
}

void SlideStrip::fade(int from, int to)
{
    setOffset({});
    // Only the slide that is left is visible at first; the animation then swaps the alphas.
    for (int index = 0; index < m_slides.size(); ++index)
        put(*m_slides[index], 0, index == from);
    m_nOnTop = to;
    plat::animate({.duration = 1}, [&] {
        for (int index = 0; index < m_slides.size(); ++index)
            m_slides[index]->setAlpha(index == to);
    });
}

void SlideStrip::lineUp()
{
    // Cleared before show() is called below, because show() calls lineUp() again and must find
    // nothing left to do.
    const std::optional<int> top = std::exchange(m_nOnTop, {});
    if (!top)
        return;
    for (int index = 0; index < m_slides.size(); ++index) {
        // A fade still running would go on changing the alphas set next.
        m_slides[index]->stopAll();
        put(*m_slides[index], index, 1);
    }
    show(*top, false);
}

void SlideStrip::show(int index, bool animated)
{
    lineUp();
    setOffset({bounds().width() * index, 0}, animated);
}

int SlideStrip::page() const
{
    return bounds().isEmpty() ? 0 : qRound(offset().x() / bounds().width());
}

std::optional<int> SlideStrip::restingPage() const
{
    const bool rests = std::abs(offset().x() - page() * bounds().width()) < 0.5; // offsets lie on whole pixels
    return rests ? std::optional(page()) : std::nullopt;
}

void SlideStrip::put(plat::View &slide, int page, double alpha) const
{
    slide.setFrame({QPointF(bounds().width() * page, 0), bounds().size()});
    slide.setAlpha(alpha);
}
