#pragma once

#include "widgets/clock/LumoClock.h"

// A clock with hands. It goes from the start or never: scripts can only set its hands.
class AnalogClock : public LumoClock
{
    STORED_CLASS(AnalogClock, LumoClock)
public:
    void setTime(double seconds) override;
    QString getTime() const override; // the present time, whatever the hands show
    QString getContentString(bool) const override { return ""; }
    void initControl() override;
    void closeAtom() override;

private:
    QTime m_setTime; // for a face that is built anew
};
