#pragma once

#include <QDateTime>

// Writes and reads dates by the patterns that forms and scripts carry, such as "yyyy-MM-dd a hh:mm" or "eeee".
// The letters are those of Unicode's date patterns; texts in single quotes stay as they are.
class DatePattern
{
public:
    // The digits are those of the date's own time zone. Names come in the language, by default the device's.
    // Null for an invalid date or pattern.
    static QString write(const QDateTime &date, const QString &pattern, const QString &language = {});
    // A date in UTC; invalid when the text does not fit. What the pattern leaves out is 1 January 2000, 00:00:00.
    static QDateTime read(const QString &text, const QString &pattern, const QString &language = {});
};
