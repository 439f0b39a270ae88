#pragma once

#include "widgets/web/WebAtom.h"

#include <optional>

namespace plat {
class WebView;
}

// A page from the web or from the app's files. It talks to the form's script by going to an address whose last part
// begins with a marker.
class WebIFrame : public WebAtom
{
    STORED_CLASS(WebIFrame, WebAtom)
public:
    void loadHtml();
    QString getHtmlSource(); // the earlier source when the page does not answer

    void setContentString(const QString &text, bool changeFlag) override;
    void setRunmode() override;
    bool directExecute() override;
    void initControl() override;
    bool hitTestEnded(const plat::Fingers &touches) override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

private:
    plat::WebView *web() const;
    QString appId() const;
    void loadAddress(const QString &text);
    bool isLoginDue() const { return m_userId && !m_authed; }
    bool mayOpen(const QString &address);
    bool handToBank(const QString &address);
    void askToCall(const QString &number);
    void calledByJavascrip(const QString &message);
    void pageFinished();
    bool checkCurrentViewController() const;

    ScriptResult get_Source(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_Address(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_Navigate(const CVarArrayX &args, VariantX &value);
    ScriptResult raw_Login(const CVarArrayX &args, VariantX &value);
    ScriptResult raw_RunScript(const CVarArrayX &args, VariantX &value);

    static const ScriptMember<WebIFrame> s_members[];
    static const ScriptAction<WebIFrame> s_actions[];
    std::optional<QString> m_userId;
    QString m_password;
    bool m_authed = false;      // the login was sent, once in the widget's life
    QString m_bankPayUrlString; // the next load posts to this address
    bool m_bAutoPlay = false;   // the film of the page is still to be started
    QString m_strHtmlSource = "";
};
