#pragma once

#include "foundation/archive/CArchiveX.h"
#include "foundation/values/Kiss.h"

#include <climits>
#include <vector>

// Reads a table of a compiled script. It grows element by element, so that a wrong count takes no memory. One with more
// than `most` elements stays empty.
template <class Read> auto readTable(CArchiveX &archive, Read readElement, int most = INT_MAX)
{
    std::vector<decltype(readElement())> table;
    const int stored = archive.toCount();
    for (int count = stored > most ? 0 : stored; count > 0 && !archive.atEnd(); --count)
        table.push_back(readElement());
    return table;
}

inline std::vector<int> readWordList(CArchiveX &archive)
{
    return readTable(archive, [&archive] { return Kiss::toInt32(archive.toObject()); });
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
