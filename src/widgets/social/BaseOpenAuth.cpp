#include "widgets/social/BaseOpenAuth.h"

#include "foundation/io/VxLog.h"
#include "foundation/text/URLEncoding.h"
#include "widgets/social/ServiceRequest.h"

#include <QJsonDocument>
#include <QJsonObject>
#include <QRandomGenerator>

// Hosts are names of settings. A step without a host does not exist at that service.
struct BaseOpenAuth::Provider
{
    const char *name;
    struct
    {
        const char *host, *path;
    } page;
    struct
    {
        const char *host, *path, *body; // without a body: GET
    } token = {};
    struct
    {
        const char *host, *path, *contentType;
        const char *marker;    // a good reply holds this word,
        const char *object;    // a good reply also holds this object
        const char *values[5]; // the paths of the profile's values in the reply
    } profile = {};
    const char *deletion = nullptr; // a path at the token's host
};

namespace {

constexpr char FormType[] = "application/x-www-form-urlencoded;charset=utf-8";

constexpr BaseOpenAuth::Provider Providers[] = {
    {"Naver",
     {"naverLogin",
      "/oauth2.0/authorize?response_type=code&client_id={id}&redirect_uri={pathRedirect}&state={state}&locale=ko_KR"},
     {"naverLogin",
      "/oauth2.0/token?grant_type=authorization_code&client_id={id}&client_secret={secret}&code={code}&state={state}",
      nullptr},
     {"naverApi",
      "/v1/nid/me",
      "application/json;charset=UTF-8",
      "message",
      "response",
      {"response/id", "response/nickname", "response/profile_image", "response/email", "response/name"}},
     "/oauth2.0/token?grant_type=delete&client_id={id}&client_secret={secret}&access_token={token}"
     "&service_provider=NAVER"},
    {"Kakao",
     {"kakaoLogin", "/oauth/authorize?client_id={id}&redirect_uri={pathRedirect}&response_type=code"},
     {"kakaoLogin", "/oauth/token",
      "grant_type=authorization_code&client_id={id}&redirect_uri={pathRedirect}&code={code}&client_secret={secret}"},
     {"kakaoApi",
      "/v2/user/me",
      FormType,
      "kakao_account",
      "kakao_account/profile",
      {"id", "kakao_account/profile/nickname", "kakao_account/profile/profile_image_url", "kakao_account/email",
       "kakao_account/profile/nickname"}}},
    {"Google",
     {"googleLogin", "/o/oauth2/v2/auth?scope=email%20profile&response_type=code&redirect_uri={pathRedirect}"
                     "&client_id={id}&state={state}"},
     {"googleLogin", "/o/oauth2/token",
      "code={code}&client_id={id}&client_secret={secret}&redirect_uri={redirect}&grant_type=authorization_code"},
     {"googleApi",
      "/oauth2/v1/userinfo?access_token={token}",
      FormType,
      "name",
      "",
      {"id", nullptr, "picture", "email", "name"}}},
    {"Facebook",
     {"facebookLogin", "/v9.0/dialog/oauth?client_id={id}&redirect_uri={redirect}&state={state}"},
     {"facebookApi",
      "/v9.0/oauth/access_token?client_id={id}&redirect_uri={redirect}&client_secret={secret}&code={code}", nullptr},
     {"facebookApi", "/v9.0/me?fields=id,name", FormType, "name", "", {"id", nullptr, nullptr, nullptr, "name"}}},
    {"Twitter",
     {"twitterLogin", "/?lang=ko"},
     {"twitterApi", "/oauth/access_token",
      "code={code}&redirect_uri={pathRedirect}&client_id={id}&client_secret={secret}"}},
    {"Apple",
     {"appleLogin",
      "/auth/authorize?response_type=code&client_id={id}&redirect_uri={pathRedirect}&state={state}&locale=ko_KR"}},
};

constexpr BaseOpenAuth::Provider FacebookWithEmail = [] {
    BaseOpenAuth::Provider provider = Providers[BaseOpenAuth::Facebook];
    provider.page.path =
        "/v9.0/dialog/oauth?client_id={id}&redirect_uri={redirect}&state={state}&scope=public_profile,email";
    provider.profile.path = "/v9.0/me?fields=id,name,email";
    provider.profile.values[3] = "email";
    return provider;
}();

QString addressAt(const char *host, const QString &path)
{
    const QString server = ServiceRequest::setting(host);
    return server.isEmpty() ? server : server + path;
}

std::optional<QJsonObject> objectIn(const QString &reply, const char *marker)
{
    if (!reply.contains(QLatin1String(marker)))
        return std::nullopt;
    QJsonParseError error;
    const QJsonDocument document = QJsonDocument::fromJson(reply.toUtf8(), &error);
    if (error.error != QJsonParseError::NoError)
        VxLog::error("Error parsing JSON: " + error.errorString());
    return document.isObject() ? std::optional(document.object()) : std::nullopt;
}

QJsonValue valueAt(QJsonValue value, const QString &way)
{
    for (const QString &name : way.split(u'/', Qt::SkipEmptyParts))
        value = value.toObject().value(name);
    return value;
}

} // namespace

