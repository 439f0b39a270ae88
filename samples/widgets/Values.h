/*
 * Holds the value records and ties them to widget kinds. The slider, range slider and progress
 * records serve three kinds each, so they set no id themselves; ValueWidget puts in the number
 * that belongs to the kind. The rating bar has a record to itself and goes without that template.
 */
#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/value/.
namespace sample {

struct RatingBarAttrib : InputScndAttrib
{
    // Set here because RatingBar is a PlainWidget, which is given the class number 724 but no
    // record number.
    RatingBarAttrib() { id = 725; }

    int numStars = 5;
    int checkImageKey = -1;
    int uncheckImageKey = -1;

protected:
    void fields(Archive &archive) const override;
};

struct SliderAttrib : InputScndAttrib
{
    int barColor = argb(0, 122, 255);
    int maxValue = 100;
    int minValue = 0;
    int step = 1;
    int value = 0;

protected:
    void fields(Archive &archive) const override;
};

struct RangeSliderAttrib : LandAttrib
{
    int barColor = argb(0, 122, 255);
    int minValue = 0;
    int maxValue = 100;
    int startValue = 0;
    int endValue = 100;

protected:
    void fields(Archive &archive) const override;
};

// The record of progress bars and of the ring.
struct ProgressAttrib : LandAttrib
{
    // The three bar records repeat this colour, so a new default has to be set in each.
    int barColor = argb(0, 122, 255);
    int maxValue = 100;
    int minValue = 0;
    int step = 1;
    int value = 0;
    QString title;

protected:
    void fields(Archive &archive) const override;
};

struct ToggleSwitchAttrib : InputScndAttrib
{
    QString onValue = "Y";
    QString offValue = "N";

protected:
    void fields(Archive &archive) const override;
};

// Several kinds share the fields of a record, under class numbers of their own.
template <class Record, int classNumber, int recordNumber = classNumber + 1> struct ValueWidget : WidgetOf<Record>
{
    // Runs after the record is built, so this id replaces any it had. Slider gives 666 and, by the
    // default argument, record 667; Progress names 100 itself, as 48 + 1 would be wrong for it.
    // The base depends on a template parameter, so attrib is found only through this->.
    ValueWidget() : WidgetOf<Record>(classNumber) { this->attrib.id = recordNumber; }
};

using Slider = ValueWidget<SliderAttrib, 666>;
using VerticalSlider = ValueWidget<SliderAttrib, 708>;
using RadialSlider = ValueWidget<SliderAttrib, 710>;
using RangeSlider = ValueWidget<RangeSliderAttrib, 690>;
using VerticalRangeSlider = ValueWidget<RangeSliderAttrib, 712>;
using RadialRangeSlider = ValueWidget<RangeSliderAttrib, 714>;
using Progress = ValueWidget<ProgressAttrib, 48, 100>;
using VerticalProgress = ValueWidget<ProgressAttrib, 706>;
using RadialProgress = ValueWidget<ProgressAttrib, 692>;
using ToggleSwitch = ValueWidget<ToggleSwitchAttrib, 704>;
using RatingBar = PlainWidget<RatingBarAttrib, 724>;

WidgetList valueWidgets(); // one of each kind

} // namespace sample
