/*
 * Reads the design settings of a multimedia widget from an archive and copies them between
 * attribute objects, with the base class's share first in both cases.
 */
#include "widgets/picture/multimedia/CMultiMediaAttrib.h"

#include "foundation/archive/CArchiveX.h"

void CMultiMediaAttrib::serialize(CArchiveX &archive)
{
    InputScndAttrib::serialize(archive);
    // The reads carry no field names, so their order is the format: one read moved, added or left
    // out shifts each field after it.
    m_design.isTunmbnailCreate = archive.toBoolean();
    m_design.isDescriptionAdd = archive.toBoolean();
    m_design.savePath = archive.toStringX();
    m_design.thumnailMaxSize = archive.toStringX();
    m_design.wndReadOnly = archive.toStringX();
    m_design.imageStretch = archive.toInt();
    m_design.descriptionPosition = archive.toInt();
    m_design.isAutoSubFolder = archive.toBoolean();
    m_design.isAutoUpload = archive.toBoolean();
    m_design.strTempVar2 = archive.toStringX();
    m_design.strTempVar3 = archive.toStringX();
}

void CMultiMediaAttrib::copyStruct(const Attrib *source)
{
    InputScndAttrib::copyStruct(source);
    // A source of another type leaves m_design as it was.
    if (const auto *other = dynamic_cast<const CMultiMediaAttrib *>(source))
        m_design = other->m_design;
}
