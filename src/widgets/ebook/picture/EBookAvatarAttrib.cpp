/*
 * Reads the avatar's record and takes the folder and the name of the picture out of its Windows
 * path.
 */
#include "widgets/ebook/picture/EBookAvatarAttrib.h"

#include "foundation/archive/CArchiveX.h"

void EBookAvatarAttrib::serialize(CArchiveX &archive)
{
    EBookAtomExAttrib::serialize(archive);
    imageInfo.serialize(archive);
    gifPlay = GifPlayer::Rule::unpacked(archive.toInt());
    avatarFolder = archive.toStringX();
}

QString EBookAvatarAttrib::folder() const
{
    // Two backslashes are needed: "Tiger\Run.gif" has one and gives no folder.
    return imageInfo.imagePath.count(u'\\') >= 2 ? imageInfo.imagePath.section(u'\\', -2, -2) : QString("");
}

QString EBookAvatarAttrib::pictureName() const
{
    return imageInfo.imagePath.section(u'\\', -1).remove(QLatin1String(".gif"));
}
