#include "widgets/picture/PictureClasses.h"

#include "foundation/archive/RuntimeClasses.h"

void registerPictureClasses()
{
    // In the order of their numbers.
}
