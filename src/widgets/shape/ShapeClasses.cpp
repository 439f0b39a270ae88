#include "widgets/shape/ShapeClasses.h"

#include "foundation/archive/RuntimeClasses.h"
#include "widgets/shape/RoundSquare.h"
#include "widgets/shape/Square.h"
#include "widgets/shape/SquareAttrib.h"

void registerShapeClasses()
{
    RuntimeClasses::add<Oval>(65);
    RuntimeClasses::add<RoundSquare>(66);
    RuntimeClasses::add<Square>(67);
    RuntimeClasses::add<SquareAttrib>(75);
    RuntimeClasses::add<OvalAttrib>(76);
    RuntimeClasses::add<RoundSquareAttrib>(77);
}
