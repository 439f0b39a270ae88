#include "widgets/chat/LumoMessengerAttrib.h"

#include "foundation/archive/CArchiveX.h"

void LumoMessengerAttrib::serialize(CArchiveX &archive)
{
    LookAttrib::serialize(archive);
    m_strProjectID = archive.toStringX();
    m_strProjectNumber = archive.toStringX();
    m_strWebApiKey = archive.toStringX();
    m_strPackageName = archive.toStringX();
    m_strProductCode = archive.toStringX();
    m_strSenderID = archive.toStringX();
    m_strReceiverID = archive.toStringX();
}
