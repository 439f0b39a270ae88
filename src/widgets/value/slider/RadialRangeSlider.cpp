#include "widgets/value/slider/RadialRangeSlider.h"

#include "engine/roles/RowScroll.h"
#include "widgets/value/slider/RangeSliderAttrib.h"
#include "widgets/value/slider/VorrelControl.h"

void RadialRangeSlider::makeSlider(RangeSliderAttrib &attrib)
{
    if (auto *ring = makeControl<VorrelControl>(attrib.getColorBack().getColor()))
        ring->onChange = [this] {
            selectTouchedRow(*this);
            onChangeSandglassSlider();
        };
}

RangeSlider::Range RadialRangeSlider::controlRange() const
{
    const VorrelSector &sector = control<VorrelControl>()->sector;
    return {sector.startValue, sector.endValue};
}

void RadialRangeSlider::showLimits(const RangeSliderAttrib &attrib)
{
    VorrelSector &sector = control<VorrelControl>()->sector;
    sector.minValue = attrib.minValue;
    sector.maxValue = attrib.maxValue;
    control()->redraw();
}

// Both markers go to where the record has them.
void RadialRangeSlider::showRange(const RangeSliderAttrib &attrib, Range)
{
    VorrelSector &sector = control<VorrelControl>()->sector;
    sector.startValue = attrib.startValue;
    sector.endValue = attrib.endValue;
    control()->redraw();
}
