#pragma once

#include "foundation/CArchiveX.h"
#include "foundation/Kiss.h"

#include <vector>

// Reads a list of numbers of a compiled script.
inline std::vector<int> readWordList(CArchiveX &archive)
{
    std::vector<int> numbers(archive.toCount());
    for (int &number : numbers)
        number = Kiss::toInt32(archive.toObject());
    return numbers;
}

// Statements and symbols of some script versions have a flag that nothing uses, newer ones a number.
inline void skipServerExecute(CArchiveX &archive, const QString &component)
{
    const int version = archive.getScriptVersion();
    if (version == 6 || version == 7 || archive.getVersion(component) == 100)
        archive.toBoolean();
    if (version >= 8)
        archive.toInt();
}
