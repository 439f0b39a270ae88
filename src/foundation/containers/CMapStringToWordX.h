#pragma once

#include "foundation/containers/CMapX.h"

// Numbers under texts, such as the versions of an archive's components.
class CMapStringToWordX : public CMapX
{
    STORED_CLASS(CMapStringToWordX, CMapX)
public:
    int lookup(const QString &key) const; // -1 when the key is missing
};
