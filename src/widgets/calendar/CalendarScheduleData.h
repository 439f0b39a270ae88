#pragma once

#include <QString>

// A schedule as its table holds it, or a public holiday.
struct CalendarScheduleData
{
    int serialNum = 0;
    QString startDate{}; // both dates: "yyyyMMdd"
    QString endDate{};
    QString title{};      // names the schedule in scripts
    QString content{};    // the text on the schedule's bar
    QString sBackgound{}; // both colours: an ARGB number; "": the usual colour
    QString sForeground{};
    bool holiday = false;
};
