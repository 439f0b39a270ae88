/*
 * Packs parts into one multipart MIME text, each with its location, type and base64 content.
 */
#include "samples/writer/Mht.h"

namespace sample {

QByteArray mht(const QList<MhtPart> &parts)
{
    // Base64 has no hyphens, so no content can contain this line.
    const QByteArray boundary = "----=_NextPart_01";
    QByteArray file = "MIME-Version: 1.0\r\nContent-Type: multipart/related; boundary=\"" + boundary + "\"\r\n\r\n";
    for (const MhtPart &part : parts) {
        file += "--" + boundary + "\r\nContent-Location: " + part.location +
                "\r\nContent-Transfer-Encoding: base64\r\nContent-Type: " + part.type + "\r\n\r\n";
        const QByteArray text = part.content.toBase64();
        // MIME allows 76 characters a line: 100 become 76 and 24.
        for (qsizetype at = 0; at < text.size(); at += 76)
            file += text.mid(at, 76) + "\r\n";
        file += "\r\n";
    }
    return file + "--" + boundary + "--\r\n";
}

} // namespace sample
