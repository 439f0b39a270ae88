#pragma once

#include "foundation/containers/CObMapX.h"

// Objects under texts.
class CMapStringToOb : public CObMapX
{
    STORED_CLASS(CMapStringToOb, CObMapX)
};

// CMapStringToOb under the name that later classes use.
class CMapStringToObX : public CMapStringToOb
{
    STORED_CLASS(CMapStringToObX, CMapStringToOb)
};
