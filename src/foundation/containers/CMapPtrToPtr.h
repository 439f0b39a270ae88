#pragma once

#include "foundation/containers/CMapX.h"

// Objects under objects.
class CMapPtrToPtr : public CMapX
{
    STORED_CLASS(CMapPtrToPtr, CMapX)
};
