/*
 * Reads the settings and timed words of a read-along, in the order in which the archive holds
 * them.
 */
#include "widgets/ebook/text/EBookMaskingInfo.h"

#include "foundation/archive/CArchiveX.h"
#include "foundation/io/VxLog.h"

void EBookMaskingInfo::serialize(CArchiveX &archive)
{
    m_bMaskVisible = archive.toBoolean();
    m_dMaskDelay = archive.toDouble();
    m_nMaskSpeed = archive.toInt();
    m_nMaskStyle = archive.toInt();
    m_nMaskPalette = archive.toInt();
    const int count = archive.toCount();
    VxLog::debug(QStringLiteral("nCount : %1").arg(count));
    // The braces fix the reading order: word, start, end. A count that is too large ends with the
    // archive.
    for (int i = 0; i < count && !archive.atEnd(); ++i)
        m_listMaskingWord.append({archive.toStringX(), archive.toDouble(), archive.toDouble()});
}
