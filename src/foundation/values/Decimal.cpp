/*
 * Keeps a number as decimal digits in a text, so rounding works on the digits and not on a binary
 * fraction. The constructors and rounded() leave one form: no exponent, no needless zeros and no
 * "-0"; an empty text means not a number. Conversions to whole numbers go through LeadingNumber,
 * which drops the fraction. Code that writes m_strDigits must keep this form, as rounded() and
 * toString() count its digits.
 */
#include "foundation/values/Decimal.h"

#include "foundation/values/LeadingNumber.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

const int s_nMostDigits = 340; // more than the largest and the smallest double have

// "-012.50" gives "-12.5", "-0.0" gives "0".
QString plain(bool isNegative, QStringView whole, QStringView fraction)
{
    while (whole.startsWith(u'0'))
        whole = whole.mid(1);
    while (fraction.endsWith(u'0'))
        fraction.chop(1);
    if (whole.isEmpty() && fraction.isEmpty())
        return QStringLiteral("0");
    QString digits = isNegative ? QStringLiteral("-") : QString();
    digits += whole.isEmpty() ? QStringView(u"0") : whole;
    if (!fraction.isEmpty()) {
        digits += u'.';
        digits += fraction;
    }
    return digits;
}

// Counts the number in the digits up by one: "199" gives "200", "99" gives "100", "" gives "1".
void countUp(QString &digits)
{
    for (qsizetype i = digits.size() - 1; i >= 0; --i) {
        if (digits[i] != u'9') {
            digits[i] = QChar(digits[i].unicode() + 1);
            return;
        }
        digits[i] = u'0';
    }
    digits.prepend(u'1');
}

} // namespace

Decimal::Decimal(double value)
{
    // NaN and the infinities leave the digits empty and so become not a number.
    if (std::isfinite(value))
        *this = Decimal(QString::number(value, 'g', QLocale::FloatingPointShortest));
}

Decimal::Decimal(const QString &text)
{
    const LeadingNumber number(text);
    if (!number.isFound())
        return;
    // The place of the decimal point, counted from the first digit. "1.5e-3" has the digits "15"
    // and the point at -2; two zeros go in front and the result is "0.0015".
    const qsizetype point = number.whole.size() + number.exponent;
    QString digits = number.whole.toString();
    digits += number.fraction;
    // Bounds the zeros that an exponent can ask for. "1e400" becomes not a number, "1e-400"
    // becomes 0, and "0e400" is still 0.
    if (point > s_nMostDigits || point < -s_nMostDigits) {
        // The number is too large, or too small to differ from 0.
        const bool isZero = std::all_of(digits.begin(), digits.end(), [](QChar c) { return c == u'0'; });
        if (isZero || point < 0)
            m_strDigits = QStringLiteral("0");
        return;
    }
    if (point < 0)
        digits.prepend(QString(-point, u'0'));
    else if (point > digits.size())
        digits.append(QString(point - digits.size(), u'0'));
    const qsizetype whole = std::max<qsizetype>(point, 0);
    m_strDigits = plain(number.isNegative, QStringView(digits).left(whole), QStringView(digits).mid(whole));
}

int Decimal::toInt() const
{
    return LeadingNumber(m_strDigits).toInt();
}

qint64 Decimal::toInt64() const
{
    return LeadingNumber(m_strDigits).toInt64();
}

double Decimal::toDouble() const
{
    // An empty text would convert to 0, so NaN has to be given explicitly.
    return isNumber() ? m_strDigits.toDouble() : std::numeric_limits<double>::quiet_NaN();
}

QString Decimal::toString() const
{
    return isNumber() ? m_strDigits : QStringLiteral("NaN");
}

QString Decimal::toString(int decimals) const
{
    if (!isNumber())
        return toString();
    decimals = std::clamp(decimals, 0, s_nMostDigits);
    QString text = rounded(decimals, Nearest).m_strDigits;
    // Returns before a point is added that would have no digits behind it.
    if (decimals == 0)
        return text;
    qsizetype point = text.indexOf(u'.');
    if (point < 0) {
        point = text.size();
        text += u'.';
    }
    // Brings back the zeros that the stored form leaves out: 2.5 with 2 decimals has its point at
    // 1 and is filled up to 4 characters, "2.50".
    return text.leftJustified(point + 1 + decimals, u'0');
}

Decimal Decimal::rounded(int decimals, Rounding rounding) const
{
    if (!isNumber())
        return *this;
    decimals = std::clamp(decimals, -s_nMostDigits, s_nMostDigits);
    const bool isNegative = m_strDigits.startsWith(u'-');
    const QStringView number = QStringView(m_strDigits).mid(isNegative ? 1 : 0);
    const qsizetype point = number.indexOf(u'.');
    const QStringView whole = point < 0 ? number : number.left(point);
    const QStringView fraction = point < 0 ? QStringView() : number.mid(point + 1);
    if (fraction.size() <= decimals)
        return *this;

    QString digits = whole.toString();
    digits += fraction;
    // How many leading digits stay. 1250 to -2 decimals keeps 2, drops "50" and gives 1300. Below
    // 0 the number is less than a tenth of the unit, so 7 to hundreds is never a half and gives 0.
    const qsizetype kept = whole.size() + decimals;
    const QStringView dropped = QStringView(digits).mid(std::max<qsizetype>(kept, 0));
    const bool isExact = std::all_of(dropped.begin(), dropped.end(), [](QChar c) { return c == u'0'; });
    const bool isHalf = kept >= 0 && dropped[0] >= u'5';
    // Down leads away from 0 for negative numbers and Up for positive ones, unless only zeros are
    // dropped: -1.2 gives -2 with Down and -1 with Up.
    const bool isAwayFromZero = rounding == Nearest ? isHalf : !isExact && (rounding == Down) == isNegative;

    digits.truncate(std::max<qsizetype>(kept, 0));
    if (isAwayFromZero)
        countUp(digits);
    if (decimals < 0)
        digits += QString(-decimals, u'0');
    // Counted from the end, as countUp() may have added a digit in front: 9.96 to 1 decimal turns
    // "99" into "100", and the point behind two digits gives 10.
    const qsizetype newPoint = digits.size() - std::max(decimals, 0);
    Decimal result;
    result.m_strDigits = plain(isNegative, QStringView(digits).left(newPoint), QStringView(digits).mid(newPoint));
    return result;
}
