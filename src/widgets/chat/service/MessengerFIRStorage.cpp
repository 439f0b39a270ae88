#include "widgets/chat/service/MessengerFIRStorage.h"

#include "foundation/io/VxLog.h"
#include "foundation/text/URLEncoding.h"
#include "platform/io/Net.h"
#include "widgets/chat/MessengerDateLib.h"
#include "widgets/chat/service/ChatAccount.h"
#include "widgets/chat/service/RealtimeDatabase.h"

#include <QJsonDocument>

namespace {

constexpr char UploadFailed[] = "failed Storage putData API";
constexpr double Pause = 3; // seconds before the next try

QString objectsAddress()
{
    return ChatAccount::setting("storageServer") + "/v0/b/" + ChatAccount::setting("bucket").remove("gs://") + "/o";
}

void finish(const QString &name, const plat::Reply &reply, const MessengerFIRStorage::Done &done)
{
    if (reply.status != 200) {
        VxLog::error(UploadFailed);
        return;
    }
    VxLog::debug(QString::asprintf("Storage Progress value: %f", 100.0));
    const QString token = QJsonDocument::fromJson(reply.body)["downloadTokens"].toString().section(u',', 0, 0);
    if (token.isEmpty())
        VxLog::error("failed Storage downloadURLWithCompletion API");
    else
        done(objectsAddress() + '/' + name + "?alt=media&token=" + URLEncoding::escaped(token, "-_"));
}

void send(const QString &name, const QByteArray &picture, const MessengerFIRStorage::Done &done)
{
    ChatAccount::instance().withToken([=](const QString &token) {
        plat::Request request{.url = QUrl(objectsAddress() + "?name=" + name),
                              .method = "POST",
                              .body = picture,
                              .headers = {{"Content-Type", "application/octet-stream"}}};
        if (!token.isEmpty())
            request.headers.append({"Authorization", "Firebase " + token.toUtf8()});
        ChatAccount::send(request, [=](const plat::Reply &reply) {
            static plat::Calls calls;
            const ChatAccount &account = ChatAccount::instance();
            const bool lacksToken = reply.status != 200 && account.isSignedIn() && !account.hasValidToken();
            if (reply.status == 0 || reply.status >= 500 || lacksToken)
                calls.after(Pause, [=] { send(name, picture, done); });
            else
                finish(name, reply, done);
        });
    });
}

void upload(const QString &path, const QByteArray &picture, const MessengerFIRStorage::Done &done)
{
    if (ChatAccount::setting("bucket").isEmpty())
        VxLog::error(UploadFailed);
    else
        send(URLEncoding::escaped(path, "-_."), picture, done);
}

} // namespace

void MessengerFIRStorage::uploadProfileFile(const QString &userId, const QByteArray &picture, const Done &done)
{
    if (RealtimeDatabase::isKey(userId))
        upload("profile/" + userId + ".jpg", picture, done);
    else
        VxLog::error(UploadFailed);
}

void MessengerFIRStorage::uploadFile(int roomId, const QByteArray &picture, const Done &done)
{
    upload(QString("%1/%2.jpg").arg(roomId).arg(MessengerDateLib::getCurrentDateTime()), picture, done);
}
