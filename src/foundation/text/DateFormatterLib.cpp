#include "foundation/text/DateFormatterLib.h"

#include "foundation/text/DateLib.h"
#include "foundation/text/DatePattern.h"
#include "foundation/text/StringLib.h"

#include <initializer_list>
#include <utility>

namespace {

const QString s_strEnglish = QStringLiteral("en_US");
constexpr int momentLength = 14; // digits, behind which databases write parts of a second

using Replacements = std::initializer_list<std::pair<const char16_t *, const char16_t *>>;

// Makes one replacement after the other, each in the result of those before.
void replaceAll(QString &text, const Replacements &replacements)
{
    for (const auto &[before, after] : replacements)
        text.replace(QString::fromUtf16(before), QString::fromUtf16(after));
}

// A unit stands for its digits. Behind letters that stand for the same digits, as in "YYYY년", it is only a text.
void replaceUnits(QString &text)
{
    struct Unit
    {
        QChar sign;
        QStringView letters;
        const char16_t *pattern;
    };
    static constexpr Unit units[] = {{u'년', u"Yy", u"yyyy년"}, {u'월', u"M", u"MM월"}, {u'일', u"Dd", u"dd일"},
                                     {u'시', u"Hh", u"H"},      {u'분', u"m", u"m"},    {u'초', u"s", u"s"}};
    for (const Unit &unit : units) {
        for (qsizetype i = text.size() - 1; i >= 0; --i) {
            const QStringView before = QStringView(text).first(i).trimmed();
            if (text[i] == unit.sign && (before.isEmpty() || !unit.letters.contains(before.back())))
                text.replace(i, 1, QString::fromUtf16(unit.pattern));
        }
    }
}

// A field of the value, empty when the value is too short for it.
QString field(const QString &value, int start, int length)
{
    return value.size() < start + length ? QStringLiteral("") : value.mid(start, length);
}

// Today's day may be missing in the month of a value that names none: "20240231" gives "20240229".
QString withDayOfMonth(const QString &date)
{
    const QDate month = DateLib::dateWithString(date.left(6) + QStringLiteral("01")).date();
    const bool isMissing = month.isValid() && date.mid(6, 2).toInt() > month.daysInMonth();
    return isMissing ? date.left(6) + QString::number(month.daysInMonth()) + date.mid(8) : date;
}

} // namespace

QString DateFormatterLib::getStandardFormat(const QString &format)
{
    QString pattern = format;
    // Behind an hour stand minutes, not the month, and seconds may be written large, too.
    replaceAll(pattern,
               {{u"H:MM", u"H:mm"}, {u"h:MM", u"h:mm"}, {u"MM분", u"mm분"}, {u"MM 분", u"mm 분"}, {u"SS", u"ss"}});
    replaceUnits(pattern);
    replaceAll(pattern, {{u"YYYY", u"yyyy"}, {u"YY", u"yy"}, {u"DD", u"dd"}, {u"Month", u"MMMM"}, {u"Mon", u"MMM"}});
    if (pattern.contains(u"(12H)"))
        replaceAll(pattern, {{u"(12H)", u""}, {u"HH", u"H"}, {u"H", u"a hh"}});
    if (pattern.contains(u"(24H)"))
        replaceAll(pattern, {{u"hh", u"HH"}, {u"(24H)", u""}});
    // Single letters become double ones, double ones stay.
    replaceAll(pattern, {{u"HH", u"H"}, {u"H", u"HH"}, {u"hh", u"h"}, {u"h", u"hh"}, {u"AP", u"a"}});
    replaceAll(pattern, {{u"mm", u"m"}, {u"m", u"mm"}, {u"ss", u"s"}, {u"s", u"ss"}});
    return pattern;
}

QString DateFormatterLib::getDateValueByFormat(const QString &format, const QString &dateString)
{
    const QString pattern = getStandardFormat(format);
    const QString value = dateString.size() <= 7 ? adjustDigitForDateValue(dateString, pattern) : dateString;
    const QDateTime date = value.size() <= 8
                               ? DateLib::dateWithString(value)
                               : DateLib::dateTimeWithString(value.leftJustified(momentLength, u'0', true));
    const QString text = DatePattern::write(date, pattern, s_strEnglish);
    return text.isEmpty() ? makeDateValueByFormat(pattern, value) : text;
}