std::unique_ptr<BaseOpenAuth> BaseOpenAuth::createOpenAuth(int kind)
{
    return kind < Naver || kind > Apple ? nullptr : std::make_unique<BaseOpenAuth>(kind, Providers[kind]);
}

QString BaseOpenAuth::createState()
{
    return QString::number(QRandomGenerator::system()->generate() % 123400 + 9999999);
}

QString BaseOpenAuth::serviceName() const
{
    return m_pProvider->name;
}

void BaseOpenAuth::setClient(const QString &id, const QString &secret)
{
    m_strClientID = id;
    m_strClientSecret = secret;
}

void BaseOpenAuth::askForEmail()
{
    if (m_nOauthKind == Facebook)
        m_pProvider = &FacebookWithEmail;
}

QString BaseOpenAuth::getAuthroizationURL()
{
    const QString path = m_pProvider->page.path;
    m_strState = path.contains("{state}") ? createState() : QString();
    return addressAt(m_pProvider->page.host, fill(path, {}, m_strState));
}

QString BaseOpenAuth::getAccessToken(const QString &code, const QString &state)
{
    const auto &[host, path, body] = m_pProvider->token;
    if (!host)
        return "";
    const QString reply =
        body ? ServiceRequest::send("POST", addressAt(host, path), fill(body, code), {.contentType = FormType}).reply
             : get(host, fill(path, code, state));
    return objectIn(reply, "access_token").value_or(QJsonObject()).value("access_token").toString();
}

bool BaseOpenAuth::deleteToken()
{
    if (!m_pProvider->deletion)
        return false;
    const auto reply = objectIn(get(m_pProvider->token.host, fill(m_pProvider->deletion)), "result");
    if (!reply || reply->value("result").toString() != "success")
        return false;
    m_strAccessToken = reply->value("access_token").toString();
    return true;
}

QStringList BaseOpenAuth::getProfileValues()
{
    const auto &profile = m_pProvider->profile;
    if (!profile.host)
        return {};
    const QString path = profile.path;
    return profileIn(get(profile.host, fill(path), profile.contentType, !path.contains("{token}")));
}

QStringList BaseOpenAuth::profileIn(const QString &reply) const
{
    const auto &profile = m_pProvider->profile;
    const auto root = profile.host ? objectIn(reply, profile.marker) : std::nullopt;
    if (!root || !valueAt(*root, profile.object).isObject())
        return {};
    QStringList values;
    for (const char *way : profile.values)
        values << (way ? valueAt(*root, way).toVariant().toString() : QString(""));
    return values;
}

// An escaped value has no braces, so none is taken for a marker.
QString BaseOpenAuth::fill(const QString &query, const QString &code, const QString &state) const
{
    const std::pair<const char *, QString> values[] = {
        {"{id}", m_strClientID}, {"{secret}", m_strClientSecret}, {"{redirect}", m_strRedirectURL},
        {"{code}", code},        {"{token}", m_strAccessToken},   {"{state}", state}};
    QString filled = query;
    for (const auto &[marker, value] : values)
        filled.replace(QLatin1String(marker), URLEncoding::queryValue(value));
    return filled.replace("{pathRedirect}", URLEncoding::queryValue(m_strRedirectURL).replace(u'?', "%3F"));
}

QString BaseOpenAuth::get(const char *host, const QString &path, const char *contentType, bool isBearer)
{
    HttpOptions options;
    if (contentType)
        options.contentType = contentType;
    if (isBearer)
        options.headerItems = {{"Authorization", "Bearer " + m_strAccessToken}};
    const auto request = ServiceRequest::send("GET", addressAt(host, path), "", options);
    m_strRequestFailure = request.failure;
    return request.reply;
}
