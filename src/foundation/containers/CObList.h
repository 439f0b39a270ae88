#pragma once

#include "foundation/containers/CListX.h"

// A list with access to its end, whose elements stand in files as objects with a class id.
class CObList : public CListX
{
    STORED_CLASS(CObList, CListX)
public:
    using CListX::CListX;
    void serialize(CArchiveX &archive) override;
};
