#include "foundation/text/SunLunar.h"

#include "platform/core/Device.h"

#include <QtMath>

#include <cmath>

namespace {

constexpr double monthLength = 29.530588853;    // from new moon to new moon, on average
constexpr double firstMoon = 2415021.076998695; // the new moon of 1 January 1900
constexpr int firstGregorianDay = 2299161;

int whole(double value)
{
    return int(std::floor(value));
}

double sine(double degrees)
{
    return std::sin(qDegreesToRadians(degrees));
}

// The day of new moon number k, counted from the first one of 1900.
int getNewMoonDay(double k, int timeZone)
{
    const double t = k / 1236.85, t2 = t * t, t3 = t2 * t;
    const double mean = 2415020.75933 + 29.53058868 * k + 0.0001178 * t2 - 0.000000155 * t3 +
                        0.00033 * sine(166.56 + 132.87 * t - 0.009173 * t2);
    const double sun = 359.2242 + 29.10535608 * k - 0.0000333 * t2 - 0.00000347 * t3;
    const double moon = 306.0253 + 385.81691806 * k + 0.0107306 * t2 + 0.00001236 * t3;
    const double latitude = 21.2964 + 390.67050646 * k - 0.0016528 * t2 - 0.00000239 * t3;
    const double correction =
        (0.1734 - 0.000393 * t) * sine(sun) + 0.0021 * sine(2 * sun) - 0.4068 * sine(moon) + 0.0161 * sine(2 * moon) -
        0.0004 * sine(3 * moon) + 0.0104 * sine(2 * latitude) - 0.0051 * sine(sun + moon) - 0.0074 * sine(sun - moon) +
        0.0004 * sine(2 * latitude + sun) - 0.0004 * sine(2 * latitude - sun) - 0.0006 * sine(2 * latitude + moon) +
        0.0010 * sine(2 * latitude - moon) + 0.0005 * sine(2 * moon + sun);
    const double clock = t < -11 ? 0.001 + 0.000839 * t + 0.0002261 * t2 - 0.00000845 * t3 - 0.000000081 * t * t3
                                 : -0.000278 + 0.000265 * t + 0.000262 * t2;
    return whole(mean + correction - clock + 0.5 + timeZone / 24.);
}

// In which twelfth of its way the sun stands when that day begins.
int getSunLongitude(double dayNumber, int timeZone)
{
    const double t = (dayNumber - 2451545.5 - timeZone / 24.) / 36525, t2 = t * t;
    const double anomaly = 357.52910 + 35999.05030 * t - 0.0001559 * t2 - 0.00000048 * t * t2;
    const double mean = 280.46645 + 36000.76983 * t + 0.0003032 * t2;
    const double centre = (1.914600 - 0.004817 * t - 0.000014 * t2) * sine(anomaly) +
                          (0.019993 - 0.000101 * t) * sine(2 * anomaly) + 0.000290 * sine(3 * anomaly);
    const double degrees = mean + centre;
    return whole((degrees - 360 * std::floor(degrees / 360)) / 30);
}

// The first day of the month that holds the winter solstice.
int getLunarMonth11(int year, int timeZone)
{
    const int k = whole((SunLunar::jdFromDate({31, 12, year}) - 2415021) / monthLength);
    const int newMoon = getNewMoonDay(k, timeZone);
    return getSunLongitude(newMoon, timeZone) >= 9 ? getNewMoonDay(k - 1, timeZone) : newMoon;
}

// How many months after a month 11 the leap month follows: in it the sun stays in one twelfth.
int getLeapMonthOffset(int month11, int timeZone)
{
    const int k = whole((month11 - firstMoon) / monthLength + 0.5);
    int i = 1, arc = getSunLongitude(getNewMoonDay(k + i, timeZone), timeZone), last;
    do {
        last = arc;
        ++i;
        arc = getSunLongitude(getNewMoonDay(k + i, timeZone), timeZone);
    } while (arc != last && i < 14);
    return i - 1;
}

struct LunarDay
{
    int year;       // the sun year in which the moon year ends; a moon year goes from one month 11 to the next
    int month11;    // the first day of the moon year
    bool isLong;    // the moon year has 13 months
    int monthStart; // the first day of the month that holds the day
    int diff;       // how many months after month 11 that month comes

