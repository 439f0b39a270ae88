/*
 * Builds a form with range sliders for weight, height and hours, a single-value slider for damp,
 * and three progress displays of one count. limitsForm() passes each widget's attributes to one of
 * the two helpers and adds a script. Labels that depend on a value start empty, and the script's
 * show() fills them.
 */
#include "samples/deliveries/Limits.h"

#include "samples/widgets/Values.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

constexpr int orange = argb(240, 140, 30), green = argb(52, 199, 89);

// Calls pass the maximum first and then the two ends within it, as in 1000, 200, 800 for the
// weight. Bar, back and fore share one colour.
void setRange(RangeSliderAttrib &slider, int maximum, int start, int end, int colour)
{
    slider.maxValue = maximum;
    slider.startValue = start;
    slider.endValue = end;
    slider.barColor = slider.backColor = slider.foreColor = colour;
}

// Shared by BAR, COLUMN and RING, so that they start alike at 3 of 8. The script has the 8 written
// into its text, so a new maximum has to be changed there too.
void setChecks(ProgressAttrib &progress)
{
    progress.maxValue = 8;
    progress.value = 3;
    progress.barColor = green;
    progress.borderColor = argb(229, 229, 234);
}

} // namespace

Form limitsForm()
{
    Form form = titledForm("Limits");

    addText(form, "ALLOWED", "", {20, 92, 440, 40});
    setRange(form.add<RangeSlider>("WEIGHT", {20, 136, 440, 50}).attrib, 1000, 200, 800, AccentColor);
    setRange(form.add<VerticalRangeSlider>("HEIGHT", {30, 220, 50, 180}).attrib, 200, 20, 150, AccentColor);
    addText(form, "HEIGHT_LABEL", "Height", {10, 404, 90, 40});
    setRange(form.add<RadialRangeSlider>("HOURS", {100, 220, 180, 180}).attrib, 24, 6, 16, orange);
    addText(form, "HOURS_LABEL", "", {100, 404, 180, 40});
    form.add<RadialSlider>("DAMP", {290, 220, 180, 180}).attrib.backColor = AccentColor;
    addText(form, "DAMP_LABEL", "", {290, 404, 180, 40});

    addText(form, "CHECKED", "", {20, 480, 440, 40});
    auto &bar = form.add<Progress>("BAR", {20, 524, 440, 44}).attrib;
    setChecks(bar);
    bar.title = "Today";
    setChecks(form.add<VerticalProgress>("COLUMN", {90, 594, 80, 170}).attrib);
    setChecks(form.add<RadialProgress>("RING", {240, 594, 170, 170}).attrib);
    addButton(form, "Next", "NEXT", gridCell(1, 800, 60), ActionAttrib::Plain);

    // show() comes last in each handler because it copies the values as they stand at that moment.
    // Only BAR is read for CHECKED, so NEXT makes the same call on all three displays.
    form.script.text = R"(
        function show() {
            ALLOWED.value = "Weight: " & WEIGHT.721 & " to " & WEIGHT.722 & " kg";
            HOURS_LABEL.value = "Open " & HOURS.721 & " to " & HOURS.722;
            DAMP_LABEL.value = "Damp " & DAMP.value & " %";
            CHECKED.value = BAR.value & " of 8 checks done";
        }
        on open() { HOURS.232 = 24; HOURS.721 = 6; DAMP.485 = 60; show(); } // rings begin with all of 0 to 100
        on WEIGHT.98() { show(); }
        on HOURS.98() { show(); }
        on DAMP.98() { show(); }
        on NEXT.click() { BAR.467(); COLUMN.467(); RING.467(); show(); }
    )";
    return form;
}

} // namespace sample
