/*
 * Reads the record of a slide show, after the fields of the base class and in the order of the
 * archive, and stops early for older versions.
 */
#include "widgets/ebook/slides/EBookSlideImageAttrib.h"

#include "foundation/archive/CArchiveX.h"
#include "widgets/ebook/base/EBookRecords.h"

void EBookSlideImageAttrib::serialize(CArchiveX &archive)
{
    EBookImageAttrib::serialize(archive);
    nSlideCount = archive.toInt();
    nButtonType = archive.toInt();
    nButtonPosition = archive.toInt();
    nButtonAlign = archive.toInt();
    nButtonWidth = archive.toInt();
    nButtonHeight = archive.toInt();
    nTitleHeight = archive.toInt();
    nTitleVertAlign = archive.toInt();
    if (archive.toBoolean())
        rtfSlideTitleData = EBookRecords::readRTF(archive);
    // Fields that a version lacks keep their former values: 103 ends here, 110 has the timer but
    // no transition, 113 has both.
    if (EBookRecords::version(archive) < 104)
        return;
    n_SlideAlign = archive.toInt();
    bSlideAutoPlay = archive.toBoolean();
    dSlidePlayCycle = archive.toDouble();
    if (EBookRecords::version(archive) >= 113)
        nSlideAnimationType = archive.toInt();
}
