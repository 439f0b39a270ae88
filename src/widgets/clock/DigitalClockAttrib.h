#pragma once

#include "widgets/clock/LumoClockAttrib.h"

// The record of a clock with digits.
class DigitalClockAttrib : public LumoClockAttrib
{
    STORED_CLASS(DigitalClockAttrib, LumoClockAttrib)
public:
    enum Kind { Clock, StopWatch, Timer };

    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;

    bool autoPlay() const { return m_bAutoPlay; }
    int functionKind() const { return m_nFunctionKind; } // one of Kind, or a number that no kind has
    double timerSeconds() const { return m_dTimerSeconds; }
    void setTimerSeconds(double seconds) { m_dTimerSeconds = seconds; }

private:
    bool m_bAutoPlay = false;
    int m_nFunctionKind = Clock;
    double m_dTimerSeconds = 0;
};
