#pragma once

#include "engine/roles/AnimationVoice.h"
#include "engine/widget/bases/LookAttrib.h"

// The record of a voice widget.
class EBookVoiceAttrib : public LookAttrib
{
    STORED_CLASS(EBookVoiceAttrib, LookAttrib)
public:
    void serialize(CArchiveX &archive) override;

    AnimationVoice::Source source;

    // Only read and kept
    bool bVoiceType = false;
    bool bAtomStart = false;
    QString voiceMessage = "";
    int nVoiceRate = 0;
};
