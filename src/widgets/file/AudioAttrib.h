#pragma once

#include "engine/widget/bases/InputScndAttrib.h"

// The record of the voice recorder.
class AudioAttrib : public InputScndAttrib
{
    STORED_CLASS(AudioAttrib, InputScndAttrib)
public:
    void serialize(CArchiveX &archive) override;

    int sampleRate() const; // a second

private:
    int m_nRecordQuality = 0;
};
