#include "widgets/web/page/WebHtmlTagAttrib.h"

#include "foundation/archive/CArchiveX.h"

void WebHtmlTagAttrib::serialize(CArchiveX &archive)
{
    WebResizableAttrib::serialize(archive);
    const int version = archive.getVersion("__HtmlTag");
    m_strHtmlBody = version >= 101 ? archive.toStringEX() : archive.toStringX();
    m_strTextBody = archive.toStringX();
    if (version >= 100) {
        m_nLeftMargin = archive.toInt();
        m_nTopMargin = archive.toInt();
    }
    if (version >= 102) {
        archive.toStringX();
        archive.toStringX();
    }
}

void WebHtmlTagAttrib::copyStruct(const Attrib *source)
{
    WebResizableAttrib::copyStruct(source);
    if (const auto *other = dynamic_cast<const WebHtmlTagAttrib *>(source))
        m_strHtmlBody = other->m_strHtmlBody;
}
