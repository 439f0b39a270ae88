#pragma once

#include "platform/core/Calls.h"
#include "platform/core/Clock.h"
#include "platform/scroll/ScrollOwner.h"
#include "platform/touch/Pan.h"

#include <QMarginsF>
#include <QSizeF>

namespace plat {

class ScrollBars;
class ScrollDrag;

// A window onto larger content. Fingers and the wheel move it, two fingers scale it.
class ScrollView : public View
{
public:
    explicit ScrollView(const QRectF &frame = {});
    ~ScrollView() override;
    ScrollOwner *owner = nullptr;
    QPointF offset() const { return bounds().topLeft(); }
    void setOffset(QPointF offset, bool animated = false); // animated: 0.3 s, scrolled() at each frame
    void scrollTo(QPointF offset, double seconds);         // takes so many seconds, with scrolled() at each frame
    void reveal(const QRectF &part); // scrolls as little as it takes to show that part of the content
    QSizeF content() const { return m_content; }
    void setContent(QSizeF size);
    std::function<void(QSizeF before)> onContent; // after a new content size
    void setInset(const QMarginsF &inset);        // room around the content
    const QMarginsF &inset() const { return m_inset; }
    QPointF inside(QPointF offset) const; // the nearest offset that shows nothing beyond the edges
    void setZoom(double zoom);
    double zoom() const { return m_nZoom; }
    Pan &pan() const;       // its own drag gesture; the scroll view needs its onChange
    bool isDragged() const; // by a finger or by the wheel

    bool scrolls = true; // by finger; code may always
    bool bounces = true, alwaysVertical = false,
         alwaysHorizontal = false; // always: also takes drags without content to scroll
    bool pages = false;            // rests at whole frames
    bool delaysTouches = true;     // a finger that moves off within 0.15 s never reaches the content
    bool verticalBar = true, horizontalBar = true, barsStay = false; // scroll bars
    QMarginsF barInset;
    void flashBars(); // shows them for a moment
    double minZoom = 1, maxZoom = 1;

    void setFrame(const QRectF &frame) override;
    void wheelTurned(QPointF at, QPointF by, bool zooms) override;

private:
    friend class ScrollDrag;
    struct Edges;
    struct Glide;

    Edges edges(Qt::Orientation way) const;
    QPointF onPixels(QPointF offset) const;
    bool takesDrags() const;
    bool takes(QPointF way) const;
    bool canZoom() const;
    bool isHeldByTouch();

    void follow();
    void beginDrag();
    void pull(QPointF way);
    void letGo(QPointF speed, bool rolls);
    void roll(QPointF speed, QPointF target, bool isFree);
    void glide();
    void stop();
    void moveTo(QPointF offset);
    void edgesChanged();
    void zoomAt(QPointF point, double zoom);

    QSizeF m_content{0, 0};
    QMarginsF m_inset;
    double m_nZoom = 1;
    ScrollDrag *m_pDrag; // one of the view's gestures
    std::unique_ptr<ScrollBars> m_pBars;
    std::unique_ptr<Clock::Drag> m_pHeld; // while a finger drags
    QPointF m_pulled;                     // where the offset would be if the edges did not give
    QPointF m_pulledTo;                   // the offset that m_pulled led to; code may have set another one since
    bool m_bZoomed = false;               // by this drag
    QPointF m_wheelWay;
    bool m_bWheel = false;           // the wheel turns, or did just now
    std::unique_ptr<Glide> m_pGlide; // a move without a finger
    bool m_bTelling = false;         // scrolled() is running
    Calls m_calls;
};

} // namespace plat
