#pragma once

#include "widgets/value/progress/Gauge.h"

// A ring that fills clockwise from the top, around its title or else the percentage.
class RadialProgress : public Gauge
{
    STORED_CLASS(RadialProgress, Gauge)
protected:
    void paint(QPainter &painter, const QRectF &rect, const GaugeAttrib &attrib) const override;
};
