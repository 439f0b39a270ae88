#include "widgets/clock/ClockClasses.h"

#include "engine/widget/RecordClasses.h"
#include "foundation/archive/RuntimeClasses.h"
#include "widgets/clock/AnalogClock.h"
#include "widgets/clock/AnalogClockAttrib.h"
#include "widgets/clock/DigitalClock.h"
#include "widgets/clock/DigitalClockAttrib.h"

void registerClockClasses()
{
    // In the order of their numbers.
    RuntimeClasses::add<AnalogClock>(720);
    RecordClasses::add<AnalogClockAttrib>(721);
    RuntimeClasses::add<DigitalClock>(722);
    RecordClasses::add<DigitalClockAttrib>(723);
}
