#pragma once

#include "foundation/containers/CMapX.h"

// Texts under texts.
class CMapStringToStringX : public CMapX
{
    STORED_CLASS(CMapStringToStringX, CMapX)
};
