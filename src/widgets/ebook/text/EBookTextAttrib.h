#pragma once

#include "engine/widget/EBookDictionaryInfo.h"
#include "widgets/ebook/base/EBookAtomExAttrib.h"
#include "widgets/ebook/base/EBookVoiceInfo.h"
#include "widgets/ebook/rich/EBookParagraphInfo.h"
#include "widgets/ebook/rich/RichText.h"
#include "widgets/ebook/text/EBookMaskingInfo.h"

// The record of a text on a book page: the text as RTF, the voice that reads it, and the times of its words.
class EBookTextAttrib : public EBookAtomExAttrib
{
    STORED_CLASS(EBookTextAttrib, EBookAtomExAttrib)
public:
    void serialize(CArchiveX &archive) override;
    const CObArray *oaBoundsStatus() const override { return &m_oaBoundsStatus; }

    const QByteArray &rtfData() const { return m_rtfData; } // null: there is no text
    void setRtfData(const QByteArray &data);                // sets the text, and converts it
    const RichText &rtfString() const { return m_rtfString; }
    QString ttsString() const { return m_rtfString.string(); }

    bool isEditted = false;
    QString guideText = "";
    bool isAutoHight = false;
    int nVerticalAlign = 0;
    QByteArray xamlData;
    EBookParagraphInfo m_ParagraphInfo;
    EBookVoiceInfo m_VoiceInfo;
    EBookMaskingInfo m_MaskingInfo;
    EBookDictionaryInfo m_DictionaryInfo;

private:
    void serializeOldText(CArchiveX &archive) const;
    void serializeLoadRTF(CArchiveX &archive);

    QByteArray m_rtfData;
    RichText m_rtfString;
    CObArray m_oaBoundsStatus;
};
