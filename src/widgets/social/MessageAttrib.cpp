#include "widgets/social/MessageAttrib.h"

#include "foundation/archive/CArchiveX.h"

void MessageAttrib::serialize(CArchiveX &archive)
{
    LabelAttrib::serialize(archive);
    m_nMessageType = archive.toInt();
    m_strReceiver = archive.toStringX();
    m_strCC = archive.toStringX();
    m_strBCC = archive.toStringX();
    m_strSubject = archive.toStringX();
    m_strContent = archive.toStringX();
    m_strAttach = archive.toStringX();
}
