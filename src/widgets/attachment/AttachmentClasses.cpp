#include "widgets/attachment/AttachmentClasses.h"

#include "engine/widget/RecordClasses.h"
#include "foundation/archive/RuntimeClasses.h"
#include "widgets/attachment/Signal.h"
#include "widgets/attachment/SignalAttrib.h"

void registerAttachmentClasses()
{
    RuntimeClasses::add<Signal>(60);
    RecordClasses::add<SignalAttrib>(96);
}
