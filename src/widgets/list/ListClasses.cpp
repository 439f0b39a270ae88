#include "widgets/list/ListClasses.h"

#include "foundation/archive/RuntimeClasses.h"
#include "widgets/list/base/BrowseAtom.h"

void registerListClasses()
{
    // In the order of their numbers.
    RuntimeClasses::add<BrowseAtom>(118);
}
