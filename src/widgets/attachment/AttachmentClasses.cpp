#include "widgets/attachment/AttachmentClasses.h"

#include "foundation/archive/RuntimeClasses.h"
#include "widgets/attachment/Signal.h"
#include "widgets/attachment/SignalAttrib.h"

void registerAttachmentClasses()
{
    RuntimeClasses::add<Signal>(60);
    RuntimeClasses::add<SignalAttrib>(96);
}
