#pragma once

#include "widgets/value/slider/RangeSlider.h"

// A range slider that stands upright, with its minimum at the bottom.
class VerticalRangeSlider : public RangeSlider
{
    STORED_CLASS(VerticalRangeSlider, RangeSlider)
protected:
    Qt::Orientation direction() const override { return Qt::Vertical; }
    Range controlRange() const override;
    void showLimits(const RangeSliderAttrib &attrib) override;
    void showRange(const RangeSliderAttrib &attrib, Range range) override;

private:
    Range mirrored(Range range) const; // the control's values grow downwards
};
