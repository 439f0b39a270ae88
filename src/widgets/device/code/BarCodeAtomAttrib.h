#pragma once

#include "widgets/device/code/LumoCodeAttrib.h"

// The record of a bar code.
class BarCodeAtomAttrib : public LumoCodeAttrib
{
    STORED_CLASS(BarCodeAtomAttrib, LumoCodeAttrib)
public:
    void serialize(CArchiveX &archive) override;

    const QString &barcodeType() const { return m_strBarcodeType; } // as the bar-code service names it

private:
    QString m_strBarcodeType = "code128";
};
