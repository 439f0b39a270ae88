/*
 * Reads the record of the grid, after the fields of the base class. The archive is read in
 * sequence, so the order of these lines is the format: moving one shifts the values after it.
 */
#include "widgets/ebook/slides/EBookMultiImageAttrib.h"

#include "foundation/archive/CArchiveX.h"
#include "widgets/ebook/base/EBookRecords.h"

void EBookMultiImageAttrib::serialize(CArchiveX &archive)
{
    EBookImageAttrib::serialize(archive);
    nMultiModeRowCount = archive.toInt();
    nMultiModeColumnCount = archive.toInt();
    nMultiType = archive.toInt();
    nRightAnswerIndex = archive.toInt();
    rightAnswerComment = archive.toStringX();
    wrongAnswerComment = archive.toStringX();
    nTitleHeight = archive.toInt();
    nContentHeight = archive.toInt();
    nMainTitleVertAlign = archive.toInt();
    nMainContentVertAlign = archive.toInt();
    // Both flags stand before the first text, so neither can be read next to its own text.
    const bool hasTitle = archive.toBoolean();
    const bool hasContent = archive.toBoolean();
    if (hasTitle)
        rtfMultiTitleData = EBookRecords::readRTF(archive);
    if (hasContent)
        rtfMultiContentData = EBookRecords::readRTF(archive);
}
