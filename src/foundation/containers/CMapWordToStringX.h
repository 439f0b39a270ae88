#pragma once

#include "foundation/containers/CMapX.h"

// Texts under numbers.
class CMapWordToStringX : public CMapX
{
    STORED_CLASS(CMapWordToStringX, CMapX)
public:
    QString lookup(int key) const; // "" when the key is missing
};
