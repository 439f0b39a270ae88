#pragma once

#include "widgets/web/WebAttrib.h"

// The record of a web page.
class WebIFrameAttrib : public WebAttrib
{
    STORED_CLASS(WebIFrameAttrib, WebAttrib)
public:
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;

    // An address, the path of a file of the app, or the text that goes to the bank's return address.
    const QString &htmlPath() const { return m_strHtmlPath; }
    void setHtmlPath(const QString &path) { m_strHtmlPath = path; }

private:
    QString m_strHtmlPath = "";
};
