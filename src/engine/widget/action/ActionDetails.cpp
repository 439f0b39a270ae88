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
    if (archive.isStored())
        return;
    linkType = archive.toInt();
    constURL = archive.toStringX();
    windowURL = archive.toStringX();
    androidURL = archive.toStringX();
    iOSURL = archive.toStringX();
    skipReservedTexts(archive);
}

void ShareButtonInfo::serialize(CArchiveX &archive)
{
    if (archive.isStored())
        return;
    title = archive.toStringX();
    message = archive.toStringX();
    imagePath = archive.toStringX();
    skipReservedTexts(archive);
}

void PostalButtonInfo::serialize(CArchiveX &archive)
{
    if (archive.isStored())
        return;
    PostalCode = archive.toStringX();
    Address = archive.toStringX();
    ExtraAddress = archive.toStringX();
}

void ContactButtonInfo::serialize(CArchiveX &archive)
{
    if (archive.isStored())
        return;
    DisplayName = archive.toStringX();
    PhoneNumber = archive.toStringX();
    skipReservedTexts(archive);
}

void ReportButtonInfo::serialize(CArchiveX &archive)
{
    if (archive.isStored())
        return;
    FileName = archive.toStringX();
    isPreView = archive.toBoolean();
}
