#include "widgets/web/media/WebFlashAttrib.h"

#include "foundation/archive/CArchiveX.h"

void WebFlashAttrib::serialize(CArchiveX &archive)
{
    WebAttrib::serialize(archive);
    const int version = archive.getVersion("__Flash");
    m_strFilePath = archive.toStringX();
    if (version >= 100)
        m_nPlayerKind = archive.toInt();
    if (version >= 101)
        m_bShowControlBar = archive.toBoolean();
    if (version >= 102) {
        const int flags = archive.toUInt();
        m_bAutoPlay = flags & 1;
        m_bRepeatPlay = flags & 2;
    }
    if (archive.getVersion("__CEBookAttrib") >= 104) {
        ExplainInfo.serialize(archive);
        LinkInfo.serialize(archive);
        EmphasisInfo->serialize(archive);
    }
}

void WebFlashAttrib::copyStruct(const Attrib *source)
{
    WebAttrib::copyStruct(source);
    if (const auto *other = dynamic_cast<const WebFlashAttrib *>(source)) {
        m_strFilePath = other->m_strFilePath;
        m_bAutoPlay = other->m_bAutoPlay;
        m_bRepeatPlay = other->m_bRepeatPlay;
    }
}
