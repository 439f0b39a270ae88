/*
 * Conversions between dates and texts, and sums with dates; each passes its name to notBuilt and
 * then returns a default. Dates come back invalid, texts null and numbers 0. The clock is not
 * read, so the methods for the current day and time give the same as the rest.
 */
#include "foundation/DateLib.h"

#include "platform/NotBuilt.h"

QDateTime DateLib::dateWithString(const QString &)
{
    notBuilt("DateLib::dateWithString");
    // Check isValid() before using the result: an invalid QDateTime formats to an empty text.
    return {};
}

QDateTime DateLib::timeWithString(const QString &)
{
    notBuilt("DateLib::timeWithString");
    return {};
}

QDateTime DateLib::dateTimeWithString(const QString &)
{
    notBuilt("DateLib::dateTimeWithString");
    return {};
}

int DateLib::typeCheck(const QString &)
{
    notBuilt("DateLib::typeCheck");
    return {};
}

QDateTime DateLib::autoConvertStringToDate(const QString &)
{
    notBuilt("DateLib::autoConvertStringToDate");
    return {};
}

QString DateLib::stringWithDate(const QDateTime &, const QString &)
{
    notBuilt("DateLib::stringWithDate");
    return {};
}

QDateTime DateLib::getToday()
{
    notBuilt("DateLib::getToday");
    return {};
}

QString DateLib::getCurrentDate()
{
    notBuilt("DateLib::getCurrentDate");
    return {};
}

QString DateLib::getCurrentTime()
{
    notBuilt("DateLib::getCurrentTime");
    return {};
}

QString DateLib::getCurrentDateTime()
{
    notBuilt("DateLib::getCurrentDateTime");
    return {};
}

int DateLib::spanDaysFrom(const QDateTime &, const QDateTime &)
{
    notBuilt("DateLib::spanDaysFrom");
    // 0 for any pair of dates, also for two that are far apart.
    return {};
}

int DateLib::spanTimeFrom(const QDateTime &, const QDateTime &)
{
    notBuilt("DateLib::spanTimeFrom");
    return {};
}

QDateTime DateLib::dateByAddingDate(const QDateTime &, int, int, int)
{
    notBuilt("DateLib::dateByAddingDate");
    // Invalid, and not the date that was passed in.
    return {};
}

QDateTime DateLib::timeByAddingDate(const QDateTime &, int, int, int)
{
    notBuilt("DateLib::timeByAddingDate");
    return {};
}
