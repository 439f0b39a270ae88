#include "engine/document/TarnwickBank.h"

#include "foundation/archive/CArchiveX.h"

void TarnwickBank::serialize(CArchiveX &archive)
{
    m_strRegistryFlag = archive.toStringX();
    m_strObjectName = archive.toStringX();
    m_strJobLevel = archive.toStringX();
    m_strDocLevel = archive.toStringX();
    m_strGroupLevel = archive.toStringX();
    m_strObjectKind = archive.toStringX();
    m_strPositionGroup = archive.toStringX();
    m_strDevelopOrg = archive.toStringX();
    m_strRegistryDate = archive.toStringX();
    m_strVersionFlag = archive.toStringX();
    m_bBackUp = archive.toBoolean();
    m_strRegistryFlag_bak = archive.toStringX();
    m_strRegistryDate_bak = archive.toStringX();
    m_strVersionFlag_bak = archive.toStringX();

    // Newer builders add fields that nothing here uses.
    const int version = archive.getVersion("__NB");
    if (version >= 102) {
        archive.toBoolean();
        archive.toStringX();
    }
    if (version > 102)
        archive.toBoolean();
}
