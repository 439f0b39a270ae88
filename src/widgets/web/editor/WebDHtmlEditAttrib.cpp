#include "widgets/web/editor/WebDHtmlEditAttrib.h"

#include "foundation/archive/CArchiveX.h"

WebDHtmlEditAttrib::WebDHtmlEditAttrib()
{
    setFieldLen(1000);
    setType(Text);
}

void WebDHtmlEditAttrib::serialize(CArchiveX &archive)
{
    InputScndAttrib::serialize(archive);
    const int version = archive.getVersion("__DHtmlEdit");
    m_strHtmlBody = archive.toStringX();
    m_strPicturePath = archive.toStringX();
    m_bAutoSizable = archive.toBoolean();
    m_bEditMode = archive.toBoolean();
    m_bScrollBars = archive.toBoolean();
    if (version >= 100) {
        m_nLeftMargin = archive.toInt();
        m_nTopMargin = archive.toInt();
    }
    if (version >= 101) {
        m_limits.fileSize = archive.toInt();
        m_limits.fileCount = archive.toInt();
        m_limits.totalSize = archive.toInt();
    }
    m_oaBoundsStatus.serialize(archive);
}

void WebDHtmlEditAttrib::copyStruct(const Attrib *source)
{
    InputScndAttrib::copyStruct(source);
    const auto *other = dynamic_cast<const WebDHtmlEditAttrib *>(source);
    if (!other)
        return;
    m_strPicturePath = other->m_strPicturePath;
    m_bAutoSizable = other->m_bAutoSizable;
    m_bEditMode = other->m_bEditMode;
    m_bScrollBars = other->m_bScrollBars;
    m_nLeftMargin = other->m_nLeftMargin;
    m_nTopMargin = other->m_nTopMargin;
    m_limits = other->m_limits;
    m_oaBoundsStatus = other->m_oaBoundsStatus;
}
