#include "foundation/text/DatePattern.h"

#include "platform/core/Device.h"

#include <unicode/gregocal.h>
#include <unicode/simpletz.h>
#include <unicode/smpdtfmt.h>

#include <limits>
#include <memory>

namespace {

icu::UnicodeString icuText(const QString &text)
{
    return icu::UnicodeString(reinterpret_cast<const char16_t *>(text.utf16()), int(text.size()));
}

icu::Locale localeOf(const QString &language)
{
    const QString name = language.isEmpty() ? plat::Device::current().language : language;
    // Digits and years stay ours in every language, since other programs read them.
    return icu::Locale((name + "@calendar=gregorian;numbers=latn").toLatin1().constData());
}

std::unique_ptr<icu::GregorianCalendar> calendarOf(int offsetFromUtc, const icu::Locale &locale, UErrorCode &status)
{
    auto calendar =
        std::make_unique<icu::GregorianCalendar>(new icu::SimpleTimeZone(offsetFromUtc * 1000, "GMT"), locale, status);
    calendar->setGregorianChange(-std::numeric_limits<double>::max(), status); // old dates as QDate counts them
    return calendar;
}

} // namespace

QString DatePattern::write(const QDateTime &date, const QString &pattern, const QString &language)
{
    if (!date.isValid())
        return {};
    UErrorCode status = U_ZERO_ERROR;
    const icu::Locale locale = localeOf(language);
    icu::SimpleDateFormat format(icuText(pattern), locale, status);
    if (U_FAILURE(status))
        return {};
    format.adoptCalendar(calendarOf(date.offsetFromUtc(), locale, status).release());
    icu::UnicodeString text;
    format.format(double(date.toMSecsSinceEpoch()), text, nullptr, status);
    return U_FAILURE(status) ? QString() : QString::fromUtf16(text.getBuffer(), text.length());
}

QDateTime DatePattern::read(const QString &text, const QString &pattern, const QString &language)
{
    UErrorCode status = U_ZERO_ERROR;
    const icu::Locale locale = localeOf(language);
    icu::SimpleDateFormat format(icuText(pattern), locale, status);
    if (U_FAILURE(status))
        return {};
    const std::unique_ptr<icu::GregorianCalendar> calendar = calendarOf(0, locale, status);
    calendar->clear();
    calendar->set(2000, UCAL_JANUARY, 1);
    calendar->setLenient(false);
    format.setLenient(false);
    icu::ParsePosition end(0);
    format.parse(icuText(text), *calendar, end);
    const double time = calendar->getTime(status);
    if (U_FAILURE(status) || end.getErrorIndex() >= 0 || end.getIndex() != text.size())
        return {};
    return QDateTime::fromMSecsSinceEpoch(qint64(time), Qt::UTC);
}
