/*
 * Writes the records of the value widgets, each after the fields of its base, and lists one widget
 * of every kind. Kinds that share a record, such as the three sliders, share its method too, so a
 * change to one order of calls reaches them all.
 */
#include "samples/widgets/Values.h"

namespace sample {

void RatingBarAttrib::fields(Archive &archive) const
{
    InputScndAttrib::fields(archive);
    archive.int32(numStars).int32(checkImageKey).int32(uncheckImageKey);
}

void SliderAttrib::fields(Archive &archive) const
{
    InputScndAttrib::fields(archive);
    // The maximum goes before the minimum, unlike in the range slider: the defaults give 100, 0,
    // 1, 0 after the colour.
    archive.int32(barColor).int32(maxValue).int32(minValue).int32(step).int32(value);
}

void RangeSliderAttrib::fields(Archive &archive) const
{
    LandAttrib::fields(archive);
    archive.int32(barColor).int32(minValue).int32(maxValue).int32(startValue).int32(endValue);
}

void ProgressAttrib::fields(Archive &archive) const
{
    LandAttrib::fields(archive);
    // Same five numbers in the same order as the slider, then the title.
    archive.int32(barColor).int32(maxValue).int32(minValue).int32(step).int32(value).text(title);
}

void ToggleSwitchAttrib::fields(Archive &archive) const
{
    InputScndAttrib::fields(archive);
    archive.text(onValue).text(offValue);
}

WidgetList valueWidgets()
{
    WidgetList all;
    all.push_back(std::make_shared<Progress>());
    all.push_back(std::make_shared<RadialProgress>());
    all.push_back(std::make_shared<RadialRangeSlider>());
    all.push_back(std::make_shared<RadialSlider>());
    all.push_back(std::make_shared<RangeSlider>());
    all.push_back(std::make_shared<RatingBar>());
    all.push_back(std::make_shared<Slider>());
    all.push_back(std::make_shared<ToggleSwitch>());
    all.push_back(std::make_shared<VerticalProgress>());
    all.push_back(std::make_shared<VerticalRangeSlider>());
    all.push_back(std::make_shared<VerticalSlider>());
    return all;
}

} // namespace sample
