#pragma once

#include "widgets/social/BaseOpenAuth.h"

struct AuthorizationRedirect;

namespace plat {
class Controller;
} // namespace plat

// Hears how a login ended, and reads the token or the error text from the service.
class VxOpenAuthServiceDelegate
{
public:
    virtual void successAccessToken() = 0;
    virtual void failAccessToken() = 0;
    virtual void noAccessToken(bool isCancelled) = 0; // there is neither a token nor an error text

protected:
    ~VxOpenAuthServiceDelegate() = default;
};

// Runs a login at one service, from its page to the token. It is held by a shared pointer; the answer of a page that
// outlives it is dropped.
class OpenAuthService : public std::enable_shared_from_this<OpenAuthService>
{
public:
    OpenAuthService(int authKind, VxOpenAuthServiceDelegate &delegate) : m_nAuthKind(authKind), m_delegate(delegate) {}

    void askForEmail() { m_bAsksForEmail = true; } // see BaseOpenAuth
    // Presents the login page and returns. False: the service has no address in the settings.
    bool getAccessToken(plat::Controller &parent, const QString &clientID, const QString &clientSecret,
                        const QString &redirectURL);
    bool deleteToken(const QString &clientID, const QString &clientSecret, const QString &token);
    QStringList getProfileValues(const QString &clientID, const QString &clientSecret, const QString &token);

    const QString &accessToken() const { return m_strAccessToken; }
    const QString &errorDescription() const { return m_strErrorDescription; }

private:
    std::unique_ptr<BaseOpenAuth> makeProvider(const QString &clientID, const QString &clientSecret,
                                               const QString &token = {}) const;
    void pageClosed(const std::optional<AuthorizationRedirect> &redirect);
    void successCode(const QString &code, const QString &state);
    void failCode(const QString &error);

    int m_nAuthKind;
    VxOpenAuthServiceDelegate &m_delegate;
    bool m_bAsksForEmail = false;
    std::unique_ptr<BaseOpenAuth> m_pOpenAuth; // of the login page
    QString m_strAccessToken;
    QString m_strErrorDescription;
};
