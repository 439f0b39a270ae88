#pragma once

#include <QStringView>

// The parts of the decimal number that a text begins with, after blanks: "  -12.50e3 won".
struct LeadingNumber
{
    explicit LeadingNumber(QStringView text);

    bool isFound() const { return !whole.isEmpty() || !fraction.isEmpty(); }
    int toInt() const;      // the whole part without exponent, at most the largest int
    qint64 toInt64() const; // the whole part without exponent, at most the largest qint64
    double toDouble() const;

    bool isNegative = false;
    QStringView whole, fraction; // digits before and after the point
    int exponent = 0;
    QStringView all; // sign to exponent
};
