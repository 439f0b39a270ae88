#include "widgets/clock/ClockClasses.h"

#include "foundation/archive/RuntimeClasses.h"

void registerClockClasses()
{
    // In the order of their numbers.
}
