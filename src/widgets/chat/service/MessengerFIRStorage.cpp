#include "widgets/chat/service/MessengerFIRStorage.h"

#include "foundation/io/FileLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/URLEncoding.h"
#include "platform/io/Defaults.h"
#include "platform/io/Net.h"
#include "widgets/chat/MessengerDateLib.h"
#include "widgets/chat/service/ChatAccount.h"
#include "widgets/chat/service/RealtimeDatabase.h"

#include <QDir>
#include <QFile>
#include <QJsonDocument>
#include <QSet>

namespace {

constexpr char UploadFailed[] = "failed Storage putData API";
constexpr int MostRetries = 200;                  // on a bad network: ten minutes
constexpr char KeptPhotos[] = "chatUnsentPhotos"; // their names, each with its room and sender
constexpr double Pause = 3;                       // seconds before the next one

QString objectsAddress()
{
    return ChatAccount::setting("storageServer") + "/v0/b/" + ChatAccount::setting("bucket").remove("gs://") + "/o";
}

QString folder()
{
    return FileLib::inside(FileLib::getDocumentsDirectory(), "chatPhotos");
}

void keep(const QString &name, const QVariantList &roomAndSender, const QByteArray &picture)
{
    if (!QDir().mkpath(folder()) || !FileLib::makeFile(FileLib::inside(folder(), name), picture))
        return;
    QVariantMap photos = plat::Defaults::value(KeptPhotos).toMap();
    photos[name] = roomAndSender;
    plat::Defaults::set(KeptPhotos, photos);
}

void forget(const QString &name)
{
    QVariantMap photos = plat::Defaults::value(KeptPhotos).toMap();
    if (!photos.remove(name))
        return;
    plat::Defaults::set(KeptPhotos, photos);
    FileLib::remove(FileLib::inside(folder(), name));
}

// The names of the uploads.
QSet<QString> &underWay()
{
    static QSet<QString> names;
    return names;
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

void send(const QString &name, const QByteArray &picture, const MessengerFIRStorage::Done &done, int retriesLeft)
{
    ChatAccount::instance().withToken([=](const QString &token) {
        plat::Request request{.url = QUrl(objectsAddress() + "?name=" + name),
                              .method = "POST",
                              .body = picture,
                              .headers = {{"Content-Type", "application/octet-stream"}}};
        if (!token.isEmpty())
            request.headers.append({"Authorization", "Firebase " + token.toUtf8()});
        ChatAccount::send(request, [=](const plat::Reply &reply) {
            const bool isAway = reply.status == 0 || reply.status >= 500;
            if (!isAway || retriesLeft == 0) {
                finish(name, reply, done);
                underWay().remove(name);
                const bool isHeard = reply.status == 200 || ChatAccount::instance().hasValidToken();
                if (!isAway && isHeard) // else it may succeed when a chat is opened again
                    forget(name);
                return;
            }
            static plat::Calls calls;
            calls.after(Pause, [=] { send(name, picture, done, retriesLeft - 1); });
        });
    });
}

// The name is that of the object in the bucket, escaped.
void upload(const QString &name, const QByteArray &picture, const MessengerFIRStorage::Done &done)
{
    underWay().insert(name);
    send(name, picture, done, MostRetries);
}

bool hasBucket()
{
    if (!ChatAccount::setting("bucket").isEmpty())
        return true;
    VxLog::error(UploadFailed);
    return false;
}

} // namespace

void MessengerFIRStorage::uploadProfileFile(const QString &userId, const QByteArray &picture, const Done &done)
{
    if (!RealtimeDatabase::isKey(userId))
        VxLog::error(UploadFailed);
    else if (hasBucket())
        upload(URLEncoding::escaped("profile/" + userId + ".jpg", "-_."), picture, done);
}

void MessengerFIRStorage::uploadFile(int roomId, const QString &sender, const QByteArray &picture,
                                     const PhotoDone &done)
{
    if (!hasBucket())
        return;
    const QString path = QString("%1/%2.jpg").arg(roomId).arg(MessengerDateLib::getCurrentDateTime());
    const QString name = URLEncoding::escaped(path, "-_.");
    keep(name, {roomId, sender}, picture);
    upload(name, picture, [=](const QString &address) { done(roomId, sender, address); });
}

void MessengerFIRStorage::uploadKeptFiles(const PhotoDone &done)
{
    const QVariantMap photos = plat::Defaults::value(KeptPhotos).toMap();
    for (const auto &[name, photo] : photos.asKeyValueRange()) {
        QFile file(FileLib::inside(folder(), name));
        if (underWay().contains(name) || !hasBucket())
            continue;
        if (!file.open(QIODevice::ReadOnly)) {
            forget(name);
            continue;
        }
        const int roomId = photo.toList().value(0).toInt();
        const QString sender = photo.toList().value(1).toString();
        upload(name, file.readAll(), [=](const QString &address) { done(roomId, sender, address); });
    }
}
