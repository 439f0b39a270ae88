#pragma once

#include "platform/Pan.h"
#include "platform/ScrollOwner.h"

#include <QMarginsF>

namespace plat {

class ScrollView : public View
{
public:
    explicit ScrollView(const QRectF &frame = {});
    ~ScrollView() override;
    ScrollOwner *owner = nullptr;
    QPointF offset() const { return bounds().topLeft(); }
    void setOffset(QPointF offset, bool animated = false); // animated: 0.3 s, scrolled() at each frame
    QSizeF content() const;
    void setContent(QSizeF size);
    std::function<void(QSizeF before)> onContent; // after a new content size
    void setInset(const QMarginsF &inset);        // room around the content
    void setZoom(double zoom);
    double zoom() const;
    Pan &pan() const; // its own drag gesture
    bool isDragged() const;

    bool scrolls = true; // by finger; code may always
    bool bounces = true, alwaysVertical = false,
         alwaysHorizontal = false; // always: also takes drags without content to scroll
    bool pages = false;            // rests at whole frames
    bool delaysTouches = true;     // a finger that moves off within 0.15 s never reaches the content
    bool verticalBar = true, horizontalBar = true, barsStay = false; // scroll bars
    QMarginsF barInset;
    double minZoom = 1, maxZoom = 1;

private:
    struct Roll;
    std::unique_ptr<Roll> m_pRoll;
};

} // namespace plat
