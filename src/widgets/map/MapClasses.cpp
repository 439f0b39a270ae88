#include "widgets/map/MapClasses.h"

#include "foundation/archive/RuntimeClasses.h"

void registerMapClasses()
{
    // In the order of their numbers.
}
