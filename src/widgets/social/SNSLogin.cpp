#include "widgets/social/SNSLogin.h"

#include "engine/document/VudirERer.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/Events.h"
#include "engine/widget/MemberId.h"
#include "foundation/graphics/ObjectImage.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/controls/ImageView.h"
#include "platform/drawing/Drawing.h"
#include "platform/screen/Controller.h"
#include "platform/touch/Tap.h"
#include "widgets/social/AuthorizationBaseViewController.h"
#include "widgets/social/LoginButton.h"
#include "widgets/social/SNSLoginAttrib.h"
#include "widgets/social/ServiceRequest.h"

const ScriptMember<SNSLogin> SNSLogin::s_members[] = {
    // short number, id, read, write
    {0, MemberId::Value, &SNSLogin::get_AccessToken, &SNSLogin::set_AccessToken},
    {1, MemberId::Hidden, &SNSLogin::get_GdiProperty, &SNSLogin::set_GdiProperty},
    {2, MemberId::Disabled, &SNSLogin::get_GdiProperty, &SNSLogin::set_GdiProperty},
};

const ScriptAction<SNSLogin> SNSLogin::s_actions[] = {
    {3, 821, &SNSLogin::raw_startLogin},
    {4, MemberId::Move, &SNSLogin::raw_MoveAtom},
};

bool SNSLogin::startLogin()
{
    const auto *attrib = getAttrib<SNSLoginAttrib>();
    const bool isUnderWay = dynamic_cast<AuthorizationBaseViewController *>(plat::Controller::top());
    if (!attrib || !screen() || isUnderWay) // a tap and its handler may both start one
        return true;
    m_pOpenAuthService =
        std::make_shared<OpenAuthService>(attrib->oauthKind(), static_cast<VxOpenAuthServiceDelegate &>(*this));
    QString redirect = attrib->redirectURL();
    if (isFacebook()) {
        m_pOpenAuthService->askForEmail();
        if (redirect.isEmpty())
            redirect = ServiceRequest::setting("facebookLogin") + "/connect/login_success.html";
    }
    return m_pOpenAuthService->getAccessToken(*screen(), attrib->clientID(), attrib->clientSecret(), redirect);
}

void SNSLogin::deleteToken(const QString &token)
{
    if (const auto *attrib = getAttrib<SNSLoginAttrib>())
        OpenAuthService(attrib->oauthKind(), *this).deleteToken(attrib->clientID(), attrib->clientSecret(), token);
}

void SNSLogin::initControl()
{
    auto *button = makeControl<plat::ImageView>();
    if (!button)
        return;
    button->takesTouches = true;
    button->setMode(plat::ImageView::Fit);
    button->setPicture(getDefaultImage());
    button->addGesture<plat::Tap>()->onChange = [this](plat::Gesture &) { clickLogin(); };
}

ScriptResult SNSLogin::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return findMember(s_members, id) ? readMember(*this, s_members, id, args, value) : ScriptResult::Done;
}

ScriptResult SNSLogin::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return findMember(s_members, id) ? writeMember(*this, s_members, id, args, value) : ScriptResult::Done;
}

ScriptResult SNSLogin::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

void SNSLogin::successAccessToken()
{
    const auto service = m_pOpenAuthService; // a script that hears of a new value may start another login
    const auto *attrib = getAttrib<SNSLoginAttrib>();
    const QString token = service->accessToken();
    if (!isFacebook())
        fillInput(attrib->tokenProperVar(), token);
    const QStringList profile = service->getProfileValues(attrib->clientID(), attrib->clientSecret(), token);
    if (!isFacebook()) {
        setProfileValuesToAtom(profile);
        m_calls.after(1, [this, token] { report(WidgetEvent::LoginSucceeded, token); });
    } else if (profile.isEmpty()) {
        report(WidgetEvent::LoginFailed, service->errorDescription());
    } else {
        setProfileValuesToAtom(profile);
        report(WidgetEvent::LoginSucceeded, token);
    }
}

void SNSLogin::failAccessToken()
{
    if (isFacebook())
        noAccessToken(false);
    else
        report(WidgetEvent::LoginFailed, QString(m_pOpenAuthService->errorDescription()));
}

void SNSLogin::noAccessToken(bool isCancelled)
{
    if (isFacebook())
        VxLog::info(isCancelled ? "SNSLogin:startFacebookLogin - cancelled" : "SNSLogin:startFacebookLogin - error");
}

ScriptResult SNSLogin::get_AccessToken(int, const CVarArrayX &, VariantX &value)
{
    value.setValueWithString(m_strAccessToken);
    return ScriptResult::Done;
}

ScriptResult SNSLogin::set_AccessToken(int, const CVarArrayX &, const VariantX &value)
{
    m_strAccessToken = value.toStringX();
    return ScriptResult::Done;
}

ScriptResult SNSLogin::raw_startLogin(const CVarArrayX &, VariantX &)
{
    startLogin();
    return ScriptResult::Done;
}

QImage SNSLogin::getDefaultImage() const
{
    const auto *attrib = getAttrib<SNSLoginAttrib>();
    if (!attrib)
        return {};
    if (attrib->imageKey() < 0)
        return loginButtonImage(attrib->oauthKind(), attrib->displayType());
    const ObjectImage *image = attrib->getImage(attrib->imageKey());
    return image ? plat::decoded(image->imageData()) : QImage();
}

bool SNSLogin::isFacebook() const
{
    return getAttrib<SNSLoginAttrib>()->oauthKind() == BaseOpenAuth::Facebook;
}

void SNSLogin::clickLogin()
{
    if (!m_pAttrib || m_pAttrib->isDisabled())
        return;
    selectTouchedRow(*this);
    if (!startLogin())
        ServiceRequest::tellUnreachable();
    raiseEvent(WidgetEvent::Click);
}

void SNSLogin::setProfileValuesToAtom(const QStringList &values)
{
    const QStringList targets = getAttrib<SNSLoginAttrib>()->profileTargets();
    for (qsizetype i = 0; i < targets.size(); ++i)
        fillInput(targets[i], values.value(i));
}

void SNSLogin::fillInput(const QString &name, const QString &text)
{
    CAtom *target = m_objDoc && !name.isEmpty() ? m_objDoc->getAtomByVaName(name) : nullptr;
    if (isA(target, AtomKind::Input))
        target->setContentString(text, false);
}

void SNSLogin::report(int eventId, const QString &text)
{
    if (!m_objDoc || hasLeft())
        return;
    hideWaitView();
    raiseNestedEvent(eventId, CVarArrayX::arguments({VariantX(text)}));
}
