#pragma once

#include "foundation/containers/CObMapX.h"

// Objects under numbers.
class CMapWordToOb : public CObMapX
{
    STORED_CLASS(CMapWordToOb, CObMapX)
};

// CMapWordToOb under the name that later classes use.
class CMapWordToObX : public CMapWordToOb
{
    STORED_CLASS(CMapWordToObX, CMapWordToOb)
};
