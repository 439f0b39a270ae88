#pragma once

#include "foundation/values/Decimal.h"

// Rounding, and whole numbers written in other bases.
class MathLib
{
public:
    static double roundingValue(double value, int period, int mode); // a negative period changes nothing
    // The modes that forms and scripts name. 1 and 1088: down; 2 and 1087: up; all others: nearest.
    static Decimal::Rounding rounding(int mode);

    static QString convertToString(qint64 value, int fromBase); // 2, 8 or 16
    // "" for 0 and below.
    static QString toBinary(qint64 value);
    static QString toOctal(qint64 value);
    static QString toHex(qint64 value);
};
