#pragma once

#include <QtGlobal>

// Numbers from raw bytes, the least significant byte first. The caller has checked that the bytes are there.
class EndianUtils
{
public:
    static qint16 readSwappedShort(const char *bytes);
    static quint16 readSwappedUnsignedShort(const char *bytes);
    static int readSwappedInteger(const char *bytes);
    static float readSwappedFloat(const char *bytes);
    static qint64 swapLong(const char *bytes);
    static double swapDouble(const char *bytes);
    // Patterns of infinity and of "not a number" both give an infinity.
    static float intBitsToFloat(int bits);
    static double longBitsToDouble(qint64 bits);
    static bool isBigEndian(const char *bytesOfOne) { return bytesOfOne[0] != 1; }
};
