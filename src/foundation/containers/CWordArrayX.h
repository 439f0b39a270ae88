#pragma once

#include "foundation/containers/CArrayX.h"

// A list of 16-bit numbers, read as 32-bit ones.
class CWordArrayX : public CArrayX
{
    STORED_CLASS(CWordArrayX, CArrayX)
public:
    using CArrayX::CArrayX;
    int getAt(int index) const; // 0 outside the list
};
