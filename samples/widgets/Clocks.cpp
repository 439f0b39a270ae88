/*
 * Writes the attributes of two kinds of clock, each after its base values, and lists one widget of
 * each.
 */
#include "samples/widgets/Clocks.h"

namespace sample {

void AnalogClockAttrib::fields(Archive &archive) const
{
    LandAttrib::fields(archive);
    archive.boolean(autoPlay).int32(clockImageKey);
}

void DigitalClockAttrib::fields(Archive &archive) const
{
    LandAttrib::fields(archive);
    // Both times are written whatever functionKind is.
    archive.boolean(autoPlay).int32(functionKind).int32(displayStyle).float64(timerSeconds).float64(stopWatchSeconds);
}

WidgetList clockWidgets()
{
    WidgetList all;
    all.push_back(std::make_shared<AnalogClock>());
    all.push_back(std::make_shared<DigitalClock>());
    return all;
}

} // namespace sample
