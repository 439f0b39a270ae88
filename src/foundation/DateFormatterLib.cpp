/*
 * Date and time texts by format: each method passes its own name to notBuilt and then returns a
 * null QString. Neither the value nor the format is read, and no method calls another, so the
 * order of calls does not matter.
 */
#include "foundation/DateFormatterLib.h"

#include "platform/NotBuilt.h"

QString DateFormatterLib::getStandardFormat(const QString &)
{
    notBuilt("DateFormatterLib::getStandardFormat");
    // Null and empty at once: isNull() and isEmpty() both hold, and Qt also finds it equal to "".
    return {};
}

QString DateFormatterLib::getDateValueByFormat(const QString &, const QString &)
{
    notBuilt("DateFormatterLib::getDateValueByFormat");
    return {};
}

QString DateFormatterLib::getTimeValueByFormat(const QString &, const QString &)
{
    notBuilt("DateFormatterLib::getTimeValueByFormat");
    return {};
}

QString DateFormatterLib::getDateTimeValueByFormat(const QString &, const QString &)
{
    notBuilt("DateFormatterLib::getDateTimeValueByFormat");
    return {};
}

QString DateFormatterLib::adjustDigitForDateValue(const QString &, const QString &)
{
    notBuilt("DateFormatterLib::adjustDigitForDateValue");
    // The text passed in is not handed back, so a caller that still needs it must keep its own
    // copy.
    return {};
}

QString DateFormatterLib::adjustDigitForTimeValue(const QString &, const QString &)
{
    notBuilt("DateFormatterLib::adjustDigitForTimeValue");
    return {};
}

QString DateFormatterLib::adjustDigitForDateTimeValue(const QString &, const QString &)
{
    notBuilt("DateFormatterLib::adjustDigitForDateTimeValue");
    return {};
}

QString DateFormatterLib::makeDateValueByFormat(const QString &, const QString &)
{
    notBuilt("DateFormatterLib::makeDateValueByFormat");
    return {};
}

QString DateFormatterLib::makeTimeValueByFormat(const QString &, const QString &)
{
    notBuilt("DateFormatterLib::makeTimeValueByFormat");
    return {};
}

// Const and not static, so it is called on an object.
QString DateFormatterLib::getLunarTimeValue(const QString &) const
{
    notBuilt("DateFormatterLib::getLunarTimeValue");
    return {};
}
