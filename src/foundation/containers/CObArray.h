#pragma once

#include "foundation/containers/CArrayX.h"

// A list whose elements stand in files as objects with a class id.
class CObArray : public CArrayX
{
    STORED_CLASS(CObArray, CArrayX)
public:
    using CArrayX::CArrayX;
    void serialize(CArchiveX &archive) override;
};
