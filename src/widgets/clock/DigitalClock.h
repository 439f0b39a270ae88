#pragma once

#include "widgets/clock/LumoClock.h"

class DigitsView;

// A wall clock, a stopwatch or a count-down timer in seven-segment digits. The stopwatch measures time. The other two
// count how often they are drawn: each tick moves them on by a second, and so does each refresh().
class DigitalClock : public LumoClock
{
    STORED_CLASS(DigitalClock, LumoClock)
public:
    QString shownText() const;

    void start() override;
    void stop() override;
    void pause() override;
    void setTime(double seconds) override;
    QString getTime() const override;
    void setRunmode() override;
    void initControl() override;
    void closeAtom() override { pause(); }
    void drawItem() override;

private:
    int kind() const;
    void initSubControl();
    QString nextDisplayData();
    QString nextDisplayDataForTimer();
    qint64 stopWatchMilliseconds() const;
    int timerSeconds() const; // the seconds that are left

    QPointer<DigitsView> m_pDrawView, m_pBackgroundView; // belong to the control
    bool m_bStart = false;                               // stays set during a pause
    bool m_bTicking = false;
    QTime m_clockTime{0, 0};
    double m_dStopWatchSince = 0; // the start of the running measurement, by plat::Clock
    double m_dStopWatchTime = 0;  // the seconds counted before m_dStopWatchSince
    double m_dAdditionalTime = 0; // the seconds with which the next measurement begins
    int m_nTimerLeft = 0;
};