    LunarDay(int number, int sunYear, int timeZone)
    {
        const int k = whole((number - firstMoon) / monthLength);
        monthStart = getNewMoonDay(k + 1, timeZone);
        for (int moon = k; moon >= k - 1 && monthStart > number; --moon) // the true moon may come after the mean one
            monthStart = getNewMoonDay(moon, timeZone);
        month11 = getLunarMonth11(sunYear, timeZone);
        year = month11 >= monthStart ? sunYear : sunYear + 1;
        int next = month11;
        if (month11 >= monthStart)
            month11 = getLunarMonth11(sunYear - 1, timeZone);
        else
            next = getLunarMonth11(sunYear + 1, timeZone);
        isLong = next - month11 > 365;
        diff = whole((monthStart - month11) / 29.);
    }
};

} // namespace

SunLunar::Day SunLunar::convertSunToLunar(const Day &sun, int timeZone)
{
    const int number = jdFromDate(sun);
    const LunarDay day(number, sun.year, timeZone);
    const bool isBehindLeap = day.isLong && day.diff >= getLeapMonthOffset(day.month11, timeZone);
    int month = day.diff + (isBehindLeap ? 10 : 11);
    if (month > 12)
        month -= 12;
    return {number - day.monthStart + 1, month, month >= 11 && day.diff < 4 ? day.year - 1 : day.year};
}

bool SunLunar::getLunarLeapFromSunDate(const Day &sun, int timeZone)
{
    const LunarDay day(jdFromDate(sun), sun.year, timeZone);
    return day.isLong && day.diff == getLeapMonthOffset(day.month11, timeZone);
}

SunLunar::Day SunLunar::convertLunarToSun(const Day &lunar, bool lunarLeap, int timeZone)
{
    const int year = lunar.month < 11 ? lunar.year - 1 : lunar.year;
    const int month11 = getLunarMonth11(year, timeZone);
    const int k = whole(0.5 + (month11 - firstMoon) / monthLength);
    int offset = lunar.month < 11 ? lunar.month + 1 : lunar.month - 11;
    const bool isLong = getLunarMonth11(year + 1, timeZone) - month11 > 365;
    if (!isLong && lunarLeap)
        return {};
    if (isLong) {
        const int leapOffset = getLeapMonthOffset(month11, timeZone);
        const int leapMonth = leapOffset > 1 ? leapOffset - 2 : leapOffset + 10;
        if (lunarLeap && lunar.month != (leapMonth == 0 ? 12 : leapMonth))
            return {};
        if (lunarLeap || offset >= leapOffset)
            ++offset;
    }
    return jdToDate(getNewMoonDay(k + offset, timeZone) + lunar.day - 1);
}

int SunLunar::getLocalTimeZoneNumber()
{
    return plat::Device::now().offsetFromUtc() / 3600;
}

// Days before 15 October 1582 are those of the Julian calendar.
int SunLunar::jdFromDate(const Day &date)
{
    const int late = date.month < 3 ? 1 : 0; // January and February count to the year before
    const int year = date.year + 4800 - late;
    const int days = date.day + (153 * (date.month + 12 * late - 3) + 2) / 5 + 365 * year + year / 4;
    const int number = days - year / 100 + year / 400 - 32045;
    return number < firstGregorianDay ? days - 32083 : number;
}

SunLunar::Day SunLunar::jdToDate(int number)
{
    const int centuries = number < firstGregorianDay ? 0 : (4 * (number + 32044) + 3) / 146097;
    const int rest = number < firstGregorianDay ? number + 32082 : number + 32044 - 146097 * centuries / 4;
    const int year = (4 * rest + 3) / 1461;
    const int day = rest - 1461 * year / 4;
    const int month = (5 * day + 2) / 153;
    return {day - (153 * month + 2) / 5 + 1, month + 3 - 12 * (month / 10), 100 * centuries + year - 4800 + month / 10};
}
