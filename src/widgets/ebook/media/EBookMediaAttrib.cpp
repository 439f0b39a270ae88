/*
 * Reads the media record field by field; fields that came with later versions keep their defaults
 * when the record is older.
 */
#include "widgets/ebook/media/EBookMediaAttrib.h"

#include "foundation/archive/CArchiveX.h"

void EBookMediaAttrib::serialize(CArchiveX &archive)
{
    LookAttrib::serialize(archive);
    const int version = archive.getVersion("__Flash");
    filePath = archive.toStringX();
    if (version >= 100)
        playerKind = archive.toInt();
    if (version >= 101)
        showControlBar = archive.toBoolean();
    if (version >= 102) {
        // Bit 0 is autoPlay and bit 1 is repeatPlay: 3 sets both, 2 only the repeat.
        const int flags = archive.toUInt();
        autoPlay = flags & 1;
        repeatPlay = flags & 2;
    }
    infos.serialize(archive);
}
