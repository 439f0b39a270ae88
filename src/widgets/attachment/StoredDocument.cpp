/*
 * Packs a file and its description into one block of bytes, and takes such a block apart again. A
 * block without a head is read as a bare picture, so read() first looks at the leading integer to
 * choose the way.
 */
#include "widgets/attachment/StoredDocument.h"

#include "foundation/archive/CArchiveX.h"

namespace StoredDocument {

namespace {

constexpr int formatMarker = 2;

} // namespace

QByteArray serializeFormat(const QByteArray &file, CDocInfo2 info)
{
    if (file.isEmpty())
        return {};
    CArchiveX head;
    head.setStored(true);
    head.addInt(formatMarker);
    info.serialize(head);
    head.serializeVersionMap();
    // The length needs an archive of its own, since it is known only when the head is complete,
    // yet stands before it.
    CArchiveX length;
    length.setStored(true);
    length.addInt(int(head.getWriteBuffer().size()));
    return length.getWriteBuffer() + head.getWriteBuffer() + file;
}

// The first bytes of a JPEG picture are a negative number.
bool isSerializedData(const QByteArray &stored)
{
    return stored.size() >= 4 && CArchiveX(stored).toInt() >= 0;
}

std::optional<CDocInfo2> deserializeDocInfo(const QByteArray &stored)
{
    CArchiveX archive(stored);
    // Read only to move past it; the archive itself finds where the file's bytes begin.
    archive.toInt(); // the length
    archive.serializeVersionMap();
    if (archive.toInt() != formatMarker)
        return {};
    CDocInfo2 info;
    info.serialize(archive);
    info.setLondData(archive.getLoadBuffer());
    return info;
}

std::optional<CDocInfo2> read(const QByteArray &stored)
{
    if (isSerializedData(stored))
        return deserializeDocInfo(stored);
    CDocInfo2 picture;
    picture.setFileFormat(PictureFormat);
    picture.setLondData(stored);
    return picture;
}

} // namespace StoredDocument
