#include "widgets/device/code/QRCodeAtom.h"

#include "foundation/text/URLEncoding.h"
#include "platform/io/Bundle.h"

QString QRCodeAtom::getCodeUri(const QString &text, QSize size) const
{
    const QString service = plat::Bundle::property("device.chartService").toString();
    if (service.isEmpty())
        return "";
    return service + QStringLiteral("chart?cht=qr&chs=%1x%2&chl=").arg(size.width()).arg(size.height()) +
           URLEncoding::queryValue(text);
}

QImage QRCodeAtom::getDefaultImage() const
{
    return plat::Bundle::image("QRCodeAtom");
}
