#include "widgets/ebook/EBookClasses.h"

#include "foundation/archive/RuntimeClasses.h"

void registerEBookClasses()
{
    // In the order of their numbers.
}
