#include "widgets/speech/SpeechClasses.h"

#include "engine/roles/ScriptParts.h"
#include "engine/widget/RecordClasses.h"
#include "foundation/archive/RuntimeClasses.h"
#include "widgets/speech/TranslateAudio.h"
#include "widgets/speech/VerbalSTT.h"
#include "widgets/speech/VerbalSTTAttrib.h"
#include "widgets/speech/VerbalTTS.h"
#include "widgets/speech/VerbalTTSAttrib.h"
#include "widgets/speech/VerbalTranslate.h"
#include "widgets/speech/VerbalTranslateAttrib.h"

void registerSpeechClasses()
{
    // In the order of their numbers.
    RuntimeClasses::add<VerbalSTT>(630);
    RecordClasses::add<VerbalSTTAttrib>(631);
    RuntimeClasses::add<VerbalTranslate>(632);
    RecordClasses::add<VerbalTranslateAttrib>(633);
    RuntimeClasses::add<VerbalTTS>(634);
    RecordClasses::add<VerbalTTSAttrib>(635);

    ScriptParts::instance().setLevelMeter = [](double least, double most, const std::function<void(double)> &measured) {
        TranslateAudio &meter = TranslateAudio::sharedInstance();
        meter.gate.gMin = least;
        meter.gate.gMax = most;
        meter.sendDecibel = measured;
    };
}
