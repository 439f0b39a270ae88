/*
 * Rounds doubles by their decimal digits and writes positive whole numbers in base 2, 8 or 16.
 * Rounding goes through Decimal, so 1.005 to 2 decimals gives 1.01, although the double itself
 * lies just below 1.005.
 */
#include "foundation/values/MathLib.h"

#include "foundation/values/Decimal.h"

#include <cmath>

double MathLib::roundingValue(double value, int period, int mode)
{
    // Infinity must not reach Decimal, which would turn it into NaN.
    if (period < 0 || !std::isfinite(value))
        return value;
    return Decimal(value).rounded(period, rounding(mode)).toDouble();
}

Decimal::Rounding MathLib::rounding(int mode)
{
    if (mode == 1 || mode == 1088)
        return Decimal::Down;
    if (mode == 2 || mode == 1087)
        return Decimal::Up;
    return Decimal::Nearest;
}

QString MathLib::convertToString(qint64 value, int fromBase)
{
    // The base is the one to write in; others than these three give "".
    switch (fromBase) {
    case 2:
        return toBinary(value);
    case 8:
        return toOctal(value);
    case 16:
        return toHex(value);
    default:
        return QStringLiteral("");
    }
}

QString MathLib::toBinary(qint64 value)
{
    return value > 0 ? QString::number(value, 2) : QStringLiteral("");
}

QString MathLib::toOctal(qint64 value)
{
    return value > 0 ? QString::number(value, 8) : QStringLiteral("");
}

QString MathLib::toHex(qint64 value)
{
    return value > 0 ? QString::number(value, 16) : QStringLiteral("");
}
