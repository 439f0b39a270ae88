#include "widgets/value/slider/VerticalRangeSlider.h"

#include "widgets/value/slider/RangeSliderAttrib.h"

void VerticalRangeSlider::showLimits(const RangeSliderAttrib &attrib)
{
    RangeSlider::showLimits(attrib);
    showRange(attrib, rangeOf(attrib)); // the mirror has moved
}

// The control's values grow downwards.
void VerticalRangeSlider::showRange(const RangeSliderAttrib &attrib, Range range)
{
    const double mirror = double(attrib.maxValue) + attrib.minValue;
    RangeSlider::showRange(attrib, {mirror - range.end, mirror - range.start});
}
