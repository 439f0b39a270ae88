#include "widgets/chat/service/ChatAccount.h"

#include "foundation/io/VxLog.h"
#include "foundation/text/URLEncoding.h"
#include "platform/core/Device.h"
#include "platform/io/Bundle.h"
#include "platform/io/Keychain.h"
#include "platform/io/Net.h"

#include <QCoreApplication>
#include <QJsonDocument>

#include <list>

namespace {

constexpr char SecretName[] = "chat.refreshToken";
constexpr int RenewedEarlier = 60; // seconds before a token ends

QByteArray storedToken()
{
    return plat::Keychain::value(SecretName);
}

} // namespace

ChatAccount &ChatAccount::instance()
{
    static ChatAccount account;
    return account;
}

QString ChatAccount::setting(const char *name)
{
    QString text = plat::Bundle::property(QStringLiteral("chat.") + name).toString();
    while (text.endsWith(u'/'))
        text.chop(1);
    return text;
}

void ChatAccount::send(const plat::Request &request, const std::function<void(const plat::Reply &)> &ends)
{
    static std::list<std::shared_ptr<void>> running;
    const auto place = running.emplace(running.end());
    *place = plat::Net::start(request, {.ends = [place, ends](const plat::Reply &reply) {
                                  ends(reply);
                                  running.erase(place);
                              }});
    // The routine is added after the first start, so that it runs before the network's thread ends.
    [[maybe_unused]] static const bool isCleared = (qAddPostRoutine([] { running.clear(); }), true);
}

bool ChatAccount::isSignedIn() const
{
    return !storedToken().isEmpty();
}

bool ChatAccount::hasValidToken() const
{
    return !m_strIdToken.isEmpty() && m_validUntil.isValid() && plat::Device::now() < m_validUntil;
}

void ChatAccount::signIn(std::function<QString()> customToken, std::function<void(bool)> done)
{
    m_signIns.append({std::move(customToken), std::move(done)});
    proceed();
}

void ChatAccount::withToken(std::function<void(const QString &)> use)
{
    m_waiting.append(std::move(use));
    proceed();
}

void ChatAccount::proceed()
{
    if (m_bBusy)
        return;
    if (!m_signIns.isEmpty()) {
        m_bBusy = true;
        m_calls.after(0, [this] { runSignIn(); });
        return;
    }
    const QByteArray stored = storedToken();
    if (stored != m_refreshToken)
        m_strIdToken.clear();
    if (!hasValidToken() && !stored.isEmpty() && !m_waiting.isEmpty() && !m_bRenewalTried) {
        renew();
        return;
    }
    m_bRenewalTried = false;
    for (const auto &use : std::exchange(m_waiting, {}))
        use(m_strIdToken);
}

void ChatAccount::runSignIn()
{
    const SignIn signIn = m_signIns.takeFirst();
    const QString token = isSignedIn() ? QString() : signIn.customToken();
    if (token.isEmpty()) {
        signIn.done(isSignedIn());
        m_bBusy = false;
        proceed();
        return;
    }
    const QJsonDocument body(QJsonObject{{"token", token}, {"returnSecureToken", true}});
    post(setting("signInServer") + "/v1/accounts:signInWithCustomToken", "application/json",
         body.toJson(QJsonDocument::Compact), [this, signIn](const plat::Reply &reply) {
             const QJsonDocument answer = QJsonDocument::fromJson(reply.body);
             signIn.done(reply.status == 200 && keep(answer["idToken"], answer["refreshToken"], answer["expiresIn"]));
         });
}

void ChatAccount::renew()
{
    m_bRenewalTried = true;
    const QString body = "grant_type=refresh_token&refresh_token=" + URLEncoding::queryValue(storedToken());
    post(setting("tokenServer") + "/v1/token", "application/x-www-form-urlencoded", body.toUtf8(),
         [this](const plat::Reply &reply) {
             const QJsonDocument answer = QJsonDocument::fromJson(reply.body);
             if (reply.status == 200 && keep(answer["id_token"], answer["refresh_token"], answer["expires_in"]))
                 return;
             VxLog::error(QString("Chat: the sign-in was not renewed, status %1").arg(reply.status));
             if (reply.status == 400 && plat::Keychain::remove(SecretName))
                 plat::Calls::tell(SignedOut, {});
         });
}

void ChatAccount::post(const QString &address, const QByteArray &type, const QByteArray &body,
                       const std::function<void(const plat::Reply &)> &done)
{
    m_bBusy = true;
    const QUrl url(address + "?key=" + URLEncoding::queryValue(setting("apiKey")));
    const auto ends = [this, done](const plat::Reply &reply) {
        done(reply);
        m_bBusy = false;
        proceed();
    };
    send({.url = url, .method = "POST", .body = body, .headers = {{"Content-Type", type}}}, ends);
}

bool ChatAccount::keep(const QJsonValue &idToken, const QJsonValue &refreshToken, const QJsonValue &seconds)
{
    if (idToken.toString().isEmpty() || refreshToken.toString().isEmpty())
        return false;
    m_strIdToken = idToken.toString();
    m_refreshToken = refreshToken.toString().toUtf8();
    m_validUntil = plat::Device::now().addSecs(qint64(seconds.toVariant().toInt()) - RenewedEarlier);
    return plat::Keychain::set(m_refreshToken, SecretName);
}
