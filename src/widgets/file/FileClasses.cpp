#include "widgets/file/FileClasses.h"

#include "foundation/archive/RuntimeClasses.h"

void registerFileClasses()
{
    // In the order of their numbers.
}
