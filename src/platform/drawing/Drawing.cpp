#include "platform/drawing/Drawing.h"

#include "platform/core/Device.h"
#include "platform/drawing/TextLines.h"

#include <QBuffer>
#include <QColorSpace>
#include <QCryptographicHash>
#include <QFontDatabase>
#include <QFontInfo>
#include <QImageReader>
#include <QPainter>
#include <QRawFont>
#include <QTextBlock>
#include <QTextCursor>
#include <QTextDocument>

namespace plat {

namespace {

const QString kSystemFamily = QStringLiteral("Noto Sans CJK KR");
constexpr qsizetype kMostFrameBytes = 256 * 1024 * 1024; // a few bytes of a file make a whole new frame

QHash<QString, QString> g_installed; // answers given before: Qt's own take longer than painting the text

// Free fonts whose letters are as wide as those of the font that a form asks for.
QString findInstalledFamily(const QString &family)
{
    static const QHash<QString, QString> alike{
        {QStringLiteral("arial"), QStringLiteral("Liberation Sans")},
        {QStringLiteral("helvetica"), QStringLiteral("Liberation Sans")},
        {QStringLiteral("times new roman"), QStringLiteral("Liberation Serif")},
        {QStringLiteral("courier new"), QStringLiteral("Liberation Mono")},
    };
    if (family.isEmpty())
        return {};
    if (QFontDatabase::hasFamily(family))
        return family;
    const QString other = alike.value(family.toLower());
    return QFontDatabase::hasFamily(other) ? other : QString();
}

QString installedFamily(const QString &family)
{
    const auto known = g_installed.constFind(family);
    return known == g_installed.cend() ? *g_installed.insert(family, findInstalledFamily(family)) : *known;
}

// The delays that the file itself gives, in seconds: the reader raises short ones.
QList<double> gifDelays(const QByteArray &gif)
{
    QList<double> delays;
    const auto byte = [&](qsizetype at) { return at < gif.size() ? quint8(gif[at]) : 0; };
    const auto colours = [&](int flags) { return flags & 0x80 ? 3 << ((flags & 7) + 1) : 0; };
    const auto skipBlocks = [&](qsizetype at) {
        while (byte(at) > 0)
            at += byte(at) + 1;
        return at + 1;
    };
    double delay = 0;
    qsizetype at = 13 + colours(byte(10));
    while (at < gif.size()) {
        const int kind = byte(at);
        if (kind == 0x21) { // an extension; 0xF9 tells about the next picture
            if (byte(at + 1) == 0xF9)
                delay = (byte(at + 4) | byte(at + 5) << 8) / 100.0;
            at = skipBlocks(at + 2);
        } else if (kind == 0x2C) {
            delays.append(delay);
            delay = 0;
            at = skipBlocks(at + 11 + colours(byte(at + 9)));
        } else {
            break;
        }
    }
    return delays;
}

// Another user may have made the picture. Other formats can name pictures of this user by their path, or keep their
// reader busy for ever, and a JPEG of a few bytes may take 25 GB.
bool isReadable(const QImageReader &reader)
{
    static const QByteArrayList formats{"jpeg", "png", "gif", "bmp", "tiff", "webp", "ico"};
    constexpr qint64 mostPoints = 200'000'000; // of the largest cameras
    if (!formats.contains(reader.format()))
        return false;
    const QSize size = reader.size();
    return qint64(size.width()) * size.height() <= mostPoints;
}

QByteArray encoded(const QImage &image, const char *format, int quality)
{
    QByteArray bytes;
    QBuffer buffer(&bytes);
    buffer.open(QIODevice::WriteOnly);
    return image.save(&buffer, format, quality) ? bytes : QByteArray();
}

// The reader of photos makes them smaller by eighths while it decodes; for any other size it needs a second pass.
QSize inEighths(QSize size, QSize wanted)
{
    const double part = std::min(double(wanted.width()) / size.width(), double(wanted.height()) / size.height());
    const int eighths = int(std::ceil(8 * part));
    return QSize(size.width() * eighths / 8, size.height() * eighths / 8).expandedTo({1, 1});
}

// Where a part of the upright picture lies before it is turned.
QRect storedPart(const QRect &part, QSize stored, QImageIOHandler::Transformations turn)
{
    QRect place = part;
    if (turn & QImageIOHandler::TransformationRotate90)
        place = {part.y(), stored.height() - part.x() - part.width(), part.height(), part.width()};
    if (turn & QImageIOHandler::TransformationMirror)
        place.moveLeft(stored.width() - place.x() - place.width());
    if (turn & QImageIOHandler::TransformationFlip)
        place.moveTop(stored.height() - place.y() - place.height());
    return place;
}

// What the program's own font draws for which text.
QByteArray ownLetters()
{
    QCryptographicHash letters(QCryptographicHash::Sha1);
    for (const int face : {Regular, Bold}) {
        const QRawFont font = QRawFont::fromFont(systemFont(17, face));
        for (const char *table : {"cmap", "glyf", "CFF ", "GSUB"})
            letters.addData(font.fontTable(table));
    }
    return letters.result();
}

} // namespace

QImage drawn(QSizeF size, const std::function<void(QPainter &)> &draw, double scale, bool opaque)
{
    if (scale <= 0)
        scale = Device::current().scale;
    const QSize pixels(int(std::ceil(size.width() * scale)), int(std::ceil(size.height() * scale)));
    QImage image(pixels, opaque ? QImage::Format_RGB32 : QImage::Format_ARGB32_Premultiplied);
    if (image.isNull())
        return image;
    image.setDevicePixelRatio(scale);
    image.fill(opaque ? Qt::white : Qt::transparent);
    QPainter painter(&image);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    painter.setFont(systemFont(17));
    draw(painter);
    return image;
}

QImage decoded(const QByteArray &bytes, QSize largest, const QRect &part)
{
    QBuffer buffer;
    buffer.setData(bytes);
    QImageReader reader(&buffer);
    if (!isReadable(reader))
        return {};
    reader.setAutoTransform(true);
    if (!largest.isEmpty()) {
        if (reader.transformation() & QImageIOHandler::TransformationRotate90) // the reader scales before it turns
            largest.transpose();
        const QSize size = reader.size();
        if (size.width() > largest.width() || size.height() > largest.height())
            reader.setScaledSize(reader.format() == "jpeg"
                                     ? inEighths(size, largest)
                                     : size.scaled(largest, Qt::KeepAspectRatio).expandedTo({1, 1}));
    }
    if (!part.isEmpty())
        reader.setClipRect(storedPart(part, reader.size(), reader.transformation()));
    QImage image = reader.read();
    image.setDevicePixelRatio(1);
    return image;
}

QSize sizeOf(const QByteArray &picture)
{
    QBuffer buffer;
    buffer.setData(picture);
    const QImageReader reader(&buffer);
    if (!isReadable(reader))
        return {};
    const QSize size = reader.size();
    return reader.transformation() & QImageIOHandler::TransformationRotate90 ? size.transposed() : size;
}

Frames frames(const QByteArray &gif)
{
    QBuffer buffer;
    buffer.setData(gif);
    QImageReader reader(&buffer);
    if (!isReadable(reader))
        return {};
    const QList<double> delays = reader.format() == "gif" ? gifDelays(gif) : QList<double>();
    Frames result;
    qsizetype bytes = 0;
    for (QImage image = reader.read(); !image.isNull(); image = reader.read()) {
        const qsizetype index = result.images.size();
        bytes += image.sizeInBytes();
        if (bytes > kMostFrameBytes) {
            qWarning("An animated picture is too large: it ends after %d frames", int(index));
            break;
        }
        result.seconds.append(index < delays.size() ? delays[index] : 0);
        result.images.append(image);
        if (!reader.supportsAnimation())
            break;
    }
    return result;
}

QByteArray png(const QImage &image)
{
    // Neither the kind of memory that holds the pixels nor remarks of their source may show in the file.
    const QImage pixels = image.convertToFormat(QImage::Format_ARGB32);
    if (pixels.isNull())
        return {};
    QImage plain(pixels.constBits(), pixels.width(), pixels.height(), pixels.bytesPerLine(), pixels.format());
    return encoded(plain, "png", -1);
}

QByteArray jpeg(const QImage &image, double quality)
{
    if (image.isNull())
        return {};
    QImage paper(image.size(), QImage::Format_RGB32);
    paper.fill(Qt::white);
    QPainter painter(&paper);
    painter.drawImage(paper.rect(), image, image.rect());
    painter.end();
    // Qt's lowest steps leave specks around each line and blocks on a photo. A phone's 0 is still a fair picture.
    return encoded(paper, "jpg", qBound(0, int(25 + quality * 75), 100)); // 33 greys white paper
}

QFont systemFont(double points, int face)
{
    return fontNamed(kSystemFamily, points, face);
}

QFont fontNamed(const QString &family, double points, int face)
{
    QStringList families{installedFamily(family), kSystemFamily}; // the second one for letters that the first lacks
    if (families.first().isEmpty() || families.first() == kSystemFamily)
        families.removeFirst();
    QFont font(families);
    font.setPixelSize(std::max(1, qRound(points)));    // screens have one pixel a point before they are scaled
    font.setHintingPreference(QFont::PreferNoHinting); // the same widths at every scale
    font.setBold(face & Bold);
    font.setItalic(face & Italic);
    return font;
}

QStringList facesOf(const QString &family)
{
    const QString installed = installedFamily(family);
    return installed.isEmpty() ? QStringList() : QFontDatabase::styles(installed);
}

// One of the names in a font may be that of the program's own, in whose place it would come: also in the store, and in
// questions to the user.
QList<int> addFonts(const QStringList &files)
{
    static const QByteArray own = ownLetters();
    g_installed.clear();
    QList<int> added;
    for (const QString &file : files)
        added << QFontDatabase::addApplicationFont(file);
    added.removeAll(-1);
    if (added.isEmpty() || ownLetters() == own) // once for all, since that takes a tenth of a second
        return added;
    for (const int font : std::exchange(added, {}))
        removeFont(font);
    if (files.size() > 1) {
        for (const QString &file : files)
            added += addFonts({file});
    }
    return added;
}

void removeFont(int id)
{
    g_installed.clear();
    if (id >= 0)
        QFontDatabase::removeApplicationFont(id);
}

double lineHeight(const QFont &font)
{
    const double size = font.pixelSize() > 0 ? font.pixelSize() : QFontInfo(font).pixelSize();
    return std::round(size * 1.2); // whole, so that all lines are equally sharp
}

QSizeF textSize(const QString &text, const QFont &font, QSizeF limit)
{
    QSizeF size = TextLines(text, font, limit.width()).size();
    if (limit.width() > 0)
        size.setWidth(std::min(size.width(), limit.width()));
    if (limit.height() > 0)
        size.setHeight(std::min(size.height(), limit.height()));
    return size;
}

void drawText(QPainter &painter, const QRectF &area, const QString &text, Qt::Alignment align)
{
    if (text.isEmpty() || area.isEmpty())
        return;
    const int most = TextLines::linesIn(area.height(), painter.font());
    TextLines(text, painter.font(), area.width(), most).paint(painter, area, align);
}

std::unique_ptr<QTextDocument> styled(const QString &text, const QFont &font)
{
    auto document = std::make_unique<QTextDocument>();
    document->setDocumentMargin(0);
    document->setDefaultFont(font);
    QTextOption option = document->defaultTextOption();
    option.setWrapMode(QTextOption::WrapAtWordBoundaryOrAnywhere);
    document->setDefaultTextOption(option);
    document->setPlainText(text);
    QTextCursor cursor(document.get());
    cursor.select(QTextCursor::Document);
    QTextBlockFormat format;
    format.setLineHeight(lineHeight(font), QTextBlockFormat::FixedHeight);
    cursor.mergeBlockFormat(format);
    return document;
}

} // namespace plat
