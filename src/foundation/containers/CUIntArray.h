#pragma once

#include "foundation/containers/CArrayX.h"

// A list of 32-bit numbers.
class CUIntArray : public CArrayX
{
    STORED_CLASS(CUIntArray, CArrayX)
public:
    using CArrayX::CArrayX;
    int getAt(int index) const; // 0 outside the list
};
