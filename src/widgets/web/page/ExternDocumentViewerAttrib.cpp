#include "widgets/web/page/ExternDocumentViewerAttrib.h"

#include "foundation/archive/CArchiveX.h"

void ExternDocumentViewerAttrib::serialize(CArchiveX &archive)
{
    Attrib::serialize(archive);
    m_strFilePath = archive.toStringX();
}

void ExternDocumentViewerAttrib::copyStruct(const Attrib *source)
{
    Attrib::copyStruct(source);
    if (const auto *other = dynamic_cast<const ExternDocumentViewerAttrib *>(source))
        m_strFilePath = other->m_strFilePath;
}
