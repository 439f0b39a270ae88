#include "foundation/graphics/NinePatchImage.h"
#include "foundation/io/GZipArchive.h"
#include "foundation/io/PropertyLib.h"
#include "foundation/text/TextEncoding.h"
#include "foundation/text/VxCSVParser.h"
#include "foundation/text/YoutubeUtils.h"
#include "support/Fuzzer.h"

#include <cstdlib>

// Reads damaged property files, tables of comma-separated values, packed data, pages and nine-patch pictures. The
// first byte says which.
namespace {

void readProperties(const QString &text)
{
    PropertyLib properties;
    properties.initWithString(text);
    PropertyLib again;
    for (const QString &key : properties.keys()) {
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
    if (bytes.size() < 3 || data[0] == 0)
        return;
    const QImage image(data + 3, data[0], int(bytes.size() - 3) / data[0], data[0], QImage::Format_Alpha8);
    NinePatchImage::imageWithImage(image.convertToFormat(QImage::Format_ARGB32), "picture.9.png",
                                   QSizeF(data[1] / 4., data[2] / 4.));
}

} // namespace

QByteArrayList Fuzzer::seeds()
{
    return {"pname=Shop\nnumber = 12.5\nlist=a\x1F"
            "b\r\n=x\n",
            "ca,b,\"c,\"\"d\"\"\n,,1\r\n\"two\nlines\",,\n",
            "da,b,\"c,\"\"d\"\"\n,,1\r\n\"two\nlines\",,\n",
            "g" + GZipArchive::gzipDeflateWithData("some text that is packed"),
            "n\5\x40\x30..\xFF..\xFF.........\xFF...\xFF..\xFF..",
            "e\xB0\xA1 text \xFF\xFE",
            "yvar ytInitialPlayerResponse = {\"streamingData\":{\"formats\":[{\"url\":\"http://a/b\"}]}};</script>"};
}

void Fuzzer::take(const QByteArray &input)
{
    const QByteArray bytes = input.sliced(1);
    const QString text = QString::fromUtf8(bytes);
    switch (input[0]) {
    case 'p':
        readProperties(text);
        break;
    case 'c':
    case 'd':
        VxCSVParser::getCSVArrayData(text, input[0] == 'd');
        break;
    case 'g':
        GZipArchive::gzipInflateWithData(bytes);
        break;
    case 'n':
        drawNinePatch(bytes);
        break;
    case 'e':
        for (int kind = TextEncoding::Utf8; kind <= TextEncoding::MacJapanese; ++kind)
            TextEncoding::encode(TextEncoding::decode(bytes, TextEncoding::Kind(kind)), TextEncoding::Kind(kind));
        break;
    case 'y':
        QString error;
        YoutubeUtils::extractYouTubeURLFromFile(text, &error);
        break;
    }
}
