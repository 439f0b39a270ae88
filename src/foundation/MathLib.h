#pragma once

#include <QString>

// Rounding, and whole numbers written in other bases.
class MathLib
{
public:
    // Mode 1 or 1088: down; 2 or 1087: up; else nearest, halves away from 0. A negative period changes nothing.
    static double roundingValue(double value, int period, int mode);
    static QString convertToString(qint64 value, int fromBase); // 2, 8 or 16
    // "" for 0 and below.
    static QString toBinary(qint64 value);
    static QString toOctal(qint64 value);
    static QString toHex(qint64 value);
};
