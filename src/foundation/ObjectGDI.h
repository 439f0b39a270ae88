#pragma once

#include "foundation/CObjectX.h"

// The base of the drawing resources that the widgets of a form share.
class ObjectGDI : public CObjectX
{
    STORED_CLASS(ObjectGDI, CObjectX)
public:
    virtual bool compare(ObjectGDI &) { return false; } // whether both may share one key; only images do
};
