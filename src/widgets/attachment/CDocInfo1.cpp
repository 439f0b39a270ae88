#include "widgets/attachment/CDocInfo1.h"

#include "foundation/archive/CArchiveX.h"

void CDocInfo1::serialize(CArchiveX &archive)
{
    CDocInfo::serialize(archive);
    for (int *number : {&m_nDbIndex, &m_nSeri, &m_nDataKind, &m_nDocKind}) {
        if (archive.isStored())
            archive.addInt(*number);
        else
            *number = archive.toInt();
    }
    for (QString *text : {&m_strMainDll, &m_strFrmName, &m_strDll, &m_strSubject})
        serializeText(archive, *text);
}
