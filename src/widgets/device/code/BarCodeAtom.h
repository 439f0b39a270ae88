#pragma once

#include "widgets/device/code/LumoCode.h"

// Shows and scans bar codes. Its service is the setting "device.barCodeService".
class BarCodeAtom : public LumoCode
{
    STORED_CLASS(BarCodeAtom, LumoCode)
protected:
    QString getCodeUri(const QString &text, QSize size) const override;
    QString codeKind() const override;
    QStringList getMetadataType() const override;
    QImage getDefaultImage() const override;

private:
    QString barcodeType() const;
};
