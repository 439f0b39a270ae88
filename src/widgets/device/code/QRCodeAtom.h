#pragma once

#include "widgets/device/code/LumoCode.h"

// Shows and scans QR codes. Its service is the setting "device.chartService".
class QRCodeAtom : public LumoCode
{
    STORED_CLASS(QRCodeAtom, LumoCode)
protected:
    QString getCodeUri(const QString &text, QSize size) const override;
    QString codeKind() const override { return "QRCode"; }
    QStringList getMetadataType() const override { return {"QRCode"}; }
    QImage getDefaultImage() const override;
};
