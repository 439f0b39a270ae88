#include "widgets/attachment/AttachmentClasses.h"

#include "foundation/archive/RuntimeClasses.h"

void registerAttachmentClasses()
{
    // In the order of their numbers.
}
