#pragma once

#include "widgets/value/slider/RangeSlider.h"

// A range slider in the form of a ring. It shows all of 0 to 100, whatever its record says, until a script sets it.
class RadialRangeSlider : public RangeSlider
{
    STORED_CLASS(RadialRangeSlider, RangeSlider)
protected:
    void makeSlider(RangeSliderAttrib &attrib) override;
    Range controlRange() const override;
    void showLimits(const RangeSliderAttrib &attrib) override;
    void showRange(const RangeSliderAttrib &attrib, Range range) override;
};
