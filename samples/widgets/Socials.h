#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/social/.
namespace sample {

struct MessageAttrib : LabelAttrib
{
    enum Type { Mail, Sms, RelayPush, ServerPush, ServiceSms };
    MessageAttrib() { id = 284; }

    int messageType = Mail;
    QString receiver, cc, bcc, subject, content, attach; // in quotes, or the name of a widget

protected:
    void fields(Archive &archive) const override;
};

using MessageAtom = PlainWidget<MessageAttrib, 283>;

struct SNSLoginAttrib : LookAttrib
{
    enum Kind { Naver, Kakao, Google, Facebook, Twitter, Apple };
    SNSLoginAttrib() { id = 669; }

    int oauthKind = Naver;
    QString clientId, clientSecret, redirectUrl;
    int displayType = 0; // 0 Korean, 1 English, 2 icon
    QString tokenVar, profileId, profileName, profileNickname, profileEmail, profileImageUrl; // names of inputs
    QString scope;
    int imageKey = -1;

protected:
    void fields(Archive &archive) const override;
};

class SNSLogin : public DrawnWidget<SNSLoginAttrib>
{
public:
    SNSLogin() : DrawnWidget(668) {}
};

WidgetList socialWidgets(); // one of each kind

} // namespace sample
