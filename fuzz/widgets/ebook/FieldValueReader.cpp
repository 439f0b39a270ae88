/*
 * Reads a field value, asks for the path of each stored medium, then writes the value and reads it
 * again with the same options.
 */
#include "support/Reader.h"
#include "widgets/ebook/field/MultiMediaContent.h"

// Reads damaged values of the multimedia field, and what the field would write for them.
namespace {

QByteArrayList seeds()
{
    // Some paths hold lone backslashes, which strict JSON takes as escapes: \n in "\new_" is a
    // line break, and \" after d does not end the string.
    return {R"({"Type" : "0", "RTFTextData" : "{\\rtf1 a \"b\"}"})",
            R"({"Type":1,"ThumbnailData":{"Cut":"-1","path":"a\b.png"},"SubTextData":{"Text":"c\\"},)"
            R"("MediaData":[{"Path":"@path:\new_20201231235959123.jpg"},{"Path":"d\"}]})"};
}

void readValue(const QByteArray &bytes)
{
    // The parity of the length chooses the first option, so both settings get tried while the same
    // input behaves the same each time.
    const MultiMediaContent::Options options{bytes.size() % 2 == 0, true, true, true};
    const auto content = MultiMediaContent::read(QString::fromUtf8(bytes), options);
    for (int index = 0; index < content.storedPaths.size(); ++index)
        content.mediaFilePath(index);
    MultiMediaContent::read(content.write(), options);
}

const Reader s_fieldValue("field value", seeds, readValue);

} // namespace
