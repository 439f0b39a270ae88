#pragma once

#include "engine/animation/EBookEmphasisInfo.h"
#include "engine/widget/EBookExplainInfo.h"
#include "engine/widget/EBookLinkInfo.h"
#include "widgets/web/WebAttrib.h"

// The record of the media player.
class WebFlashAttrib : public WebAttrib
{
    STORED_CLASS(WebFlashAttrib, WebAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;
    CObjectX *getEmphasisInfo() const override { return EmphasisInfo.get(); }

    const QString &filePath() const { return m_strFilePath; } // a file of the app, or an address
    void setFilePath(const QString &path) { m_strFilePath = path; }
    bool autoPlay() const { return m_bAutoPlay; }
    bool repeatPlay() const { return m_bRepeatPlay; }

private:
    QString m_strFilePath = "";
    int m_nPlayerKind = 0;
    bool m_bShowControlBar = false; // the buttons always show
    bool m_bAutoPlay = false;
    bool m_bRepeatPlay = false;
    EBookExplainInfo ExplainInfo;
    EBookLinkInfo LinkInfo;
    std::shared_ptr<EBookEmphasisInfo> EmphasisInfo = std::make_shared<EBookEmphasisInfo>();
};
