#include "foundation/archive/EndianUtils.h"

#include <QtEndian>

#include <bit>
#include <limits>

qint16 EndianUtils::readSwappedShort(const char *bytes)
{
    return qFromLittleEndian<qint16>(bytes);
}

quint16 EndianUtils::readSwappedUnsignedShort(const char *bytes)
{
    return qFromLittleEndian<quint16>(bytes);
}

int EndianUtils::readSwappedInteger(const char *bytes)
{
    return qFromLittleEndian<qint32>(bytes);
}

float EndianUtils::readSwappedFloat(const char *bytes)
{
    return intBitsToFloat(readSwappedInteger(bytes));
}

qint64 EndianUtils::swapLong(const char *bytes)
{
    return qFromLittleEndian<qint64>(bytes);
}

double EndianUtils::swapDouble(const char *bytes)
{
    return longBitsToDouble(swapLong(bytes));
}

float EndianUtils::intBitsToFloat(int bits)
{
    if ((bits >> 23 & 0xFF) == 0xFF)
        return bits < 0 ? -std::numeric_limits<float>::infinity() : std::numeric_limits<float>::infinity();
    return std::bit_cast<float>(bits);
}

double EndianUtils::longBitsToDouble(qint64 bits)
{
    if ((bits >> 52 & 0x7FF) == 0x7FF)
        return bits < 0 ? -std::numeric_limits<double>::infinity() : std::numeric_limits<double>::infinity();
    return std::bit_cast<double>(bits);
}
