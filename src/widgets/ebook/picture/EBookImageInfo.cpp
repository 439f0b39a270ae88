/*
 * Reads one picture entry in stored order, bringing angle and cell size into range and leaving
 * later fields at their defaults for older versions.
 */
#include "widgets/ebook/picture/EBookImageInfo.h"

#include "foundation/archive/CArchiveX.h"
#include "widgets/ebook/base/EBookRecords.h"

namespace {

// Formatted text without RTF is read past and dropped, which gives an empty text but leaves the
// archive at the next field.
QByteArray readText(CArchiveX &archive)
{
    if (EBookRecords::hasRTF(archive))
        return EBookRecords::readRTF(archive);
    EBookRecords::skipFontMap(archive);
    EBookRecords::skipFormattedText(archive);
    return "";
}

} // namespace

void EBookImageInfo::serialize(CArchiveX &archive)
{
    nImageGDIKey = archive.toInt();
    imagePath = archive.toStringX();
    bShowImage = archive.toBoolean();
    bShowTitle = archive.toBoolean();
    bShowContent = archive.toBoolean();
    nImageStretch = archive.toInt();
    nImageFlip = archive.toInt();
    nImageAngle = archive.toInt();
    // A stored -90 becomes 270.
    if (nImageAngle < 0)
        nImageAngle += 360;
    nImageStyle = archive.toInt();
    nImageAlign = archive.toInt();
    nTitleHeight = archive.toInt();
    nContentHight = archive.toInt();
    nTitleVerticalAlign = archive.toInt();
    nContentVerticalAlign = archive.toInt();
    nWidth = qMax(archive.toInt(), 0);
    nHeight = qMax(archive.toInt(), 0);
    const bool hasTitle = archive.toBoolean();
    const bool hasContent = archive.toBoolean();
    // Both flags are read before either text. A text is taken from the archive only if it is both
    // shown and present; reading it otherwise would shift the fields after it.
    if (bShowTitle && hasTitle)
        rtfTitleData = readText(archive);
    if (bShowContent && hasContent)
        rtfContentData = readText(archive);
    if (EBookRecords::version(archive) >= 104) {
        bRolloverEnable = archive.toBoolean();
        nRolloverZoom = archive.toInt();
    }
    if (EBookRecords::version(archive) >= 112)
        nImageDataSize = archive.toInt();
}