QString DateFormatterLib::getTimeValueByFormat(const QString &format, const QString &timeString)
{
    const QString pattern = getStandardFormat(format);
    const bool isMoment = timeString.size() >= momentLength;
    const QString value = isMoment ? timeString.left(momentLength) : adjustDigitForTimeValue(timeString, pattern);
    const QString moment = isMoment ? value : DateLib::getCurrentDate() + value;
    const QString text = DatePattern::write(DateLib::dateTimeWithString(moment), pattern);
    return text.isEmpty() ? makeTimeValueByFormat(pattern, value) : text;
}

QString DateFormatterLib::getDateTimeValueByFormat(const QString &pattern, const QString &dateString)
{
    const QString value = dateString.size() < momentLength ? adjustDigitForDateTimeValue(dateString, pattern)
                                                           : dateString.left(momentLength);
    const QString text = DatePattern::write(DateLib::dateTimeWithString(value), pattern, s_strEnglish);
    return text.isEmpty() ? makeDateValueByFormat(pattern, value) : text;
}

bool DateFormatterLib::isLongEnough(const QString &digits, bool isTime)
{
    return digits.size() >= (isTime ? 2 : 4);
}

QString DateFormatterLib::adjustDigitForDateValue(const QString &value, const QString &dateFormat)
{
    const QString today = DateLib::getCurrentDate();
    if (!isLongEnough(value, false))
        return today;
    if (value.size() >= 8)
        return value.left(8);
    if (dateFormat.contains(u'y'))
        return withDayOfMonth(value + today.mid(value.size() < 6 ? 4 : 6));
    if (value.size() >= 6)
        return value;
    // The format shows no year, but the day must exist in the one put in front.
    return (value.startsWith(u"0229") ? QStringLiteral("2000") : today.left(4)) + value;
}

QString DateFormatterLib::adjustDigitForTimeValue(const QString &value, const QString &timeFormat)
{
    const QString now = DateLib::getCurrentTime();
    if (!isLongEnough(value, true))
        return now;
    if (value.size() >= 6)
        return value.left(6);
    const bool hasHour = timeFormat.contains(u'h', Qt::CaseInsensitive);
    const int length = value.size() < 4 ? 2 : 4;
    return hasHour ? value + now.mid(length) : now.left(6 - length) + value;
}

QString DateFormatterLib::adjustDigitForDateTimeValue(const QString &value, const QString &dateFormat)
{
    if (!dateFormat.contains(u'y'))
        return QStringLiteral("");
    const QString now = DateLib::getCurrentDateTime();
    if (!isLongEnough(value, false))
        return now;
    if (value.size() >= 14)
        return value.left(14);
    const QString moment = value + now.mid(value.size() / 2 * 2);
    return value.size() < 8 ? withDayOfMonth(moment) : moment;
}

QString DateFormatterLib::makeDateValueByFormat(const QString &pattern, const QString &value)
{
    const QString year = field(value, 0, 4);
    const QString month = field(value, 4, 2);
    const QString day = field(value, 6, 2);
    QString text = pattern;
    return text.replace(QLatin1String("yyyy"), year)
        .replace(QLatin1String("yy"), year.mid(2))
        .replace(QLatin1String("MMMM"), month)
        .replace(QLatin1String("MMM"), month)
        .replace(QLatin1String("MM"), month)
        .replace(QLatin1String("dd"), day)
        .replace(QLatin1String("HH"), QLatin1String("00"))
        .replace(QLatin1String("mm"), QLatin1String("00"));
}

QString DateFormatterLib::makeTimeValueByFormat(const QString &pattern, const QString &value)
{
    const QString hour = field(value, 0, 2);
    QString text = pattern;
    return text.replace(QLatin1String("HH"), hour)
        .replace(QLatin1String("hh"), hour)
        .replace(QLatin1String("mm"), field(value, 2, 2))
        .replace(QLatin1String("ss"), value.size() < 6 ? QStringLiteral("") : value.mid(4));
}

QString DateFormatterLib::getLunarTimeValue(const QString &) const
{
    return QStringLiteral("");
}
