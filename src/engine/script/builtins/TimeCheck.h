#pragma once

#include <QDateTime>

// The stopwatch of scripts.
class TimeCheck
{
public:
    void start();
    QString stop(const QString &label) const; // a report of start, end and time between; may be asked again

private:
    QDateTime m_startTime;
};
