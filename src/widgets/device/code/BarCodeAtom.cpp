/*
 * Gives LumoCode what is special to bar codes. If getCodeUri answers an address, the picture is
 * fetched from there; if it answers an empty string, LumoCode draws the picture itself with the
 * name from codeKind.
 */
#include "widgets/device/code/BarCodeAtom.h"

#include "foundation/text/URLEncoding.h"
#include "platform/io/Bundle.h"
#include "widgets/device/code/BarCodeAtomAttrib.h"

QString BarCodeAtom::getCodeUri(const QString &text, QSize) const
{
    const QString service = plat::Bundle::property("device.barCodeService").toString();
    return service.isEmpty() ? "" : service + "?bcid=" + barcodeType() + "&text=" + URLEncoding::queryValue(text);
}

QString BarCodeAtom::codeKind() const
{
    static const QHash<QString, QString> otherNames = {
        {"azteccode", "Aztec"},
        {"interleaved2of5", "ITF"},
        {"itf14", "ITF"},
        {"rationalizedcodabar", "Codabar"},
    };
    // The search ignores case, but a type outside the table keeps its own spelling: "ITF14" gives
    // "ITF", while "code128" stays "code128".
    return otherNames.value(barcodeType().toLower(), barcodeType());
}

QStringList BarCodeAtom::getMetadataType() const
{
    return {"Code128", "Code39", "Code93", "EAN-8", "EAN-13", "ITF", "PDF417", "UPC-E"};
}

QImage BarCodeAtom::getDefaultImage() const
{
    return plat::Bundle::image("BarCodeAtom");
}

QString BarCodeAtom::barcodeType() const
{
    const auto *attrib = getAttrib<BarCodeAtomAttrib>();
    return attrib ? attrib->barcodeType() : "";
}
