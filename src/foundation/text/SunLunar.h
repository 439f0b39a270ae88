#pragma once

// Dates of the calendar that follows the sun, and the same days in the East Asian calendar that follows the moon too.
// Both are worked out from the courses of sun and moon. The time zone is in hours east of UTC.
class SunLunar
{
public:
    struct Day
    {
        int day = 0, month = 0, year = 0;
        bool operator==(const Day &) const = default;
    };

    static Day convertSunToLunar(const Day &sun, int timeZone); // a leap month has the number of the month before it
    static bool getLunarLeapFromSunDate(const Day &sun, int timeZone);            // the day lies in a leap month
    static Day convertLunarToSun(const Day &lunar, bool lunarLeap, int timeZone); // 0, 0, 0: no such leap month
    static int getLocalTimeZoneNumber();

    // Days are counted from 24 November 4714 B.C.
    static int jdFromDate(const Day &date);
    static Day jdToDate(int number);
};
