#include "widgets/ebook/slides/SlideStrip.h"

#include <cmath>

SlideStrip::SlideStrip(const QRectF &frame, int pageCount) : ScrollView(frame)
{
    pages = true;
    verticalBar = horizontalBar = false;
    setContent({frame.width() * pageCount, frame.height()});
}

void SlideStrip::append(plat::View *slide)
{
    m_slides.append({slide, slide->state().alpha});
    put(m_slides.last(), int(m_slides.size()) - 1, m_slides.last().alpha);
}

void SlideStrip::fade(int from, int to)
{
    setOffset({});
    for (int index = 0; index < m_slides.size(); ++index)
        put(m_slides[index], 0, index == from ? m_slides[index].alpha : 0);
    m_nOnTop = to;
    plat::animate({.duration = 1}, [&] {
        for (int index = 0; index < m_slides.size(); ++index)
            m_slides[index].view->setAlpha(index == to ? m_slides[index].alpha : 0);
    });
}

void SlideStrip::lineUp()
{
    const std::optional<int> top = std::exchange(m_nOnTop, {});
    if (!top)
        return;
    for (int index = 0; index < m_slides.size(); ++index) {
        m_slides[index].view->stopAll();
        put(m_slides[index], index, m_slides[index].alpha);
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

void SlideStrip::put(const Slide &slide, int page, double alpha) const
{
    slide.view->setFrame({QPointF(bounds().width() * page, 0), bounds().size()});
    slide.view->setAlpha(alpha);
}
