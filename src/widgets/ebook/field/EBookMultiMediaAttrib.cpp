#include "widgets/ebook/field/EBookMultiMediaAttrib.h"

#include "foundation/archive/CArchiveX.h"
#include "widgets/ebook/media/EBookMediaAttrib.h"
#include "widgets/ebook/picture/EBookSingleImageAttrib.h"
#include "widgets/ebook/slides/EBookMultiImageAttrib.h"
#include "widgets/ebook/slides/EBookSlideImageAttrib.h"
#include "widgets/ebook/text/EBookTextAttrib.h"

namespace {

std::shared_ptr<EBookImageAttrib> makeImageAttrib(int kind)
{
    switch (kind) {
    case EBookImageAttrib::Single:
        return std::make_shared<EBookSingleImageAttrib>();
    case EBookImageAttrib::Grid:
        return std::make_shared<EBookMultiImageAttrib>();
    case EBookImageAttrib::Slides:
        return std::make_shared<EBookSlideImageAttrib>();
    default:
        return nullptr;
    }
}

} // namespace

EBookMultiMediaAttrib::EBookMultiMediaAttrib()
    : textAttrib(std::make_shared<EBookTextAttrib>()),
      imageAttrib(makeImageAttrib(EBookImageAttrib::Single)),
      mediaAttrib(std::make_shared<EBookMediaAttrib>())
{}

void EBookMultiMediaAttrib::serialize(CArchiveX &archive)
{
    InputScndAttrib::serialize(archive);
    autoUpLoad = archive.toBoolean();
    autoFolder = archive.toBoolean();
    thumbnailDBFieldName = archive.toStringX();
    createThumbnail = archive.toBoolean();
    thumbnailSize.setWidth(archive.toDouble());
    thumbnailSize.setHeight(archive.toDouble());
    trimmingType = archive.toInt();
    isSubText = archive.toBoolean();
    subTextPos = archive.toInt();
    m_bOnlyShows = archive.toBoolean();
    if (archive.getVersion("__EbookMultiMediaAttrib") < 100)
        return;
    const bool isTextAttrib = archive.toBoolean();
    const bool isImageAttrib = archive.toBoolean();
    const bool isMediaAttrib = archive.toBoolean();
    if (isTextAttrib)
        textAttrib->serialize(archive);
    if (isImageAttrib)
        imageAttrib = makeImageAttrib(archive.toInt());
    if (isImageAttrib && imageAttrib)
        imageAttrib->serialize(archive);
    if (isMediaAttrib)
        mediaAttrib->serialize(archive);
}
