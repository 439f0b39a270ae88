#include "widgets/scroll/extension/ExtensionScrollAttrib.h"

#include "foundation/archive/CArchiveX.h"

void ExtensionScrollAttrib::serialize(CArchiveX &archive)
{
    ScrollAttrib::serialize(archive);
    archive.toBoolean(); // whether it has a row for input: not used
    m_bReadOnly = archive.toBoolean();
    const int all = archive.toInt();
    const int page = archive.toInt();
    setColumns(all, page);
    m_nOrgAllRow = allRow();
    setCurrentColumn(allColumn());
    if (ExpandScroll() || Wrappanel())
        m_oaBoundsStatus.serialize(archive);
    if (archive.getVersion("__ExtensionScrollAttrib") >= 100) {
        m_nUncheckImageKey = archive.toInt();
        m_nCheckImageKey = archive.toInt();
    }
}
