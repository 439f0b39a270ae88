#pragma once

#include "widgets/value/slider/Slider.h"

// A slider in the form of a ring. It runs from 0 to 100, whatever its record says, until a script sets a limit.
class RadialSlider : public Slider
{
    STORED_CLASS(RadialSlider, Slider)
protected:
    void makeSlider(SliderAttrib &attrib) override;
    void drawSlider(const SliderAttrib &) override {} // the ring keeps its first colour
    Scale controlScale() const override;
    void setControlScale(const Scale &scale) override;
    double controlValue() const override;
    void setControlValue(double value) override;
    ScriptResult set_SliderProperty(int id, const CVarArrayX &args, const VariantX &value) override;
};
