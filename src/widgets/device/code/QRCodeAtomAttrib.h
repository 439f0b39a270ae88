#pragma once

#include "widgets/device/code/LumoCodeAttrib.h"

// The record of a QR code. It adds nothing.
class QRCodeAtomAttrib : public LumoCodeAttrib
{
    STORED_CLASS(QRCodeAtomAttrib, LumoCodeAttrib)
};
