#include "widgets/scroll/ScrollClasses.h"

#include "foundation/archive/RuntimeClasses.h"
#include "widgets/scroll/MatrixScroll.h"
#include "widgets/scroll/MatrixScrollAttrib.h"

void registerScrollClasses()
{
    // In the order of their numbers.
    RuntimeClasses::add<Scrollable>(37);
    RuntimeClasses::add<ScrollAttrib>(95);
    RuntimeClasses::add<MatrixScroll>(294);
    RuntimeClasses::add<MatrixScrollAttrib>(295);
}
