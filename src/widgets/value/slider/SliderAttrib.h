#pragma once

#include "engine/widget/bases/InputScndAttrib.h"
#include "widgets/value/ValueFields.h"

// The record of a slider: its range, step and value.
class SliderAttrib : public InputScndAttrib, public ValueFields
{
    STORED_CLASS(SliderAttrib, InputScndAttrib)
public:
    void serialize(CArchiveX &archive) override;
    bool assignCopy(const Attrib *source, CopyOption copyOption) override;
};

class VerticalSliderAttrib : public SliderAttrib
{
    STORED_CLASS(VerticalSliderAttrib, SliderAttrib)
};

class RadialSliderAttrib : public SliderAttrib
{
    STORED_CLASS(RadialSliderAttrib, SliderAttrib)
};
