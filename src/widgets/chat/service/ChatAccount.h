#pragma once

#include "platform/core/Calls.h"

#include <QDateTime>
#include <QJsonObject>

namespace plat {
struct Reply;
struct Request;
} // namespace plat

// The device's sign-in at the chat service. It lasts beyond the end of the program.
class ChatAccount
{
public:
    static constexpr char SignedOut[] = "chatSignedOut"; // told when the service no longer knows the device

    static ChatAccount &instance();
    static QString setting(const char *name); // of settings/chat.properties
    // A request that nobody needs to keep: it runs to its end, or to that of the program.
    static void send(const plat::Request &request, const std::function<void(const plat::Reply &)> &ends);

    bool isSignedIn() const;
    bool hasValidToken() const; // false while a sign-in or a renewal fails
    // Asks for the custom token in the next pass, unless a sign-in has succeeded by then.
    void signIn(std::function<QString()> customToken, std::function<void(bool succeeded)> done);
    // Waits for a sign-in or a renewal that is under way. The token is "" when the device is not signed in.
    void withToken(std::function<void(const QString &idToken)> use);
    void expire() { m_validUntil = {}; } // the service has refused the token

private:
    struct SignIn
    {
        std::function<QString()> customToken;
        std::function<void(bool)> done;
    };

    void proceed();
    void runSignIn();
    void renew();
    void post(const QString &address, const QByteArray &type, const QByteArray &body,
              const std::function<void(const plat::Reply &)> &done);
    bool keep(const QJsonValue &idToken, const QJsonValue &refreshToken, const QJsonValue &seconds);

    QString m_strIdToken;
    QByteArray m_refreshToken; // the one that the id token came with
    QDateTime m_validUntil;
    bool m_bBusy = false;
    bool m_bRenewalTried = false; // for the calls that wait now
    QList<SignIn> m_signIns;
    QList<std::function<void(const QString &)>> m_waiting;
    plat::Calls m_calls;
};
