#pragma once

#include <QString>

// Display texts of dates and times, in the formats that form authors write: "년월일", "(12H)H:m", "YYYY-MM-DD".
class DateFormatterLib
{
public:
    static QString getStandardFormat(const QString &format); // the format as a pattern of DatePattern
    static QString getDateValueByFormat(const QString &format, const QString &dateString);
    static QString getTimeValueByFormat(const QString &format, const QString &timeString);
    static QString getDateTimeValueByFormat(const QString &pattern, const QString &dateString);

    // false: the digits are no date or time, such as the 0 of a number column, and would show as the present moment.
    static bool isLongEnough(const QString &digits, bool isTime);

    // Short values, completed from the present date and time.
    static QString adjustDigitForDateValue(const QString &value, const QString &dateFormat);
    static QString adjustDigitForTimeValue(const QString &value, const QString &timeFormat);
    static QString adjustDigitForDateTimeValue(const QString &value, const QString &dateFormat);

    // Digits put in place of the pattern's letters, for values that are no dates.
    static QString makeDateValueByFormat(const QString &pattern, const QString &value);
    static QString makeTimeValueByFormat(const QString &pattern, const QString &value);

    QString getLunarTimeValue(const QString &value) const; // always ""
};
