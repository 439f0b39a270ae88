#pragma once

#include "engine/widget/bases/LandAttrib.h"

// The record of a range slider: its limits, and the range between them.
class RangeSliderAttrib : public LandAttrib
{
    STORED_CLASS(RangeSliderAttrib, LandAttrib)
public:
    void serialize(CArchiveX &archive) override;
    bool assignCopy(const Attrib *source, CopyOption copyOption) override;

    Color barColor;
    int minValue = 0;
    int maxValue = 0;
    int startValue = 0;
    int endValue = 0;
};

class VerticalRangeSliderAttrib : public RangeSliderAttrib
{
    STORED_CLASS(VerticalRangeSliderAttrib, RangeSliderAttrib)
};

class RadialRangeSliderAttrib : public RangeSliderAttrib
{
    STORED_CLASS(RadialRangeSliderAttrib, RangeSliderAttrib)
};
