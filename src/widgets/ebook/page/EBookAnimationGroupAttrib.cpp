/*
 * Reads the base record and then, from version 114 on, the toggle flag, which stays false for
 * older records.
 */
#include "widgets/ebook/page/EBookAnimationGroupAttrib.h"

#include "foundation/archive/CArchiveX.h"
#include "widgets/ebook/base/EBookRecords.h"

void EBookAnimationGroupAttrib::serialize(CArchiveX &archive)
{
    LookAttrib::serialize(archive);
    if (EBookRecords::version(archive) >= 114)
        m_bToggleButton = archive.toBoolean();
}
