#include "widgets/board/BoardClasses.h"

#include "foundation/archive/RuntimeClasses.h"

void registerBoardClasses()
{
    // In the order of their numbers.
}
