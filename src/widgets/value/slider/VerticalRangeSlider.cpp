#include "widgets/value/slider/VerticalRangeSlider.h"

#include "widgets/value/slider/TamselSlider.h"

RangeSlider::Range VerticalRangeSlider::controlRange() const
{
    return mirrored(RangeSlider::controlRange());
}

void VerticalRangeSlider::showLimits(const RangeSliderAttrib &attrib)
{
    RangeSlider::showLimits(attrib);
    showRange(attrib, scriptRange(attrib)); // the mirrored values depend on the limits
}

void VerticalRangeSlider::showRange(const RangeSliderAttrib &attrib, Range range)
{
    range.end = std::max(range.start, range.end); // a start that a script writes pushes the end, as in level sliders
    RangeSlider::showRange(attrib, mirrored(range));
}

RangeSlider::Range VerticalRangeSlider::mirrored(Range range) const
{
    const Scale &scale = control<TamselSlider>()->scale();
    const double sum = scale.minValue + scale.maxValue;
    return {sum - range.end, sum - range.start};
}
