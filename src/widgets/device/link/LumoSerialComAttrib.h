#pragma once

#include "engine/widget/bases/LookAttrib.h"

// The record of a serial link. No port is opened, so nothing needs its fields.
class LumoSerialComAttrib : public LookAttrib
{
    STORED_CLASS(LumoSerialComAttrib, LookAttrib)
public:
    void serialize(CArchiveX &archive) override;
};
