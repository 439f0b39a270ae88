#pragma once

#include <QDateTime>

// Dates as the fixed digit texts "yyyyMMdd", "HHmmss" and "yyyyMMddHHmmss", and sums with dates.
// A QDateTime here shows the digits of the text in UTC; an invalid one stands for no date.
class DateLib
{
public:
    static QDateTime dateWithString(const QString &text);
    static QDateTime timeWithString(const QString &text);
    static QDateTime dateTimeWithString(const QString &text);
    static int typeCheck(const QString &text); // 0 date, 1 date and time, 2 time, -1 none of them
    static QDateTime autoConvertStringToDate(const QString &text);
    static QString stringWithDate(const QDateTime &date, const QString &format);

    static QDateTime getToday(); // the digits of the local clock, in UTC
    static QString getCurrentDate();
    static QString getCurrentTime();
    static QString getCurrentDateTime();

    static int spanDaysFrom(const QDateTime &from, const QDateTime &to);
    static int spanTimeFrom(const QDateTime &from, const QDateTime &to); // in seconds
    static QDateTime dateByAddingDate(const QDateTime &date, int year, int month, int day);
    static QDateTime timeByAddingDate(const QDateTime &date, int hour, int minute, int second);
};
