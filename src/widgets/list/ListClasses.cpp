#include "widgets/list/ListClasses.h"

#include "foundation/archive/RuntimeClasses.h"

void registerListClasses()
{
    // In the order of their numbers.
}
