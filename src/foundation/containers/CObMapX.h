#pragma once

#include "foundation/containers/CMapX.h"

// A map whose values stand in files as objects with a class id.
class CObMapX : public CMapX
{
    STORED_CLASS(CObMapX, CMapX)
public:
    void serialize(CArchiveX &archive) override;
};
