#pragma once

#include "widgets/value/slider/RangeSlider.h"

// A range slider that stands upright, with its minimum at the bottom. Scripts read its record, which no drag changes.
class VerticalRangeSlider : public RangeSlider
{
    STORED_CLASS(VerticalRangeSlider, RangeSlider)
protected:
    Qt::Orientation direction() const override { return Qt::Vertical; }
    Range scriptRange(const RangeSliderAttrib &attrib) const override { return rangeOf(attrib); }
    void showLimits(const RangeSliderAttrib &attrib) override;
    void showRange(const RangeSliderAttrib &attrib, Range range) override;
};
