/*
 * Conversions to plain values that pass their name to notBuilt and then return 0, false, a null
 * text or a Decimal that is not a number.
 */
#include "foundation/Kiss.h"

#include "platform/NotBuilt.h"

int Kiss::toInt32(const QString &)
{
    notBuilt("Kiss::toInt32");
    return {};
}

// The second argument has no name and plays no part in the result.
int Kiss::toInt32(const QVariant &, int)
{
    notBuilt("Kiss::toInt32");
    return {};
}

double Kiss::toDouble(const QString &)
{
    notBuilt("Kiss::toDouble");
    return {};
}

double Kiss::toDouble(const QVariant &, double)
{
    notBuilt("Kiss::toDouble");
    return {};
}

Decimal Kiss::toDecimal(const QString &)
{
    notBuilt("Kiss::toDecimal");
    return {};
}

bool Kiss::toBoolean(const QVariant &, bool)
{
    notBuilt("Kiss::toBoolean");
    return {};
}

QString Kiss::toString(const QVariant &, const QString &)
{
    notBuilt("Kiss::toString");
    return {};
}
