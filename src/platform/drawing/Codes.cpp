#define ZX_USE_UTF8
#include "platform/drawing/Codes.h"

#include <QPainter>

#include <ZXing/BitMatrix.h>
#include <ZXing/MultiFormatWriter.h>
#include <ZXing/ReadBarcode.h>

#include <algorithm>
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
    if (image.isNull() || (formats.empty() && !kinds.isEmpty()))
        return {};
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
    constexpr int margin = 4, lineMargin = 20, leastHeight = 30; // dots, of a line code on both sides together; pixels
    const bool isLine = ZXing::BarcodeFormats(ZXing::BarcodeFormat::LinearCodes).testFlag(format);
    try {
        // One pixel a dot. The writer's own enlarging would leave the margin as narrow as that.
        const ZXing::BitMatrix dots = ZXing::MultiFormatWriter(format)
                                          .setEncoding(ZXing::CharacterSet::UTF8)
                                          .setMargin(isLine ? lineMargin : margin)
                                          .encode(text.toStdString(), 0, 0);
        QImage code(dots.width(), dots.height(), QImage::Format_Grayscale8);
        for (int y = 0; y < dots.height(); ++y)
            for (int x = 0; x < dots.width(); ++x)
                code.scanLine(y)[x] = dots.get(x, y) ? 0 : 255;

        const int across = size.width() / code.width(), down = isLine ? across : size.height() / code.height();
        const int zoom = std::max(1, std::min(across, down));
        code = code.scaled(zoom * code.width(), isLine ? std::max(leastHeight, size.height()) : zoom * code.height());
        QImage image(size.expandedTo(code.size()), QImage::Format_Grayscale8);
        image.fill(Qt::white);
        QPainter(&image).drawImage((image.width() - code.width()) / 2, (image.height() - code.height()) / 2, code);
        return image;
    } catch (const std::exception &fault) {
        qWarning("No %s code: %s", qPrintable(kind), fault.what());
        return {};
    }
}

} // namespace plat
