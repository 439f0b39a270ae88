#include "widgets/scroll/ScrollClasses.h"

#include "foundation/archive/RuntimeClasses.h"

void registerScrollClasses()
{
    // In the order of their numbers.
}
