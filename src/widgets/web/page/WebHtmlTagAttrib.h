#pragma once

#include "widgets/web/WebResizableAttrib.h"

// The record of a piece of HTML. Only that text is used.
class WebHtmlTagAttrib : public WebResizableAttrib
{
    STORED_CLASS(WebHtmlTagAttrib, WebResizableAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;

    const QString &htmlBody() const { return m_strHtmlBody; }

private:
    QString m_strHtmlBody = "";
    QString m_strTextBody = "";
    int m_nLeftMargin = 0;
    int m_nTopMargin = 0;
};
