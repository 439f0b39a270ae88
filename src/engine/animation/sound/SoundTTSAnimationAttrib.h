#pragma once

#include "engine/animation/AnimationBaseAttrib.h"

// The text of a widget is spoken.
class SoundTTSAnimationAttrib : public AnimationBaseAttrib
{
    STORED_CLASS(SoundTTSAnimationAttrib, AnimationBaseAttrib)
public:
    void serialize(CArchiveX &archive) override;

    int nSpeech = 0;
    int nTTSVoiceIndex = 0;
    QString ttsEngineName = "";
    QString ttsEngineKey = "";
    QString ttsVoiceName = "";
    QString ttsCountryInfo = "";
};
