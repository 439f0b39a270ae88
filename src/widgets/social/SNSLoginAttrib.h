#pragma once

#include "engine/widget/bases/LookAttrib.h"

#include <QStringList>

// The record of the login button: the app's account at the service, and the inputs that take the results.
class SNSLoginAttrib : public LookAttrib
{
    STORED_CLASS(SNSLoginAttrib, LookAttrib)
public:
    void serialize(CArchiveX &archive) override;

    int oauthKind() const { return m_nOauthKind; }
    const QString &clientID() const { return m_strClientID; }
    const QString &clientSecret() const { return m_strClientSecret; }
    const QString &redirectURL() const { return m_strRedirectURL; }
    int displayType() const { return m_nDisplayType; }
    int imageKey() const { return m_nImageKey; } // below 0: the built-in look
    const QString &tokenProperVar() const { return m_strTokenProperVar; }
    QStringList profileTargets() const; // in the order of a profile's values

private:
    int m_nOauthKind = 0;
    QString m_strClientID;
    QString m_strClientSecret;
    QString m_strRedirectURL;
    int m_nDisplayType = 0;
    QString m_strTokenProperVar;
    QString m_strProfileID;
    QString m_strProfileName;
    QString m_strProfileNickname;
    QString m_strProfileEmail;
    QString m_strProfileImageURL;
    QString m_strScope;
    int m_nImageKey = -1;
    QString m_strDummies[4];
};
