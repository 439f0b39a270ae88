#pragma once

#include "platform/screen/Controller.h"
#include "platform/screen/Keys.h"

namespace plat {
class Button;
class WebView;
} // namespace plat

// The web page on which the user permits the app at an outside service.
class AuthorizationDialog : public plat::Controller, public plat::BackKeyTaker
{
public:
    // `address` asks for the permission. A page whose address begins with `approval` holds the code of a given one.
    AuthorizationDialog(const QString &address, const QString &approval);
    ~AuthorizationDialog() override;
    std::function<void(const QString &code)> requestFinished; // not called when the user closes the page

    void viewLoaded() override;
    void resized() override;
    void backKeyPressed() override;
    bool isPrivate() const override { return true; }
    plat::WebView *page() const { return m_pPage; } // nullptr: there are no web pages here

private:
    void showWaitView(bool on);
    void pageLoaded();
    void readCode();

    QString m_strAddress;
    QString m_strApproval;
    plat::WebView *m_pPage = nullptr; // both belong to the view
    plat::Button *m_pClose = nullptr;
    bool m_bWaiting = false;
};
