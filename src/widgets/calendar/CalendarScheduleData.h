#pragma once

#include <QString>

// A schedule as its table holds it, or a public holiday.
struct CalendarScheduleData
{
    int serialNum = 0;
    QString startDate{}; // "yyyyMMdd", like the next
    QString endDate{};
    QString title{};      // by which scripts name it
    QString content{};    // what its bar says
    QString sBackgound{}; // an ARGB number, like the next; "": the usual colour
    QString sForeground{};
    bool holiday = false;
};
