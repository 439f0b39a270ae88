#pragma once

#include "engine/widget/bases/InputScndAttrib.h"

// The record of a slider: its range, step and value.
class SliderAttrib : public InputScndAttrib
{
    STORED_CLASS(SliderAttrib, InputScndAttrib)
public:
    void serialize(CArchiveX &archive) override;
    bool assignCopy(const Attrib *source, CopyOption copyOption) override;

    Color barColor;
    int maxValue = 0;
    int minValue = 0;
    int step = 0;
    int value = 0;
};

class VerticalSliderAttrib : public SliderAttrib
{
    STORED_CLASS(VerticalSliderAttrib, SliderAttrib)
};

class RadialSliderAttrib : public SliderAttrib
{
    STORED_CLASS(RadialSliderAttrib, SliderAttrib)
};
