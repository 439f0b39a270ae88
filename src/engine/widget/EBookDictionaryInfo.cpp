#include "engine/widget/EBookDictionaryInfo.h"

#include "foundation/archive/CArchiveX.h"

void EBookDictionaryInfo::serialize(CArchiveX &archive)
{
    m_strDictionaryPath = archive.toStringX();
    m_nDictionaryDisplayType = archive.toInt();
    m_nDictionaryFigureType = archive.toInt();
}
