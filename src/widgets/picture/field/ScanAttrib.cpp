#include "widgets/picture/field/ScanAttrib.h"

#include "foundation/archive/CArchiveX.h"
#include "foundation/graphics/ObjectImage.h"
#include "foundation/io/FileLib.h"
#include "widgets/picture/field/PictureDisplay.h"

void ScanAttrib::serialize(CArchiveX &archive)
{
    InputScndAttrib::serialize(archive);
    setImageAlign(archive.toInt());
    setRotateType(archive.toInt());
    setFlipType(archive.toInt());
    setImageCompress(archive.toInt());
    m_nDefaultInputType = archive.toInt();
    if (archive.getVersion("__CAttrib") >= 140) {
        m_bCreateThumbnail = archive.toBoolean();
        m_strThumbnailFieldName = archive.toStringX();
        m_nTrimmingType = archive.toInt();
        m_thumbnailSize.setWidth(archive.toDouble());
        m_thumbnailSize.setHeight(archive.toDouble());
        m_nThumbFieldIndex = archive.toInt();
        m_bReadOnly = archive.toBoolean();
    }
    if (archive.getVersion("__CScanAttrib") >= 100 && displayType() == PictureDisplay::FitsWidth)
        m_oaBoundsStatus.serialize(archive);
}

void ScanAttrib::copyStruct(const Attrib *source)
{
    InputScndAttrib::copyStruct(source);
    const auto *other = dynamic_cast<const ScanAttrib *>(source);
    if (!other)
        return;
    setImageAlign(other->imageAlign());
    setRotateType(other->rotateType());
    setFlipType(other->flipType());
    setImageCompress(other->imageCompress());
    m_nDefaultInputType = other->m_nDefaultInputType;
    m_bReadOnly = other->m_bReadOnly;
}

void ScanAttrib::setObjectImage(const QString &path)
{
    if (!FileLib::exists(path)) {
        setImageKey(-1);
        return;
    }
    const auto image = std::make_shared<ObjectImage>();
    image->setImagePath(path);
    image->initObjectGDI();
    setImageKey(getKeyFromImage(image));
    setImagePath(path);
}

bool ScanAttrib::isThumbnailFieldMaster() const
{
    return m_bCreateThumbnail && !m_strThumbnailFieldName.isEmpty() && getType() == Image && !isSaveFieldTie();
}
