#include "engine/document/FormDocument.h"

#include "foundation/archive/CArchiveX.h"

void FormDocument::serialize(CArchiveX &archive)
{
    m_strDocumentCode = archive.toStringX();
    m_nDocumentType = archive.toInt();
    m_strDocumentTitle = archive.toStringX();
    m_strDocumentInfo = archive.toStringX();
}
