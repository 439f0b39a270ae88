#include "widgets/device/media/AdvertiseAttrib.h"

#include "foundation/archive/CArchiveX.h"

void AdvertiseAttrib::serialize(CArchiveX &archive)
{
    LookAttrib::serialize(archive);
    m_nBannerType = archive.toInt();
    archive.toStringX(); // AdUnitName, unused
    archive.toStringX(); // AdUnitId, of another platform
    archive.toStringX(); // Location, unused
    m_strKeyword = archive.toStringX();
    m_strContentURL = archive.toStringX();
    archive.toStringX(); // Birthday, unused
    archive.toBoolean(); // TargetFamily, unused
    m_bTargetChildren = archive.toBoolean();
    archive.toBoolean(); // TargetMale, unused
    archive.toBoolean(); // TargetFemale, unused
    m_strAdUnitId_iOS = archive.toStringX();
    if (archive.getVersion("__AdvertiseAttCore") < 100)
        return;
    m_nGDPR = archive.toInt();
    m_nContentsFilter = archive.toInt();
    m_nCOPPA = archive.toInt();
    archive.toBoolean(); // DirectExecute, unused
}
