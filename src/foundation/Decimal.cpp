/*
 * The constructors leave m_pNumber null, so isNumber() is false; the conversions return 0 or a
 * null text.
 */
#include "foundation/Decimal.h"

#include "platform/NotBuilt.h"

Decimal::Decimal(qint64) {}

Decimal::Decimal(double) {}

Decimal::Decimal(const QString &) {}

int Decimal::toInt() const
{
    notBuilt("Decimal::toInt");
    return {};
}

qint64 Decimal::toInt64() const
{
    notBuilt("Decimal::toInt64");
    return {};
}

double Decimal::toDouble() const
{
    notBuilt("Decimal::toDouble");
    return {};
}

QString Decimal::toString() const
{
    notBuilt("Decimal::toString");
    return {};
}

// The header only declares this type, which shared_ptr allows, so its contents can change without
// touching the header.
struct Decimal::Number
{};
