#include "foundation/GZipArchive.h"
#include "foundation/PropertyLib.h"
#include "foundation/TextEncoding.h"
#include "foundation/VxCSVParser.h"
#include "foundation/YoutubeUtils.h"
#include "support/Fuzzer.h"

#include <cstdlib>

// Reads damaged property files, tables of comma-separated values, packed data and pages. The first byte says which.
namespace {

QByteArrayList seeds()
{
    return {"pname=Shop\nnumber = 12.5\nlist=a\x1F"
            "b\r\n=x\n",
            "ca,b,\"c,\"\"d\"\"\n,,1\r\n\"two\nlines\",,\n",
            "da,b,\"c,\"\"d\"\"\n,,1\r\n\"two\nlines\",,\n",
            "g" + GZipArchive::gzipDeflateWithData("some text that is packed"),
            "e\xB0\xA1 text \xFF\xFE",
            "yvar ytInitialPlayerResponse = {\"streamingData\":{\"formats\":[{\"url\":\"http://a/b\"}]}};</script>"};
}

void readProperties(const QString &text)
{
    PropertyLib properties;
    properties.initWithString(text);
    PropertyLib again;
    QString written;
    for (const QString &key : properties.keys()) {
        properties.getInt(key);
        properties.getDouble(key);
        properties.getBoolean(key);
        if (!again.setString(properties.getString(key), key)) // a key that was read can be written
            std::abort();
    }
}

} // namespace

extern "C" int LLVMFuzzerInitialize(int *argc, char ***argv)
{
    Fuzzer::start(*argc, *argv, seeds);
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const unsigned char *data, std::size_t size)
{
    if (size == 0)
        return 0;
    const QByteArray bytes(reinterpret_cast<const char *>(data) + 1, qsizetype(size) - 1);
    const QString text = QString::fromUtf8(bytes);
    switch (data[0]) {
    case 'p':
        readProperties(text);
        break;
    case 'c':
    case 'd':
        VxCSVParser::getCSVArrayData(text, data[0] == 'd');
        break;
    case 'g':
        GZipArchive::gzipInflateWithData(bytes);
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
    return 0;
}
