#include "widgets/speech/SpeechClasses.h"

#include "foundation/archive/RuntimeClasses.h"

void registerSpeechClasses()
{
    // In the order of their numbers.
}
