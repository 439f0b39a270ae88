/*
 * Reads the settings in the order in which the archive holds them; records before version 109 lack
 * the last one, which then keeps its default.
 */
#include "widgets/ebook/rich/EBookParagraphInfo.h"

#include "foundation/archive/CArchiveX.h"
#include "widgets/ebook/base/EBookRecords.h"

void EBookParagraphInfo::serialize(CArchiveX &archive)
{
    m_nFontSpace = archive.toInt();
    m_nFontStretch = archive.toInt();
    m_dIndentLeft = archive.toDouble();
    m_dIndentRight = archive.toDouble();
    m_nLineSapceType = archive.toInt();
    m_nLineSpaceValue = archive.toInt();
    if (EBookRecords::version(archive) >= 109)
        m_nBoundeStyle = archive.toInt();
}
