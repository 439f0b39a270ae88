#include "widgets/chat/service/MessengerFIRAuth.h"

#include "engine/app/AppSetting.h"
#include "engine/document/VudirERer.h"
#include "engine/widget/CAtom.h"
#include "foundation/io/HttpLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/URLEncoding.h"
#include "widgets/chat/LumoMessengerAttrib.h"
#include "widgets/chat/service/ChatAccount.h"

#include <QUuid>

void MessengerFIRAuth::signInMessenger()
{
    m_calls.hear(ChatAccount::SignedOut, [this](const QVariantMap &) { stateChanged(); });
    stateChanged();
}

void MessengerFIRAuth::stateChanged()
{
    ChatAccount &account = ChatAccount::instance();
    const bool isSignedIn = account.isSignedIn();
    VxLog::info(isSignedIn ? "Chat: the device is signed in" : "Chat: the device is not signed in");
    if (isSignedIn || m_bLoging)
        return;
    const auto token = [weak = weak_from_this()] {
        const auto auth = weak.lock();
        return auth ? auth->getCustomToken() : QString();
    };
    account.signIn(token, [weak = weak_from_this()](bool succeeded) {
        VxLog::info(succeeded ? "FireBase Auth login success" : "FireBase Auth login failed");
        if (const auto auth = weak.lock())
            auth->m_bLoging = succeeded;
    });
}

QString MessengerFIRAuth::getCustomToken() const
{
    const auto *attrib = m_messenger.getAttrib<LumoMessengerAttrib>();
    const QString relay = ChatAccount::setting(isJapanese() ? "relayJapan" : "relay");
    if (!attrib || relay.isEmpty())
        return {};
    const auto value = [this](const QString &text) {
        return URLEncoding::queryValue(m_messenger.getValueWithProperty(text));
    };
    const QString address = QString("%1?uid=%2&productcode=%3&projectid=%4&countrycode=%5")
                                .arg(relay, QUuid::createUuid().toString(QUuid::Id128), value(attrib->productCode()),
                                     value(attrib->projectID()), isJapanese() ? "jp" : "kr");
    return HttpLib().get(address, "", HttpLib::Text, {.contentType = "application/x-www-form-urlencoded"}).toString();
}

bool MessengerFIRAuth::isJapanese() const
{
    const VudirERer *document = m_messenger.getDocument();
    return document && document->appSetting() && document->appSetting()->languageCode() == 3;
}
