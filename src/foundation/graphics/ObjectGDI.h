#pragma once

#include "foundation/archive/CObjectX.h"

// A pen, brush, font or image of a form, which widgets name by its key in the form's tables.
class ObjectGDI : public CObjectX
{
    STORED_CLASS(ObjectGDI, CObjectX)
public:
    virtual bool compare(ObjectGDI &) { return false; } // true: one key may serve both
};
