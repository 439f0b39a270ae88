#include "widgets/value/ValueClasses.h"

#include "foundation/archive/RuntimeClasses.h"

void registerValueClasses()
{
    // In the order of their numbers.
}
