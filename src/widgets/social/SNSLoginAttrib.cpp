#include "widgets/social/SNSLoginAttrib.h"

#include "foundation/archive/CArchiveX.h"

void SNSLoginAttrib::serialize(CArchiveX &archive)
{
    LookAttrib::serialize(archive);
    m_nOauthKind = archive.toInt();
    m_strClientID = archive.toStringX();
    m_strClientSecret = archive.toStringX();
    m_strRedirectURL = archive.toStringX();
    m_nDisplayType = archive.toInt();
    m_strTokenProperVar = archive.toStringX();
    m_strProfileID = archive.toStringX();
    m_strProfileName = archive.toStringX();
    m_strProfileNickname = archive.toStringX();
    m_strProfileEmail = archive.toStringX();
    m_strProfileImageURL = archive.toStringX();
    m_strScope = archive.toStringX();
    if (archive.getVersion("__SNSLoginAttrib") >= 100)
        m_nImageKey = archive.toInt();
    for (QString &dummy : m_strDummies)
        dummy = archive.toStringX();
}

QStringList SNSLoginAttrib::profileTargets() const
{
    return {m_strProfileID, m_strProfileNickname, m_strProfileImageURL, m_strProfileEmail, m_strProfileName};
}
