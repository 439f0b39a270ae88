#include "widgets/value/slider/RadialSlider.h"

#include "engine/roles/RowScroll.h"
#include "foundation/values/VariantX.h"
#include "widgets/value/ValueMemberId.h"
#include "widgets/value/slider/SliderAttrib.h"
#include "widgets/value/slider/VorrelControl.h"

void RadialSlider::makeSlider(SliderAttrib &attrib)
{
    if (auto *ring = makeControl<VorrelControl>(attrib.getColorBack().getColor())) {
        ring->isNotRange = true;
        ring->onChange = [this] {
            selectTouchedRow(*this);
            onChangeSandglassSlider();
        };
    }
}

Scale RadialSlider::controlScale() const
{
    return control<VorrelControl>()->sector;
}

void RadialSlider::setControlScale(const Scale &scale)
{
    VorrelSector &sector = control<VorrelControl>()->sector;
    sector.minValue = sector.startValue = scale.minValue; // the marker cannot pass the start
    sector.maxValue = scale.maxValue;
    control()->redraw();
}

double RadialSlider::controlValue() const
{
    return control<VorrelControl>()->sector.endValue;
}

void RadialSlider::setControlValue(double value)
{
    control<VorrelControl>()->sector.endValue = value;
    control()->redraw();
}

// Unlike with straight sliders, what scripts write here leaves the content alone.
ScriptResult RadialSlider::set_SliderProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    auto *attrib = getAttrib<SliderAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    const int number = value.toInt();
    switch (id) {
    case MemberId::Value:
        if (control() && Slider::controlScale().contains(number))
            setControlValue(number);
        break;
    case MemberId::Minimum:
    case MemberId::Maximum:
        setLimit(*attrib, id, number);
        break;
    case ValueMemberId::Step:
        attrib->step = number;
        break;
    case MemberId::Title:
        return ScriptResult::NotServed;
    default:
        return Slider::set_SliderProperty(id, args, value);
    }
    return ScriptResult::Done;
}
