/*
 * Helpers for book records that read texts in their newer form or step over the older one. The
 * skipping functions must consume exactly what was stored, since the caller reads on from there.
 */
#include "widgets/ebook/base/EBookRecords.h"

#include "foundation/archive/CArchiveX.h"

namespace EBookRecords {

int version(const CArchiveX &archive)
{
    return archive.getVersion("__CEBookAttrib");
}

bool hasRTF(const CArchiveX &archive)
{
    return archive.getVersion("__CAttrib") > 136;
}

QByteArray readRTF(CArchiveX &archive)
{
    // Below version 101 there is no flag, and the short circuit keeps toBoolean from consuming a
    // byte of the text.
    return version(archive) < 101 || archive.toBoolean() ? archive.toRTF() : QByteArray();
}

void skipFontMap(CArchiveX &archive)
{
    for (int left = archive.toCount(); left > 0; --left) {
        archive.toInt();
        archive.toStringX();
        archive.toInt();
        archive.toInt();
        for (int flag = 0; flag < 4; ++flag)
            archive.toBoolean();
    }
}

// Each node says which of its two children follow. Counting them needs no stack, however deep the tree is.
void skipFormattedText(CArchiveX &archive)
{
    // A root with two children leaves 1 + 2 - 1 = 2 nodes to read. The end test stops a cut-off
    // file.
    for (int nodes = 1; nodes > 0 && !archive.atEnd(); --nodes) {
        const int kind = archive.toInt();
        nodes += archive.toBoolean();
        nodes += archive.toBoolean();
        if (kind < 0 || kind > 4)
            continue;
        // Kind 2 has two ints and a text, kind 3 one int and a text.
        if (kind == 0)
            archive.toInt64();
        else if (kind != 3)
            archive.toInt();
        archive.toInt();
        if (kind == 2 || kind == 3)
            archive.toStringX();
    }
}

} // namespace EBookRecords
