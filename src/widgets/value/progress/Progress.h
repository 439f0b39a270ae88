#pragma once

#include "widgets/value/progress/Gauge.h"

// A bar that fills from the left, with its title and the percentage on it.
class Progress : public Gauge
{
    STORED_CLASS(Progress, Gauge)
public:
    QString getDisplayValue() const;

protected:
    void paint(QPainter &painter, const QRectF &rect, const GaugeAttrib &attrib) const override;
    virtual QRectF barRect(const QRectF &track, double fraction) const;
};

// A bar that fills from the bottom.
class VerticalProgress : public Progress
{
    STORED_CLASS(VerticalProgress, Progress)
protected:
    QRectF barRect(const QRectF &track, double fraction) const override;
};
