#pragma once

#include <QString>

#include <memory>

// An exact decimal number; copies share it.
class Decimal
{
public:
    Decimal() = default; // not a number
    explicit Decimal(int value) : Decimal(qint64(value)) {}
    explicit Decimal(qint64 value);
    explicit Decimal(double value);
    explicit Decimal(const QString &text); // "." as decimal point

    bool isNumber() const { return m_pNumber != nullptr; }
    int toInt() const; // towards 0; 0 when this is not a number
    qint64 toInt64() const;
    double toDouble() const;
    QString toString() const; // without exponent; "NaN"

private:
    struct Number;
    std::shared_ptr<const Number> m_pNumber;
};
