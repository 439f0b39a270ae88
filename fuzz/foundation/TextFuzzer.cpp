/*
 * Registers six readers, each a name, a function that gives seeds and one that takes the damaged
 * bytes. They share no state. Only readProperties checks a result; the others look for crashes and
 * sanitizer reports.
 */
#include "foundation/graphics/NinePatchImage.h"
#include "foundation/io/GZipArchive.h"
#include "foundation/io/PropertyLib.h"
#include "foundation/text/TextEncoding.h"
#include "foundation/text/VxCSVParser.h"
#include "foundation/text/YoutubeUtils.h"
#include "support/Reader.h"

#include <cstdlib>

// Reads damaged property files, tables of comma-separated values, packed data, pages and nine-patch pictures.
namespace {

void readProperties(const QByteArray &bytes)
{
    PropertyLib properties;
    properties.initWithString(QString::fromUtf8(bytes));
    PropertyLib again;
    for (const QString &key : properties.keys()) {
        // The typed getters are tried on each key, whether or not its value is a number.
        properties.getInt(key);
        properties.getDouble(key);
        properties.getBoolean(key);
        if (!again.setString(properties.getString(key), key)) // a key that was read can be written
            std::abort();
    }
}

// Three bytes for the picture's width and the size to draw, then a byte for each pixel.
void drawNinePatch(const QByteArray &bytes)
{
    const auto *data = reinterpret_cast<const uchar *>(bytes.constData());
    // A width of 0 would divide by zero below.
    if (bytes.size() < 3 || data[0] == 0)
        return;
    // The seed's 5, 64 and 48 with 25 pixels give a picture of 5 by 5, drawn at 16 by 12. Bytes
    // beyond the last full row are ignored. The row length is passed because QImage would
    // otherwise expect rows padded to four bytes.
    const QImage image(data + 3, data[0], int(bytes.size() - 3) / data[0], data[0], QImage::Format_Alpha8);
    NinePatchImage::imageWithImage(image.convertToFormat(QImage::Format_ARGB32), "picture.9.png",
                                   QSizeF(data[1] / 4., data[2] / 4.));
}

void readCsv(const QByteArray &bytes)
{
    for (const bool isGrid : {false, true})
        VxCSVParser::getCSVArrayData(QString::fromUtf8(bytes), isGrid);
}

void unpack(const QByteArray &bytes)
{
    GZipArchive::gzipInflateWithData(bytes);
}

void recode(const QByteArray &bytes)
{
    // What was decoded from damaged bytes is encoded again in the same kind, so both directions
    // are tried.
    for (int kind = TextEncoding::Utf8; kind <= TextEncoding::MacJapanese; ++kind)
        TextEncoding::encode(TextEncoding::decode(bytes, TextEncoding::Kind(kind)), TextEncoding::Kind(kind));
}

void findFilm(const QByteArray &bytes)
{
    QString error;
    YoutubeUtils::extractYouTubeURLFromFile(QString::fromUtf8(bytes), &error);
}

// A raw string, so the backslashes stay in the page for the reader to undo.
const char s_filmPage[] =
    R"-(ls.setItem('PIGGYBACK_DATA', ")]}'{\"content\":{\"video\":{\"fmt_stream_map\":[{\"url\":\"a\/b\u0026\"}]}}}");)-";

const Reader s_csv(
    "CSV", [] { return QByteArrayList{"a,b,\"c,\"\"d\"\"\n,,1\r\n\"two\nlines\",,\n"}; }, readCsv);
const Reader s_encodings(
    "encodings", [] { return QByteArrayList{"\xB0\xA1 text \xFF\xFE"}; }, recode);
const Reader s_film(
    "film page", [] { return QByteArrayList{s_filmPage}; }, findFilm);
const Reader s_gzip(
    "gzip", [] { return QByteArrayList{GZipArchive::gzipDeflateWithData("some text that is packed")}; }, unpack);
const Reader s_ninePatch(
    "nine-patch", [] { return QByteArrayList{"\5\x40\x30..\xFF..\xFF.........\xFF...\xFF..\xFF.."}; }, drawNinePatch);
// \037 is octal on purpose: after \x the following b would count as another hex digit.
const Reader s_properties(
    "properties", [] { return QByteArrayList{"name=Shop\nnumber = 12.5\nlist=a\037b\r\n=x\n"}; }, readProperties);

} // namespace
