/*
 * Passes each call to notBuilt, then returns 0 or a null text.
 */
#include "foundation/MathLib.h"

#include "platform/NotBuilt.h"

double MathLib::roundingValue(double, int, int)
{
    notBuilt("MathLib::roundingValue");
    // 0, and not the value that was passed in.
    return {};
}

QString MathLib::convertToString(qint64, int)
{
    notBuilt("MathLib::convertToString");
    // Null, which Qt also finds equal to "".
    return {};
}

QString MathLib::toBinary(qint64)
{
    notBuilt("MathLib::toBinary");
    return {};
}

QString MathLib::toOctal(qint64)
{
    notBuilt("MathLib::toOctal");
    return {};
}

QString MathLib::toHex(qint64)
{
    notBuilt("MathLib::toHex");
    return {};
}
