/*
 * Reads and copies the one string that a web page's record adds to its base; the base's part comes
 * first in both.
 */
#include "widgets/web/page/WebIFrameAttrib.h"

#include "foundation/archive/CArchiveX.h"

void WebIFrameAttrib::serialize(CArchiveX &archive)
{
    WebAttrib::serialize(archive);
    m_strHtmlPath = archive.toStringX();
}

void WebIFrameAttrib::copyStruct(const Attrib *source)
{
    WebAttrib::copyStruct(source);
    if (const auto *other = dynamic_cast<const WebIFrameAttrib *>(source))
        m_strHtmlPath = other->m_strHtmlPath;
}
