/*
 * Reads a picture field's settings from an archive and copies settings from another record. The
 * reads follow the stored order, so moving one would shift every value after it.
 */
#include "widgets/picture/field/PictureAttrib.h"

#include "foundation/archive/CArchiveX.h"
#include "widgets/picture/field/PictureDisplay.h"

PictureAttrib::PictureAttrib()
{
    setBackColor(Color(255, 255, 255));
    setNBorderStyle(1);
    setFieldLen(100);
}

void PictureAttrib::serialize(CArchiveX &archive)
{
    InputScndAttrib::serialize(archive);
    m_strPicturePath = archive.toStringX();
    m_nPictureType = archive.toInt();
    m_nPictureWidth = archive.toInt();
    m_nPictureHeight = archive.toInt();
    m_bReadOnly = archive.toBoolean();
    // Archives before version 100 hold no size limit, so the member keeps its value, 0 in a new
    // record.
    if (archive.getVersion("__Picture") >= 100)
        m_nFileSize = archive.toInt();
    // The list is stored for this type alone, which is why the type has to be read before it.
    if (m_nPictureType == PictureDisplay::FitsWidth)
        m_oaBoundsStatus.serialize(archive);
}

void PictureAttrib::copyStruct(const Attrib *source)
{
    InputScndAttrib::copyStruct(source);
    // A source of another class gives only the base part.
    const auto *other = dynamic_cast<const PictureAttrib *>(source);
    if (!other)
        return;
    m_strPicturePath = other->m_strPicturePath;
    m_nPictureType = other->m_nPictureType;
    m_nPictureWidth = other->m_nPictureWidth;
    m_nPictureHeight = other->m_nPictureHeight;
    m_bReadOnly = other->m_bReadOnly;
}
