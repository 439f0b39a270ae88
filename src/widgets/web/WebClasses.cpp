#include "widgets/web/WebClasses.h"

#include "foundation/archive/RuntimeClasses.h"

void registerWebClasses()
{
    // In the order of their numbers.
}
