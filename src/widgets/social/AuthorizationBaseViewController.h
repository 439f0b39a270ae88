#pragma once

#include "platform/screen/Controller.h"
#include "platform/screen/Keys.h"

#include <optional>

class BaseOpenAuth;

// What a login service says when it sends the user back to the app's redirect address.
struct AuthorizationRedirect
{
    static std::optional<AuthorizationRedirect> read(const QString &address,
                                                     const QString &redirectURL); // nothing: the address is elsewhere

    QString code, state;      // decoded
    QString errorDescription; // as it came
};

// The full screen with the login page of a service. It closes when the page goes to the redirect address.
class AuthorizationBaseViewController : public plat::Controller, public plat::BackKeyTaker
{
public:
    AuthorizationBaseViewController(const BaseOpenAuth &openAuth, const QString &address);
    // Called when the screen has gone, so that scripts may open or close forms. Nothing: the user has cancelled.
    std::function<void(const std::optional<AuthorizationRedirect> &)> onClosed;

    void loadView() override;
    int orientations() const override; // the screen stays as it opened
    void backKeyPressed() override { close(); }
    bool isPrivate() const override { return true; }

private:
    void loadWebView(const QRectF &frame);
    bool mayOpen(const QString &address);
    void close();

    QString m_strTitle;
    QString m_strAddress;
    QString m_strRedirectURL;
    bool m_bGoogle;
    std::optional<AuthorizationRedirect> m_redirect;
    bool m_bClosing = false;
    plat::Calls m_later;
};
