#pragma once

#include <QString>

// An exact decimal number; copies share its digits.
class Decimal
{
public:
    enum Rounding { Nearest, Down, Up }; // Nearest: halves away from 0; Down: towards minus infinity

    Decimal() = default; // not a number
    explicit Decimal(int value) : Decimal(qint64(value)) {}
    explicit Decimal(qint64 value) : m_strDigits(QString::number(value)) {}
    explicit Decimal(double value);        // its shortest digits: 0.1 is exactly 0.1
    explicit Decimal(const QString &text); // the number at its start, with "." as decimal point

    bool isNumber() const { return !m_strDigits.isEmpty(); }
    int toInt() const; // towards 0; 0 when this is not a number
    qint64 toInt64() const;
    double toDouble() const;
    QString toString() const;             // without exponent; "NaN"
    QString toString(int decimals) const; // rounded to nearest, all decimals written

    Decimal rounded(int decimals, Rounding rounding) const; // -2 decimals: to hundreds

private:
    QString m_strDigits; // "-12.5": no exponent, no needless zeros
};
