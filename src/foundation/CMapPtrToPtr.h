#pragma once

#include "foundation/CMapX.h"

// Objects under objects.
class CMapPtrToPtr : public CMapX
{
    STORED_CLASS(CMapPtrToPtr, CMapX)
};
