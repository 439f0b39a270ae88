#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Touch.h"
#include "platform/services/Cameras.h"
#include "widgets/web/editor/EditorSources.h"

#include <optional>

namespace plat {
class WebView;
}

// A field of formatted text with pictures and films, edited in the page "HtmlEditor.html". The stored value leads: the
// page reports each edit to it, and gets it whenever somebody else has changed it.
class WebDHtmlEdit : public Touch
{
    STORED_CLASS(WebDHtmlEdit, Touch)
public:
    QString getContentString(bool includePrefix) const override; // uploads the inserted files
    void setContentString(const QString &text, bool changeFlag) override;
    bool clearContent(bool isLoadFieldEmpty, bool isNotClearValue) override;
    bool isMissingInput() const override { return getBodyInnerHTML().isEmpty(); }
    void initControl() override;
    void loadEnding() override;
    bool saveEnding(int result) override;
    void drawItem() override;
    bool becomeFirstResponder() override; // the tab key leads into the text
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

private:
    plat::WebView *web() const;
    QString serverUri() const;
    void call(const QString &function, const QString &argument) const;
    void loadHtml();
    void pageLoaded();
    void applyEditMode() const;
    void applyLogin() const;
    bool showsStoredValue() const;
    void showStoredValue();
    QString getBodyInnerHTML() const; // the stored value while the page cannot tell
    void receive(const QString &name, const QVariant &body);
    void pick(plat::Cameras::Source source);
    void insert(const plat::Cameras::Taken &taken);
    void setAutoSize(bool grows);
    void takeHeight(double height);
    void showCursor();

    ScriptResult get_EditorProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_EditorProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult set_Cookie(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_Login(const CVarArrayX &args, VariantX &value);

    static const ScriptMember<WebDHtmlEdit> s_members[];
    static const ScriptAction<WebDHtmlEdit> s_actions[];
    mutable EditorSources m_sources; // reading the content uploads files
    bool m_bPageLoaded = false;
    std::optional<QString> m_shown; // the stored value that the page has
    int m_nHandOvers = 0;           // hand-overs under way: what the page reports meanwhile belongs to the text before
    std::optional<QString> m_userId;
    QString m_password;
};
