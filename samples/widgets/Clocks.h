/*
 * Holds the settings of an analog and a digital clock, which fields() writes to the archive; the
 * widget types join them with their class numbers.
 */
#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/clock/.
namespace sample {

struct AnalogClockAttrib : LandAttrib
{
    AnalogClockAttrib() { id = 721; }

    bool autoPlay = false;
    int clockImageKey = -1;

protected:
    void fields(Archive &archive) const override;
};

using AnalogClock = PlainWidget<AnalogClockAttrib, 720>;

struct DigitalClockAttrib : LandAttrib
{
    // Written as a number, so the order counts: Clock is 0, StopWatch 1 and Timer 2.
    enum Kind { Clock, StopWatch, Timer };

    DigitalClockAttrib() { id = 723; }

    bool autoPlay = false;
    int functionKind = Clock;
    int displayStyle = 0;
    double timerSeconds = 0;
    double stopWatchSeconds = 0;

protected:
    void fields(Archive &archive) const override;
};

using DigitalClock = PlainWidget<DigitalClockAttrib, 722>;

WidgetList clockWidgets(); // one of each kind

} // namespace sample
