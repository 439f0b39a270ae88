#pragma once

#include <QStringList>

#include <memory>
#include <optional>

// Speaks to one login service: makes the address of its page, exchanges the code for a token and reads the profile.
// All requests block.
class BaseOpenAuth
{
public:
    enum Kind { Naver, Kakao, Google, Facebook, Twitter, Apple };
    struct Provider; // what differs between the services

    static std::unique_ptr<BaseOpenAuth> createOpenAuth(int kind); // nullptr: no such kind
    static QString createState();
    BaseOpenAuth(int kind, const Provider &provider) : m_nOauthKind(kind), m_pProvider(&provider) {}

    int oauthKind() const { return m_nOauthKind; }
    QString serviceName() const;
    void setClient(const QString &id, const QString &secret);
    const QString &redirectURL() const { return m_strRedirectURL; }
    void setRedirectURL(const QString &address) { m_strRedirectURL = address; }
    const QString &accessToken() const { return m_strAccessToken; }
    void setAccessToken(const QString &token) { m_strAccessToken = token; }
    void askForEmail(); // Facebook tells the mail address only when the user has allowed that too

    QString getAuthroizationURL(); // with a new state; "": the service's address is not set
    bool isOwnState(const QString &state) const { return m_strState.isEmpty() || state == m_strState; }
    QString getAccessToken(const QString &code, const QString &state); // "": none
    [[nodiscard]] bool deleteToken();
    QStringList getProfileValues(); // id, nickname, picture's address, mail address, name; empty: none was read
    QStringList profileIn(const QString &reply) const;
    const QString &requestFailure() const { return m_strRequestFailure; } // why the last request brought no reply

private:
    QString fill(const QString &query, const QString &code = {}, const QString &state = {}) const;
    QString get(const char *host, const QString &path, const char *contentType = nullptr, bool isBearer = false);

    int m_nOauthKind;
    const Provider *m_pProvider;
    QString m_strClientID;
    QString m_strClientSecret;
    QString m_strRedirectURL;
    QString m_strAccessToken;
    QString m_strState; // in the address of the last login page
    QString m_strRequestFailure;
};
