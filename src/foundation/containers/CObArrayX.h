#pragma once

#include "foundation/containers/CObArray.h"

// The list that script tables and texts build on.
class CObArrayX : public CObArray
{
    STORED_CLASS(CObArrayX, CObArray)
public:
    using CObArray::CObArray;
};
