#include "store/market/MarketLogin.h"

#include "foundation/io/FileLib.h"
#include "foundation/io/VxLog.h"
#include "platform/io/Keychain.h"

#include <QFile>

namespace {

const QString g_country = "82"; // stands in front of every member ID
const QString g_service = "store";
const QString g_account = "StoreLoginPassword";
const QString g_cannotRead = "(%1)Property 파일을 읽을 수 없습니다";
const QString g_cannotSave = "(%1)Property 파일을 저장할 수 없습니다";

QString path()
{
    return FileLib::getDocumentsDirectory() + "/StoreProperty";
}

} // namespace

QString MarketLogin::memberId(const QString &typedId)
{
    return g_country + typedId;
}

QString MarketLogin::typedId() const
{
    return ID.startsWith(g_country) ? ID.mid(g_country.size()) : ID;
}

MarketLogin MarketLogin::loadProperty()
{
    QFile file(path());
    const QStringList fields = QString::fromUtf8(file.open(QIODevice::ReadOnly) ? file.readAll() : "").split('|');
    if (fields.size() < 4) {
        VxLog::info(g_cannotRead.arg(path()));
        return {};
    }
    const QStringList rest = fields.last(3); // only the ID may hold a "|" itself
    MarketLogin login{.ID = fields.first(fields.size() - 3).join('|'),
                      .password = rest[1],
                      .autoLogin = rest[2] == "Y",
                      .saveID = rest[0] == "Y"};
    if (!login.password.isEmpty())
        login.saveProperty(); // older files hold the password themselves
    else if (login.autoLogin)
        login.password = QString::fromUtf8(plat::Keychain::value(g_service, g_account));
    return login;
}

void MarketLogin::saveProperty() const
{
    const bool isKept = autoLogin ? plat::Keychain::set(password.toUtf8(), g_service, g_account)
                                  : plat::Keychain::remove(g_service, g_account);
    const bool remembersId = saveID || autoLogin;
    const QStringList fields = {remembersId ? ID : QString(), remembersId ? "Y" : "N", "", autoLogin ? "Y" : "N"};
    if (!FileLib::makeFile(path(), fields.join('|').toUtf8()) || !isKept)
        VxLog::error(g_cannotSave.arg(path()));
}
