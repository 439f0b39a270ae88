#include "foundation/text/DateLib.h"

#include "foundation/text/DatePattern.h"
#include "platform/core/Device.h"

#include <algorithm>
#include <limits>

namespace {

bool isDigits(const QString &text, int length)
{
    return text.size() == length &&
           std::all_of(text.begin(), text.end(), [](QChar c) { return c >= u'0' && c <= u'9'; });
}

int number(const QString &text, int start, int length)
{
    return QStringView(text).sliced(start, length).toInt();
}

QDateTime moment(const QDate &date, const QTime &time)
{
    return date.isValid() && time.isValid() ? QDateTime(date, time, Qt::UTC) : QDateTime();
}

QDate dateAt(const QString &text, int start)
{
    return QDate(number(text, start, 4), number(text, start + 4, 2), number(text, start + 6, 2));
}

QTime timeAt(const QString &text, int start)
{
    return QTime(number(text, start, 2), number(text, start + 2, 2), number(text, start + 4, 2));
}

int cutToInt(qint64 value)
{
    return int(std::clamp<qint64>(value, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}

} // namespace

QDateTime DateLib::dateWithString(const QString &text)
{
    return isDigits(text, 8) ? moment(dateAt(text, 0), QTime(0, 0)) : QDateTime();
}

QDateTime DateLib::timeWithString(const QString &text)
{
    return isDigits(text, 6) ? moment(QDate(2000, 1, 1), timeAt(text, 0)) : QDateTime();
}

QDateTime DateLib::dateTimeWithString(const QString &text)
{
    return isDigits(text, 14) ? moment(dateAt(text, 0), timeAt(text, 8)) : QDateTime();
}

int DateLib::typeCheck(const QString &text)
{
    switch (text.size()) {
    case 8:
        return 0;
    case 14:
        return 1;
    case 6:
        return 2;
    default:
        return -1;
    }
}

QDateTime DateLib::autoConvertStringToDate(const QString &text)
{
    switch (typeCheck(text)) {
    case 0:
        return dateWithString(text);
    case 1:
        return dateTimeWithString(text);
    case 2:
        return timeWithString(text);
    default:
        return {};
    }
}

QString DateLib::stringWithDate(const QDateTime &date, const QString &format)
{
    return DatePattern::write(date.toUTC(), format);
}

QDateTime DateLib::getToday()
{
    const QDateTime now = plat::Device::now();
    return QDateTime(now.date(), now.time(), Qt::UTC);
}

QString DateLib::getCurrentDate()
{
    return plat::Device::now().toString(QStringLiteral("yyyyMMdd"));
}

QString DateLib::getCurrentTime()
{
    return plat::Device::now().toString(QStringLiteral("HHmmss"));
}

QString DateLib::getCurrentDateTime()
{
    return plat::Device::now().toString(QStringLiteral("yyyyMMddHHmmss"));
}

int DateLib::spanDaysFrom(const QDateTime &from, const QDateTime &to)
{
    const qint64 day = 24 * 60 * 60 * 1000;
    return from.isValid() && to.isValid() ? cutToInt(from.msecsTo(to) / day) : -1;
}

int DateLib::spanTimeFrom(const QDateTime &from, const QDateTime &to)
{
    return from.isValid() && to.isValid() ? cutToInt(from.msecsTo(to) / 1000) : -1;
}

QDateTime DateLib::dateByAddingDate(const QDateTime &date, int year, int month, int day)
{
    return date.addMonths(cutToInt(qint64(year) * 12 + month)).addDays(day);
}

QDateTime DateLib::timeByAddingDate(const QDateTime &date, int hour, int minute, int second)
{
    return date.addSecs(qint64(hour) * 3600 + qint64(minute) * 60 + second);
}
