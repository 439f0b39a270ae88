#include "widgets/social/OpenAuthService.h"

#include "foundation/io/VxLog.h"
#include "widgets/social/AuthorizationBaseViewController.h"

bool OpenAuthService::getAccessToken(plat::Controller &parent, const QString &clientID, const QString &clientSecret,
                                     const QString &redirectURL)
{
    m_pOpenAuth = makeProvider(clientID, clientSecret);
    if (!m_pOpenAuth)
        return false;
    m_pOpenAuth->setRedirectURL(redirectURL);
    const QString address = m_pOpenAuth->getAuthroizationURL();
    if (address.isEmpty()) {
        VxLog::error("The settings have no address for a login at " + m_pOpenAuth->serviceName());
        m_delegate.noAccessToken(false);
        return false;
    }
    const auto screen = std::make_shared<AuthorizationBaseViewController>(*m_pOpenAuth, address);
    screen->onClosed = [weak = weak_from_this()](const std::optional<AuthorizationRedirect> &redirect) {
        if (const auto self = weak.lock())
            self->pageClosed(redirect);
    };
    parent.present(screen, true);
    return true;
}

bool OpenAuthService::deleteToken(const QString &clientID, const QString &clientSecret, const QString &token)
{
    const auto provider = makeProvider(clientID, clientSecret, token);
    if (!provider || !provider->deleteToken()) {
        m_strErrorDescription.clear();
        return false;
    }
    m_strAccessToken = provider->accessToken();
    return true;
}

QStringList OpenAuthService::getProfileValues(const QString &clientID, const QString &clientSecret,
                                              const QString &token)
{
    const auto provider = makeProvider(clientID, clientSecret, token);
    if (!provider)
        return {};
    const QStringList values = provider->getProfileValues();
    if (values.isEmpty())
        m_strErrorDescription = provider->requestFailure();
    return values;
}

std::unique_ptr<BaseOpenAuth> OpenAuthService::makeProvider(const QString &clientID, const QString &clientSecret,
                                                            const QString &token) const
{
    auto provider = BaseOpenAuth::createOpenAuth(m_nAuthKind);
    if (!provider)
        return nullptr;
    provider->setClient(clientID, clientSecret);
    provider->setAccessToken(token);
    if (m_bAsksForEmail)
        provider->askForEmail();
    return provider;
}

void OpenAuthService::pageClosed(const std::optional<AuthorizationRedirect> &redirect)
{
    const bool needsState = m_nAuthKind != BaseOpenAuth::Kakao;
    if (redirect && !redirect->code.isEmpty() && !(needsState && redirect->state.isEmpty()))
        successCode(redirect->code, redirect->state);
    else if (redirect && !redirect->errorDescription.isEmpty())
        failCode(redirect->errorDescription);
    else
        m_delegate.noAccessToken(!redirect);
}

void OpenAuthService::successCode(const QString &code, const QString &state)
{
    const QString token = m_pOpenAuth->isOwnState(state) ? m_pOpenAuth->getAccessToken(code, state) : QString();
    if (token.isEmpty()) {
        m_delegate.noAccessToken(false);
        return;
    }
    m_strAccessToken = token;
    m_delegate.successAccessToken();
}

void OpenAuthService::failCode(const QString &error)
{
    m_strErrorDescription = error;
    m_delegate.failAccessToken();
}
