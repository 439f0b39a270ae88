#pragma once

#include "platform/view/View.h"
#include "widgets/value/Scale.h"

// A track with two thumbs that cannot pass each other. Its values grow to the right, or downwards.
class TamselSlider : public plat::View
{
public:
    explicit TamselSlider(Qt::Orientation direction);

    std::function<void()> onChange;    // at each move of a thumb
    void setScale(const Scale &scale); // the thumbs stay inside
    const Scale &scale() const { return m_scale; }
    void setValues(double low, double high);
    double lowValue() const { return m_dLow; }
    double highValue() const { return m_dHigh; }
    void setColours(const QColor &range, const QColor &thumbs);

    void layout() override;
    void paint(QPainter &painter) override;

private:
    plat::View *addThumb();
    void drag(plat::View *thumb, QPointF way);
    double length() const;
    double position(double value) const;                         // of a thumb's middle, along the track
    QRectF band(double from, double to, double thickness) const; // along the middle of the view

    Qt::Orientation m_direction;
    Scale m_scale;
    double m_dLow = 0;
    double m_dHigh = 100;
    QColor m_colour;
    plat::View *m_pHighThumb; // both thumbs belong to this view
    plat::View *m_pLowThumb;
};
