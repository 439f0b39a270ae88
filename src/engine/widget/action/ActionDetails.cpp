#include "engine/widget/action/ActionDetails.h"

#include "foundation/archive/CArchiveX.h"

namespace {

void skipReservedTexts(CArchiveX &archive)
{
    for (int i = 0; i < 3; ++i)
        archive.toStringX();
}

} // namespace

void URLLinkInfo::serialize(CArchiveX &archive)
{
    linkType = archive.toInt();
    constURL = archive.toStringX();
    windowURL = archive.toStringX();
    androidURL = archive.toStringX();
    iOSURL = archive.toStringX();
    skipReservedTexts(archive);
}

void ShareButtonInfo::serialize(CArchiveX &archive)
{
    title = archive.toStringX();
    message = archive.toStringX();
    imagePath = archive.toStringX();
    skipReservedTexts(archive);
}

void PostalButtonInfo::serialize(CArchiveX &archive)
{
    PostalCode = archive.toStringX();
    Address = archive.toStringX();
    ExtraAddress = archive.toStringX();
}

void ContactButtonInfo::serialize(CArchiveX &archive)
{
    DisplayName = archive.toStringX();
    PhoneNumber = archive.toStringX();
    skipReservedTexts(archive);
}

void ReportButtonInfo::serialize(CArchiveX &archive)
{
    FileName = archive.toStringX();
    isPreView = archive.toBoolean();
}
