/*
 * Compares unpacking a web archive with decoding Base64 texts and writing them to files. The
 * archive holds one page and the 50 images it refers to; the baseline writes the same 51 contents.
 */
#include "Row.h"
#include "foundation/io/FileLib.h"
#include "samples/writer/Mht.h"
#include "widgets/web/page/MhtParser.h"

#include <QTemporaryDir>

namespace {

double readArchive()
{
    const QTemporaryDir folder;
    QList<sample::MhtPart> parts;
    QByteArray page;
    for (int i = 0; i < 50; ++i) {
        // 50 parts of 146,000 bytes are 7.3 MB, which Base64 makes about 9.7 MB.
        parts.append({"image/png", "file:///C:/page/" + QByteArray::number(i) + ".png", QByteArray(146'000, char(i))});
        page += "<p>" + QByteArray(400, 'x') + "<img src='" + parts.last().location + "'>";
    }
    // The page goes first in the archive but is complete only after the loop.
    parts.prepend({"text/html", "file:///C:/page.htm", page});
    FileLib::makeFile(folder.filePath("page.mht"), sample::mht(parts));
    QByteArrayList texts;
    for (const sample::MhtPart &part : parts)
        texts << part.content.toBase64();
    return compare([&] { MhtParser().parsingMhtFile(folder.filePath("page.mht")); },
                   [&] {
                       for (int i = 0; i < texts.size(); ++i)
                           FileLib::makeFile(folder.filePath(QString::number(i)), QByteArray::fromBase64(texts[i]));
                   });
}

const Row s_archive("A web archive of 10 MB, against decoding and writing its files", 3, readArchive, "x");

} // namespace
