/*
 * Reads and draws bar codes with ZXing. Both functions turn the name of a kind into a ZXing format
 * through formatOf(), which warns about unknown names. The macro must stand before the includes:
 * it makes text() a UTF-8 std::string, which fromStdString() expects.
 */
#define ZX_USE_UTF8
#include "platform/Codes.h"

#include <ZXing/BitMatrix.h>
#include <ZXing/MultiFormatWriter.h>
#include <ZXing/ReadBarcode.h>

#include <exception>

namespace plat {

namespace {

ZXing::BarcodeFormat formatOf(const QString &kind)
{
    const ZXing::BarcodeFormat format = ZXing::BarcodeFormatFromString(kind.toStdString());
    if (format == ZXing::BarcodeFormat::None)
        qWarning("There are no codes of the kind \"%s\"", qPrintable(kind));
    return format;
}

} // namespace

QString readCode(const QImage &image, const QStringList &kinds)
{
    ZXing::BarcodeFormats formats;
    for (const QString &kind : kinds)
        formats |= formatOf(kind);
    // To ZXing an empty set means all formats, so a list with nothing but unknown kinds has to
    // stop here.
    if (image.isNull() || (formats.empty() && !kinds.isEmpty()))
        return {};
    // One byte a pixel, as Lum expects. The view borrows these pixels, so the image must outlive
    // the reading.
    const QImage gray = image.convertToFormat(QImage::Format_Grayscale8);
    const ZXing::ImageView view(gray.constBits(), gray.width(), gray.height(), ZXing::ImageFormat::Lum,
                                int(gray.bytesPerLine()));
    return QString::fromStdString(ZXing::ReadBarcode(view, ZXing::DecodeHints().setFormats(formats)).text());
}

QImage codeImage(const QString &text, const QString &kind, QSize size)
{
    const ZXing::BarcodeFormat format = formatOf(kind);
    if (text.isEmpty() || format == ZXing::BarcodeFormat::None)
        return {};
    // The writer throws when the text does not suit the kind, such as letters for an EAN-13 code.
    try {
        const ZXing::BitMatrix dots = ZXing::MultiFormatWriter(format)
                                          .setEncoding(ZXing::CharacterSet::UTF8)
                                          .encode(text.toStdString(), size.width(), size.height());
        // The matrix may come out larger than asked for, so the image grows with it; a smaller one
        // is centred: 100 dots in 120 pixels leave 10 on each side.
        QImage image(size.expandedTo({dots.width(), dots.height()}), QImage::Format_Grayscale8);
        image.fill(Qt::white);
        const int left = (image.width() - dots.width()) / 2, top = (image.height() - dots.height()) / 2;
        for (int y = 0; y < dots.height(); ++y)
            for (int x = 0; x < dots.width(); ++x)
                if (dots.get(x, y))
                    image.scanLine(top + y)[left + x] = 0;
        return image;
    } catch (const std::exception &fault) {
        qWarning("No %s code: %s", qPrintable(kind), fault.what());
        return {};
    }
}

} // namespace plat
