/*
 * Enters the shape widgets and their records in two separate registries, each class under a fixed
 * number.
 */
#include "widgets/shape/ShapeClasses.h"

#include "engine/widget/RecordClasses.h"
#include "foundation/archive/RuntimeClasses.h"
#include "widgets/shape/DecorImage.h"
#include "widgets/shape/DecorImgAttrib.h"
#include "widgets/shape/FreeLine.h"
#include "widgets/shape/RoundSquare.h"
#include "widgets/shape/Square.h"
#include "widgets/shape/SquareAttrib.h"
#include "widgets/shape/VHLine.h"

void registerShapeClasses()
{
    // Shape itself cannot be entered: its drawShape() is pure virtual, so no object of it can be
    // made.
    RuntimeClasses::add<DecorImage>(63);
    RuntimeClasses::add<FreeLine>(64);
    RuntimeClasses::add<Oval>(65);
    RuntimeClasses::add<RoundSquare>(66);
    RuntimeClasses::add<Square>(67);
    RuntimeClasses::add<VHLine>(68);
    RecordClasses::add<DecorImgAttrib>(73);
    RecordClasses::add<SquareAttrib>(75);
    // OvalAttrib and RoundSquareAttrib add no fields to SquareAttrib, yet they are classes with
    // numbers of their own.
    RecordClasses::add<OvalAttrib>(76);
    RecordClasses::add<RoundSquareAttrib>(77);
}
