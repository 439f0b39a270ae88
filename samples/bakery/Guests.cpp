/*
 * Builds the form for signing in and the form for writing to the bakery. The sign-in buttons share
 * one template of script, so they greet and report errors alike, and they put the profile into the
 * same two fields. The three kinds of message likewise share one subject and one text, and differ
 * in their receivers.
 */
#include "samples/bakery/Guests.h"

#include "samples/widgets/Socials.h"
#include "samples/writer/Layout.h"

namespace sample {

namespace {

void addLogin(Form &form, const QString &name, int kind, int displayType, const QRect &rect)
{
    auto &login = form.add<SNSLogin>(name, rect).attrib;
    login.oauthKind = kind;
    login.displayType = displayType;
    login.clientId = "bakery";
    login.clientSecret = "secret-of-the-sample";
    login.redirectUrl = "https://bakery.example/login";
    login.profileName = "NAME";
    login.profileEmail = "EMAIL";
    // Appends, since each button brings its own two handlers; an assignment would keep those of
    // the last button only. For NAVER the first line becomes "on NAVER.1531(token)".
    form.script.text += QString(R"(
        on %1.1531(token) { STATUS.203 = "Welcome!"; }
        on %1.1532(reason) { ShowMessage(reason, 0); }
    )")
                            .arg(name);
}

Form signIn()
{
    Form form = titledForm("Sign in");
    addText(form, "STATUS", "Sign in with one of your accounts.", {20, 100, 440, 50});
    addLogin(form, "NAVER", SNSLoginAttrib::Naver, 0, {65, 170, 350, 60});
    addLogin(form, "KAKAO", SNSLoginAttrib::Kakao, 0, {65, 245, 350, 60});
    addLogin(form, "GOOGLE", SNSLoginAttrib::Google, 1, {65, 320, 350, 60});
    addLogin(form, "FACEBOOK", SNSLoginAttrib::Facebook, 2, {210, 395, 60, 60});
    addField(form, "Name", "NAME", {140, 490, 320, 50});
    addField(form, "E-mail", "EMAIL", {140, 555, 320, 50});
    return form;
}

// The caption stands right below its button in the same column: the button starts at 260 and is 70
// high, so the caption starts at 330.
MessageAttrib &addMessage(Form &form, const QString &name, const QString &caption, int column, int type)
{
    addText(form, name + "_CAPTION", caption, gridCell(column, 330, 36));
    auto &message = form.add<MessageAtom>(name, gridCell(column, 260, 70)).attrib;
    message.messageType = type;
    // Names of fields on the form, in contrast to the receivers, whose inner quotes make them
    // constant texts.
    message.subject = "SUBJECT";
    message.content = "TEXT";
    return message;
}

Form contact()
{
    Form form = titledForm("Contact");
    addField(form, "Subject", "SUBJECT", {140, 110, 320, 50});
    addField(form, "Message", "TEXT", {140, 175, 320, 50});
    auto &mail = addMessage(form, "MAIL", "E-mail", 0, MessageAttrib::Mail);
    mail.receiver = "\"orders@bakery.example\"";
    mail.attach = "prices.txt";
    addMessage(form, "SMS", "SMS", 1, MessageAttrib::Sms).receiver = "\"0200000000\"";
    auto &push = addMessage(form, "PUSH", "Push", 2, MessageAttrib::RelayPush);
    push.receiver = "\"baker\"";
    push.title = "\"bakery\"";
    return form;
}

} // namespace

void offerSignIn(App &app)
{
    app.offer("SignIn", signIn());
}

void offerContact(App &app)
{
    // MAIL attaches the file by this name, so the two must stay the same.
    app.package.files["prices.txt"] = "Rye bread: 6,000\nRoll: 1,200\n";
    app.offer("Contact", contact());
}

} // namespace sample
