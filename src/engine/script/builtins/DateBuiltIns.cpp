/*
 * Answers the date and time calls of scripts, which reach the raw_ functions by the numbers in
 * s_builtIns. Argument 1 is often a DateKind that picks the pattern or the sum; texts are parsed
 * through DateLib, moved or compared, and written to value with the script's separator. In the
 * calculations an unreadable date leaves an empty value and still returns Done, while too few
 * arguments give BadArguments. Only the stopwatch keeps anything between calls, and it lives in
 * the FuncServer.
 */
#include "engine/app/AppSetting.h"
#include "engine/data/database/DataSourceInfo.h"
#include "engine/data/database/DbHandler.h"
#include "engine/data/sql/DbLib.h"
#include "engine/script/builtins/BuiltIns.h"
#include "engine/script/builtins/TimeCheck.h"
#include "engine/script/objects/FuncServer.h"
#include "foundation/text/DateLib.h"
#include "foundation/text/DatePattern.h"
#include "foundation/text/StringLib.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/Kiss.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"

#include <QTimeZone>

namespace {

// What a script asks for
enum DateKind {
    WholeDate = 1029,
    Year = 1030,
    Month = 1031,
    Day = 1032,
    Weekday = 1033,
    WholeTime = 1034,
    Hours = 1035,
    Minutes = 1036,
    Seconds = 1037,
    Milliseconds = 1038,
    DaySpan = 1039,
    TimeSpan = 1040,
    DateTime = 1041,
    DateTimeSpan = 1042,
    StartWatch = 1051,
    TimeToSeconds = 1337,
    SecondsToTime = 1338,
};

// Kept as single fields so that a script's separator can go between them: "." gives "yyyy.MM.dd",
// an empty one "yyyyMMdd".
const QStringList s_dateFields{"yyyy", "MM", "dd"};
const QStringList s_timeFields{"HH", "mm", "ss"};

// Callers return this result directly, so the user sees the alert and the script machine gets
// BadDate from one place.
ScriptResult refuseDate(const FuncServer &server)
{
    server.showAlertMessage(plat::Bundle::text("Invalid DateType"));
    return ScriptResult::BadDate;
}

// Sets the digits behind today's date and parses both as one moment. Callers therefore fill a time
// up to six digits first, and test the result when the digits came from a script.
QDateTime todayAt(const QString &time)
{
    return DateLib::dateTimeWithString(DateLib::getCurrentDate() + time);
}

// Each number with two digits at least, as "01:02" or "00:-30".
QString joined(std::initializer_list<int> numbers, const QString &separator)
{
    QStringList texts;
    for (const int number : numbers)
        texts.append(QString::asprintf("%02d", number));
    return texts.join(separator);
}

ScriptResult raw_CurrentDate(FuncServer &, int, const CVarArrayX &args, VariantX &value)
{
    // Only WholeDate uses the separator, which is optional since the table demands one argument. A
    // kind that is not listed yields an empty pattern.
    const QHash<int, QString> patterns{{WholeDate, s_dateFields.join(args[2].toStringX())},
                                       {Year, "yyyy"},
                                       {Month, "MM"},
                                       {Day, "dd"},
                                       {Weekday, "eeee"}};
    value = DateLib::stringWithDate(DateLib::getToday(), patterns.value(args[1].toInt()));
    return ScriptResult::Done;
}

ScriptResult raw_CurrentTime(FuncServer &, int, const CVarArrayX &args, VariantX &value)
{
    const QHash<int, QString> patterns{
        {WholeTime, s_timeFields.join(args[2].toStringX())}, {Hours, "HH"}, {Minutes, "mm"}, {Seconds, "ss"}};
    const QDateTime today = DateLib::getToday();
    // No pattern is used here, so the number has no leading zeros: 7 milliseconds give "7", not
    // "007".
    if (args[1].toInt() == Milliseconds)
        value = QString::number(today.time().msec());
    else
        value = DateLib::stringWithDate(today, patterns.value(args[1].toInt()));
    return ScriptResult::Done;
}

// The operand is "years/months/days", of which the front ones may be missing.
QDateTime dateAfter(const QDateTime &date, const QString &operand)
{
    const QStringList parts = operand.split('/');
    // Counts places from the end, so "5" is five days and "1/2" is one month and two days. For a
    // missing front part the index is negative, and value() answers with an empty text instead of
    // failing.
    const auto partFromEnd = [&parts](qsizetype place) { return Kiss::toInt32(parts.value(parts.size() - place)); };
    return DateLib::dateByAddingDate(date, partFromEnd(3), partFromEnd(2), partFromEnd(1));
}

ScriptResult raw_CalcDate(FuncServer &, int, const CVarArrayX &args, VariantX &value)
{
    const int kind = args[1].toInt();
    // The table lets two arguments through because Weekday can do without an operand; the other
    // kinds need one, so they are checked here.
    if (args.argCount() < (kind == Weekday ? 2 : 3))
        return ScriptResult::BadArguments;
    // Set before the checks, so an unreadable date, an unreadable end or an unknown kind yields an
    // empty text and not an old value.
    value = QString();
    const QDateTime date = DateLib::autoConvertStringToDate(args[2].toStringX());
    const QString operand = args[3].toStringX();
    if (!date.isValid())
        return ScriptResult::Done;
    if (kind == WholeDate) {
        value = DateLib::stringWithDate(dateAfter(date, operand), s_dateFields.join(args[4].toStringX()));
    } else if (kind == Weekday) {
        value = DateLib::stringWithDate(dateAfter(date, operand), "eeee");
    } else if (kind == DaySpan) {
        if (const QDateTime end = DateLib::autoConvertStringToDate(operand); end.isValid())
            value = DateLib::spanDaysFrom(date, end);
    }
    return ScriptResult::Done;
}

// Does the sum for raw_CalcTime, which has already checked base and taken the sign off the
// operand. The sign works only through number(), so it moves a time back or forth but has no
// effect on the two spans, where the operand is a moment. A kind or operand length that fits no
// branch gives an empty text.
QString calculatedTime(int kind, const QDateTime &base, const QString &operand, int sign, const QString &separator)
{
    // The sign goes to each part: "-0130" arrives as "0130" with sign -1 and becomes -1 hour and
    // -30 minutes.
    const auto number = [&](int start, int length) { return sign * Kiss::toInt32(operand.mid(start, length)); };
    const bool isTime = operand.size() == 4 || operand.size() == 6;
    const bool hasSeconds = operand.size() == 6;
    if (kind == WholeTime && isTime) {
        const QDateTime time = DateLib::timeByAddingDate(base, number(0, 2), number(2, 2), number(4, 2));
        // The result is as fine as the operand: four digits give hours and minutes, six add the
        // seconds.
        return DateLib::stringWithDate(time, s_timeFields.first(hasSeconds ? 3 : 2).join(separator));
    }
    if (kind == TimeSpan && isTime) {
        const QDateTime end = todayAt(hasSeconds ? operand : operand + "00");
        if (!end.isValid())
            return {};
        // Division and remainder both round towards zero, so all parts of a negative span carry
        // the minus: -5400 seconds become -1 and -30, while 5400 become "01" and "30".
        const int span = DateLib::spanTimeFrom(base, end);
        return hasSeconds ? joined({span / 3600, span % 3600 / 60, span % 60}, separator)
                          : joined({span / 3600, span % 3600 / 60}, separator);
    }
    if (kind == DateTime) {
        // Here the operand holds amounts in 14 digits, four for the years and two for each other
        // part: "00000001023000" adds 1 day, 2 hours and 30 minutes. The date part is added first
        // and the time part to its result.
        const QDateTime date = DateLib::dateByAddingDate(base, number(0, 4), number(4, 2), number(6, 2));
        const QDateTime time = DateLib::timeByAddingDate(date, number(8, 2), number(10, 2), number(12, 2));
        return DateLib::stringWithDate(time, (s_dateFields + s_timeFields).join(separator));
    }
    if (kind == DateTimeSpan) {
        const QDateTime end = DateLib::dateTimeWithString(operand);
        if (!end.isValid())
            return {};
        const int days = DateLib::spanDaysFrom(base, end);
        // Measured from base after moving it on by the whole days, so that days and rest together
        // make up the gap. A rest of 11700 seconds becomes 3 hours, 15 minutes and 0 seconds.
        const int rest = int(base.addDays(days).secsTo(end));
        return joined({days, rest / 3600, rest % 3600 / 60, rest % 60}, separator);
    }
    return {};
}

ScriptResult raw_CalcTime(FuncServer &, int, const CVarArrayX &args, VariantX &value)
{
    const int kind = args[1].toInt();
    QString base = args[2].toStringX();
    QString operand = args[3].toStringX();
    if (operand.isEmpty())
        return ScriptResult::BadArguments;
    const int sign = operand.startsWith('-') ? -1 : 1;
    // This remove() takes out every occurrence of the character, not just the leading one.
    if (operand.startsWith('-') || operand.startsWith('+'))
        operand.remove(operand[0]);

    // Four digits are hours and minutes. With "00" added they count as a time of today below; any
    // other length is parsed as a full date and time.
    if (base.size() == 4)
        base += "00";
    const QDateTime start = base.size() == 6 ? todayAt(base) : DateLib::dateTimeWithString(base);
    // calculatedTime cuts 14 digits out of the operand for this kind. An unreadable start is not
    // refused here but gives an empty value.
    if (start.isValid() && kind == DateTime && operand.size() < 14)
        return ScriptResult::BadArguments;
    value = start.isValid() ? calculatedTime(kind, start, operand, sign, args[4].toStringX()) : QString();
    return ScriptResult::Done;
}

ScriptResult raw_TimeCheck(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    // The watch belongs to the server, so it outlasts this call. Starting again replaces it,
    // stopping leaves it in place for another reading, and stopping before the first start gives
    // an empty text.
    auto &watch = server.state<std::optional<TimeCheck>>();
    value = QString();
    if (args[1].toInt() == StartWatch)
        watch.emplace().start();
    else if (watch)
        value = watch->stop(args[2].toStringX());
    return ScriptResult::Done;
}

ScriptResult raw_CheckVaildDate(FuncServer &, int, const CVarArrayX &args, VariantX &value)
{
    value = DateLib::dateWithString(args[1].toStringX()).isValid();
    return ScriptResult::Done;
}

// "093000" or "09:30:00"
ScriptResult raw_CheckValidTime(FuncServer &, int, const CVarArrayX &args, VariantX &value)
{
    QString time = args[1].toStringX();
    // Sorts out texts too short for six digits, so "09:30" is a bad argument and not merely an
    // invalid time.
    if (time.size() <= 5)
        return ScriptResult::BadArguments;
    if (time.size() == 8) {
        const QStringList parts = time.split(':');
        if (parts.size() < 3)
            return ScriptResult::BadArguments;
        time = parts[0] + parts[1] + parts[2];
    }
    value = DateLib::timeWithString(time).isValid();
    return ScriptResult::Done;
}

ScriptResult raw_DateTypeReplace(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    QString text = args[1].toStringX();
    // Eight characters are taken as a bare date and stay untouched. Other texts lose all but their
    // digits, so "2024-03-05" becomes "20240305" and is read as a date, while one with a time
    // keeps 14 digits and is read as date and time.
    if (text.size() != 8)
        text.removeIf([](QChar c) { return c < u'0' || c > u'9'; });
    const QDateTime date = text.size() == 8 ? DateLib::dateWithString(text) : DateLib::dateTimeWithString(text);
    // A refused text still comes back in value, reduced to its digits, along with the alert.
    value = date.isValid() ? DateLib::stringWithDate(date, args[2].toStringX()) : text;
    return date.isValid() ? ScriptResult::Done : refuseDate(server);
}

// The clock of a database server answers in the style of its kind. Only the digits count, whatever its time zone.
QDateTime readServerTime(const QString &text, int dbKind)
{
    const QString seconds = "yyyy-MM-dd HH:mm:ss";
    const QString milliseconds = "yyyy-MM-dd HH:mm:ss.SSS";
    switch (dbKind) {
    case DataSourceInfo::MsSql:
        return DatePattern::read(text, milliseconds);
    case DataSourceInfo::MySql:
        // The pattern for seconds fills exactly 19 characters, so a longer text must carry a
        // fraction.
        return DatePattern::read(text, text.size() > 19 ? milliseconds : seconds);
    case DataSourceInfo::Sqlite: {
        const QDateTime time = DatePattern::read(text, seconds);
        // Keeps the digits as read and only attaches the device's time zone, without converting
        // the hours.
        return QDateTime(time.date(), time.time(), plat::Device::now().timeZone());
    }
    default:
        return {};
    }
}

ScriptResult raw_GetServerDateTime(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    AppSetting *setting = server.appSetting();
    DataSourceInfo *source = setting ? setting->getDataSourceInfoWithDBIndex(0) : nullptr;
    // Without a data source value stays untouched, and the call still counts as done.
    if (!source)
        return ScriptResult::Done;
    // A file of the device need not have the table that all servers have, and can do without.
    const QString from = source->isLocalDb() ? "" : " FROM _OWNER_QOR_DEP";
    const QString query = DbLib::getDbmsQuery("SELECT [SYSDATE]" + from, *source, setting);
    const QString text = DbHandler(setting).openScalar(query, *source, RequestInfo());
    const QDateTime time = readServerTime(text, source->getDbKind());
    // An answer that no pattern could read, also from another kind of database, goes to the script
    // as the server wrote it.
    value = time.isValid() ? DatePattern::write(time, args[1].toStringX()) : text;
    return ScriptResult::Done;
}

ScriptResult raw_TimeConvert(FuncServer &server, int, const CVarArrayX &args, VariantX &value)
{
    const QDateTime midnight = todayAt("000000");
    if (args[1].toInt() == SecondsToTime) {
        // Only the time fields are written, so 3661 gives "01:01:01" and days do not show.
        const QDateTime time = DateLib::timeByAddingDate(midnight, 0, 0, args[2].toInt());
        value = DateLib::stringWithDate(time, s_timeFields.join(':'));
    } else if (args[1].toInt() == TimeToSeconds) {
        const QStringList parts = args[2].toStringX().split(':');
        QString digits;
        for (const QString &part : parts)
            digits += part.size() == 1 ? '0' + part : part;
        // Joined digits no longer show where a part was missing, so exactly three parts, none
        // empty, are demanded before they are used.
        const bool isComplete = parts.size() == 3 && !parts.contains("");
        const QDateTime time = isComplete ? todayAt(digits) : QDateTime();
        if (!time.isValid())
            return refuseDate(server);
        value = QString::number(DateLib::spanTimeFrom(midnight, time));
    }
    return ScriptResult::Done;
}

// Dates and times as digit texts.
const BuiltIns s_builtIns{
    {5, "CurrentDate", 106, 1, raw_CurrentDate},
    {6, "CurrentTime", 107, 1, raw_CurrentTime},
    {7, "CalcDate", 108, 2, raw_CalcDate},
    {8, "CalcTime", 109, 3, raw_CalcTime},
    {17, "TimeCheck", 118, 1, raw_TimeCheck},
    {54, "CheckVaildDate", 155, 1, raw_CheckVaildDate},
    {55, "CheckValidTime", 156, 1, raw_CheckValidTime},
    {57, "DateTypeReplace", 158, 2, raw_DateTypeReplace},
    {58, "GetServerDateTime", 159, 1, raw_GetServerDateTime},
    {59, "TimeConvert", 160, 2, raw_TimeConvert},
};

} // namespace
