#pragma once

#include "widgets/clock/LumoClockAttrib.h"

// The record of a clock with hands.
class AnalogClockAttrib : public LumoClockAttrib
{
    STORED_CLASS(AnalogClockAttrib, LumoClockAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;

    bool autoPlay() const { return m_bAutoPlay; }
    int clockImageKey() const { return m_nClockImageKey; } // of the face; -1: none

private:
    bool m_bAutoPlay = false;
    int m_nClockImageKey = -1;
};
