#include "foundation/values/LeadingNumber.h"

#include <algorithm>
#include <iterator>
#include <limits>

namespace {

bool isDigit(QChar c)
{
    // QChar::isDigit() would also take digits of other scripts, for which subtracting "0" gives no
    // value from 0 to 9.
    return c >= u'0' && c <= u'9';
}

qsizetype digitsFrom(QStringView text, qsizetype start)
{
    qsizetype end = start;
    while (end < text.size() && isDigit(text[end]))
        ++end;
    return end;
}

} // namespace

LeadingNumber::LeadingNumber(QStringView text)
{
    qsizetype start = 0;
    while (start < text.size() && text[start].isSpace())
        ++start;
    qsizetype at = start;
    if (at < text.size() && (text[at] == u'-' || text[at] == u'+'))
        isNegative = text[at++] == u'-';

    qsizetype end = digitsFrom(text, at);
    whole = text.sliced(at, end - at);
    if (end < text.size() && text[end] == u'.') {
        const qsizetype point = end + 1;
        const qsizetype fractionEnd = digitsFrom(text, point);
        fraction = text.sliced(point, fractionEnd - point);
        // "5." and ".5" are numbers, a point alone is none.
        if (!whole.isEmpty() || !fraction.isEmpty())
            end = fractionEnd;
    }
    if (!isFound())
        return;

    if (end < text.size() && (text[end] == u'e' || text[end] == u'E')) {
        qsizetype power = end + 1;
        const bool isSmall = power < text.size() && text[power] == u'-';
        if (power < text.size() && (text[power] == u'-' || text[power] == u'+'))
            ++power;
        const qsizetype powerEnd = digitsFrom(text, power);
        // The cap keeps a long exponent from overflowing an int.
        for (qsizetype i = power; i < powerEnd; ++i)
            exponent = std::min(exponent * 10 + (text[i].unicode() - u'0'), 100000);
        if (isSmall)
            exponent = -exponent;
        // An "e" without digits behind it is no exponent: "12em" gives 12, and `all` ends before
        // the "e".
        if (powerEnd > power)
            end = powerEnd;
    }
    all = text.sliced(start, end - start);
}

int LeadingNumber::toInt() const
{
    return int(std::clamp<qint64>(toInt64(), std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}

qint64 LeadingNumber::toInt64() const
{
    const qint64 least = std::numeric_limits<qint64>::min();
    qint64 value = 0; // counted below 0, where one number more fits
    for (const QChar c : whole) {
        const int digit = c.unicode() - u'0';
        // Asks whether value * 10 - digit would fall below the least number, without computing it.
        // The division rounds towards 0: after 922337203685477580 an 8 still fits, a 9 does not.
        if (value < (least + digit) / 10)
            return isNegative ? least : std::numeric_limits<qint64>::max();
        value = value * 10 - digit;
    }
    if (isNegative)
        return value;
    // The least number has no positive counterpart, so the largest one stands in.
    return value == least ? std::numeric_limits<qint64>::max() : -value;
}

double LeadingNumber::toDouble() const
{
    if (!isFound())
        return 0;
    constexpr double powers[] = {1e0, 1e1, 1e2, 1e3, 1e4, 1e5, 1e6, 1e7, 1e8, 1e9, 1e10, 1e11, 1e12, 1e13, 1e14, 1e15};
    // An exponent or 16 digits and more take the long way. This also keeps the index into `powers`
    // within the table.
    if (exponent != 0 || whole.size() + fraction.size() >= qsizetype(std::size(powers)))
        return all.toDouble();
    // Up to 15 digits are exact in a double, and one division rounds as toDouble() would, in a third of the time.
    double digits = 0;
    for (const QStringView part : {whole, fraction}) {
        for (const QChar c : part)
            digits = digits * 10 + (c.unicode() - u'0');
    }
    // "12.50" is counted as 1250 and divided by 100.
    const double value = digits / powers[fraction.size()];
    return isNegative ? -value : value;
}
