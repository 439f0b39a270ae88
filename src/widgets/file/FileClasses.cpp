#include "widgets/file/FileClasses.h"

#include "engine/widget/RecordClasses.h"
#include "foundation/archive/RuntimeClasses.h"
#include "widgets/file/Audio.h"
#include "widgets/file/AudioAttrib.h"
#include "widgets/file/LumoAttach.h"
#include "widgets/file/LumoAttachAttrib.h"

void registerFileClasses()
{
    // In the order of their numbers.
    RuntimeClasses::add<Audio>(281);
    RecordClasses::add<AudioAttrib>(282);
    RuntimeClasses::add<LumoAttach>(287);
    RecordClasses::add<LumoAttachAttrib>(288);
}
