#pragma once

#include "engine/widget/bases/InputScndAttrib.h"
#include "widgets/web/editor/EditorSources.h"

// The record of an HTML editor.
class WebDHtmlEditAttrib : public InputScndAttrib
{
    STORED_CLASS(WebDHtmlEditAttrib, InputScndAttrib)
public:
    WebDHtmlEditAttrib();
    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;
    const CObArray *oaBoundsStatus() const override { return &m_oaBoundsStatus; }

    const QString &HtmlBody() const { return m_strHtmlBody; } // as last handed to the page
    void setHtmlBody(const QString &html) { m_strHtmlBody = html; }
    bool isAutoSizable() const { return m_bAutoSizable; }
    bool isEditMode() const { return m_bEditMode; }
    void setEditMode(bool edit) { m_bEditMode = edit; }
    bool hasScrollBars() const { return m_bScrollBars; }
    int leftMargin() const { return m_nLeftMargin; }
    int topMargin() const { return m_nTopMargin; }
    const EditorSources::Limits &limits() const { return m_limits; }

private:
    QString m_strHtmlBody = "";
    QString m_strPicturePath = ""; // the picture service takes no folder
    bool m_bAutoSizable = false;
    bool m_bEditMode = false;
    bool m_bScrollBars = false;
    int m_nLeftMargin = 0;
    int m_nTopMargin = 0;
    EditorSources::Limits m_limits;
    CObArray m_oaBoundsStatus;
};
