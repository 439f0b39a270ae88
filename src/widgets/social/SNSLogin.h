#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Look.h"
#include "widgets/social/OpenAuthService.h"

// A button that logs the user in at a social service, and writes the token and the profile into inputs of its form.
class SNSLogin : public Look, private VxOpenAuthServiceDelegate
{
    STORED_CLASS(SNSLogin, Look)
public:
    bool startLogin(); // false: the service cannot be reached
    void deleteToken(const QString &token);

    void initControl() override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

private:
    void successAccessToken() override;
    void failAccessToken() override;
    void noAccessToken(bool isCancelled) override;

    ScriptResult get_AccessToken(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_AccessToken(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_startLogin(const CVarArrayX &args, VariantX &value);
    QImage getDefaultImage() const;
    bool isFacebook() const;
    void clickLogin();
    void setProfileValuesToAtom(const QStringList &values);
    void fillInput(const QString &name, const QString &text);
    void report(int eventId, const QString &text);

    static const ScriptMember<SNSLogin> s_members[];
    static const ScriptAction<SNSLogin> s_actions[];
    std::shared_ptr<OpenAuthService> m_pOpenAuthService;
    QString m_strAccessToken = ""; // belongs to scripts: a login leaves it alone
};
