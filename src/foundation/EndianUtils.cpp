/*
 * Number readers that pass their name to notBuilt and then return 0. The pointers are never
 * followed, so nothing is asked of the length or alignment of what they point to.
 */
#include "foundation/EndianUtils.h"

#include "platform/NotBuilt.h"

qint16 EndianUtils::readSwappedShort(const char *)
{
    notBuilt("EndianUtils::readSwappedShort");
    return {};
}

quint16 EndianUtils::readSwappedUnsignedShort(const char *)
{
    notBuilt("EndianUtils::readSwappedUnsignedShort");
    return {};
}

int EndianUtils::readSwappedInteger(const char *)
{
    notBuilt("EndianUtils::readSwappedInteger");
    return {};
}

float EndianUtils::readSwappedFloat(const char *)
{
    notBuilt("EndianUtils::readSwappedFloat");
    return {};
}

qint64 EndianUtils::swapLong(const char *)
{
    notBuilt("EndianUtils::swapLong");
    return {};
}

double EndianUtils::swapDouble(const char *)
{
    notBuilt("EndianUtils::swapDouble");
    return {};
}

float EndianUtils::intBitsToFloat(int)
{
    notBuilt("EndianUtils::intBitsToFloat");
    // 0.0 for any bit pattern; the argument is not looked at.
    return {};
}

double EndianUtils::longBitsToDouble(qint64)
{
    notBuilt("EndianUtils::longBitsToDouble");
    return {};
}
