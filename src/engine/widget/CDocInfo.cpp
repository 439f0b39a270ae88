#include "engine/widget/CDocInfo.h"

#include "foundation/archive/CArchiveX.h"

void CDocInfo::serialize(CArchiveX &archive)
{
    if (archive.isStored())
        archive.setVersion(VersionKey, Version);
    for (QString *text : {&m_strUrl, &m_strDocNum, &m_strTable, &m_strField, &m_strDocInfoField})
        serializeText(archive, *text);
}

void CDocInfo::serializeText(CArchiveX &archive, QString &text)
{
    if (archive.isStored())
        archive.addString(text);
    else
        text = archive.toStringX();
}
