#include "platform/scroll/ScrollBars.h"

#include "platform/scroll/ScrollView.h"
#include "platform/view/Motion.h"

#include <algorithm>

namespace plat {

// One direction of the scroll view.
struct ScrollBars::Track
{
    Qt::Orientation way;
    bool isWanted;
    double begin, length; // of the way that the bar has, in the scroll view's frame
    double offset, size, content;
};

void ScrollBars::show()
{
    m_calls.cancelAll();
    m_bShown = true;
    place();
}

void ScrollBars::hide(double pause)
{
    m_calls.cancelAll();
    m_calls.after(pause, [this] {
        m_bShown = false;
        if (m_pVertical || m_pHorizontal)
            animate({.duration = 0.25}, [this] { place(); });
    });
}

void ScrollBars::place()
{
    const QRectF bounds = m_scroll.bounds();
    const QMarginsF &room = m_scroll.barInset, &inset = m_scroll.inset();
    const QSizeF content = m_scroll.content();
    const double gap = 3;
    place(m_pVertical, {.way = Qt::Vertical,
                        .isWanted = m_scroll.verticalBar,
                        .begin = room.top() + gap,
                        .length = bounds.height() - room.top() - room.bottom() - 2 * gap,
                        .offset = bounds.top() + inset.top(),
                        .size = bounds.height(),
                        .content = content.height() + inset.top() + inset.bottom()});
    place(m_pHorizontal, {.way = Qt::Horizontal,
                          .isWanted = m_scroll.horizontalBar,
                          .begin = room.left() + gap,
                          .length = bounds.width() - room.left() - room.right() - 2 * gap,
                          .offset = bounds.left() + inset.left(),
                          .size = bounds.width(),
                          .content = content.width() + inset.left() + inset.right()});
}

void ScrollBars::place(QPointer<View> &bar, const Track &track)
{
    const double width = 3, shortest = 36, squeezed = 8;
    const bool isThere = bar && bar->parentView() == &m_scroll;
    const bool isSeen = track.isWanted && (m_bShown || m_scroll.barsStay) && track.content > track.size + 0.5 &&
                        track.length > shortest;
    if (!isSeen) {
        if (isThere)
            bar->setAlpha(0);
        return;
    }
    if (!isThere) {
        bar = m_scroll.add<View>();
        bar->takesTouches = false;
        bar->setCorner(width / 2);
        bar->setBackground(QColor(0, 0, 0, 90));
    }
    const View *front = m_scroll.views().back();
    if (front != m_pVertical && front != m_pHorizontal)
        bar->toFront();

    // Content that is pulled past its edge squeezes the bar.
    const double most = track.content - track.size;
    const double beyond = std::max({0.0, -track.offset, track.offset - most});
    const double whole = std::max(shortest, track.length * track.size / track.content);
    const double length = std::max(squeezed, whole - beyond);
    const double begin = track.begin + (track.length - length) * std::clamp(track.offset / most, 0.0, 1.0);
    const QRectF bounds = m_scroll.bounds();
    const double edge = width + 2;
    const QRectF place = track.way == Qt::Vertical
                             ? QRectF(bounds.width() - m_scroll.barInset.right() - edge, begin, width, length)
                             : QRectF(begin, bounds.height() - m_scroll.barInset.bottom() - edge, length, width);
    bar->setFrame(place.translated(bounds.topLeft()));
    bar->setAlpha(1);
}

} // namespace plat
