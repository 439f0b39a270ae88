#pragma once

#include "platform/view/View.h"
#include "widgets/value/Scale.h"

// The numbers around a ring, and the part of them that is chosen.
struct VorrelSector : Scale
{
    QColor color = Qt::green;
    double startValue = 0;
    double endValue = 100;
};

// A ring that begins at the top and runs clockwise, with a marker to drag at each end of its chosen part.
class VorrelControl : public plat::View
{
public:
    explicit VorrelControl(const QColor &colour);

    std::function<void()> onChange; // at each move of a marker
    VorrelSector sector;            // redraw() after a change
    bool isNotRange = false;        // only the end has a marker

    void paint(QPainter &painter) override;
    void touchBegan(const plat::Fingers &fingers) override;
    void touchMoved(const plat::Fingers &fingers) override;
    void touchEnded(const plat::Fingers &fingers) override;
    void touchCancelled(const plat::Fingers &fingers) override;

private:
    enum class Marker { None, Start, End };
    double sectorsRadius() const;
    QPointF markerCenter(double value) const;
    Marker markerAt(QPointF point) const;
    double valueAt(QPointF point) const;

    Marker m_tracking = Marker::None;
};
