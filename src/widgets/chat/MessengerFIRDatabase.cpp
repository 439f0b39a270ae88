#include "widgets/chat/MessengerFIRDatabase.h"

#include "foundation/device/SystemLib.h"
#include "foundation/io/VxLog.h"
#include "widgets/chat/MessengerDateLib.h"
#include "widgets/chat/service/RealtimeDatabase.h"

#include <QJsonArray>
#include <QRandomGenerator>

namespace {

constexpr int RoomNumberTries = 10;

RealtimeDatabase &tree()
{
    return RealtimeDatabase::instance();
}

QString visitKey(const QString &userName)
{
    return "lastVisit_" + userName;
}

QStringList pairOf(const QJsonValue &room, const char *key)
{
    return room[QLatin1String(key)].toString().split(u'@');
}

QStringList visitsOf(const QJsonValue &room)
{
    QStringList visits;
    for (const QString &name : pairOf(room, "roomUserList"))
        visits << room[visitKey(name)].toString();
    return visits;
}

// In the service's order: keys that are numbers first, by value. A node with only small numbers comes as a list.
QJsonArray childrenOf(const QJsonValue &node)
{
    if (node.isArray())
        return node.toArray();
    const auto rank = [](const QString &key) {
        bool isNumber = false;
        const int number = key.toInt(&isNumber);
        return std::pair(!isNumber, number);
    };
    QStringList keys = node.toObject().keys();
    std::stable_sort(keys.begin(), keys.end(), [&](const QString &a, const QString &b) { return rank(a) < rank(b); });
    QJsonArray children;
    for (const QString &key : std::as_const(keys))
        children << node[key];
    return children;
}

MessengerRoomData getMesssengerRoomTalkData(const QJsonValue &node)
{
    return {.isImage = node["image"].toString() == "TRUE",
            .userName = node["userName"].toString(),
            .message = node["message"].toString(),
            .timeStamp = node["timeStamp"].toString()};
}

} // namespace

void MessengerFIRDatabase::addUsers(const QString &userId, const QString &userName, const QString &profileImg)
{
    if (userId.isEmpty() || userName.isEmpty())
        return;
    tree().set({"users", userId, "profileImg"}, profileImg);
    tree().set({"users", userId, "userName"}, userName);
    tree().set({"users", userId, "UUIDHash"}, SystemLib::getUUIDToHash());
}

void MessengerFIRDatabase::checkChatRoom(const QString &sender, const QString &receiver)
{
    if (sender.isEmpty() && receiver.isEmpty())
        return;
    tree().read({"userRooms", sender, receiver}, m_reads,
                [this](const QJsonValue &room) { m_delegate.doProcessMangerForChattingRoomExist(!room.isNull()); });
}

void MessengerFIRDatabase::createChatRoom(const QString &sender, const QString &receiver)
{
    const auto readUser = [this](const QString &id, const std::function<void(const User &)> &found) {
        tree().read({"users", id}, m_reads, [id, found](const QJsonValue &record) {
            if (!record.isNull())
                found({id, record["userName"].toString(), record["profileImg"].toString()});
        });
    };
    readUser(sender, [this, readUser, receiver](const User &first) {
        readUser(receiver, [this, first](const User &second) {
            if (!sendProcessMagerFailedMessage(first, second))
                createRoomNumnber(first, second, RoomNumberTries);
        });
    });
}

void MessengerFIRDatabase::setUserSetting(const QString &sender)
{
    m_strSender = sender;
    m_strSenderUserName.clear();
    m_senderReads = std::make_shared<int>();
    tree().read({"users", sender}, m_senderReads,
                [this](const QJsonValue &record) { m_strSenderUserName = record["userName"].toString(); });
}

void MessengerFIRDatabase::readUserRooms()
{
    m_roomInfo.clear();
    tree().read({"userRooms", m_strSender}, m_senderReads, [this](const QJsonValue &rooms) {
        for (const QJsonValue room : childrenOf(rooms)) {
            if (!room.isNull())
                readRooms(room.toVariant().toInt());
        }
    });
}

void MessengerFIRDatabase::readRoom(int roomId, const std::function<void(const QStringList &)> &completion)
{
    tree().read({"rooms", QString::number(roomId)}, m_senderReads, [completion](const QJsonValue &room) {
        if (!room.isNull())
            completion(visitsOf(room));
    });
}

void MessengerFIRDatabase::loadPreviousMessages(const MessengerRoomListData &room)
{
    const int id = room.roomID;
    m_open = m_roomInfo.value(id);
    m_myLatestVisit = room.lastVisit.value(m_open.myIndex);
    m_roomLastDate = room.lastDate;
    m_delegate.setOtherLastVisitToRoom(room.lastVisit.value(m_open.otherIndex));
    m_bReadPreviosMessage = false;
    m_messageObserver = tree().observe({"message", QString::number(id)}, DatabaseStream::Added,
                                       [this, id](const QJsonObject &messages) { takeMessages(id, messages); });
    m_roomObserver = tree().observe({"rooms", QString::number(id)}, DatabaseStream::AddedOrChanged,
                                    [this, id](const QJsonObject &changes) { takeRoomChanges(id, changes); });
}

void MessengerFIRDatabase::removeObserverHandel()
{
    m_roomObserver.reset();
    m_messageObserver.reset();
}

void MessengerFIRDatabase::writeMessage(int roomId, const MessengerRoomData &message)
{
    const QString room = QString::number(roomId);
    tree().set({"message", room, tree().newKey()}, QJsonObject{{"image", message.isImage ? "TRUE" : "FALSE"},
                                                               {"message", message.message},
                                                               {"timeStamp", message.timeStamp},
                                                               {"userName", message.userName}});
    tree().set({"rooms", room, "lastMessage"}, message.summary());
    tree().set({"rooms", room, "lastDate"}, message.timeStamp);
}

// True: a name is missing. Scripts get the text, so it is the same in every language.
bool MessengerFIRDatabase::sendProcessMagerFailedMessage(const User &sender, const User &receiver)
{
    if (!sender.name.isEmpty() && !receiver.name.isEmpty())
        return false;
    static const QString lacksBoth = "송/수신자의 정보가 없습니다.";
    static const QString lacksSender = "송신자의 정보가 없습니다.";
    static const QString lacksReceiver = "수신자의 정보가 없습니다.";
    m_delegate.doProcessMangerForCreaeteRoomFailed(!sender.name.isEmpty()    ? lacksReceiver
                                                   : receiver.name.isEmpty() ? lacksBoth
                                                                             : lacksSender);
    return true;
}

void MessengerFIRDatabase::createRoomNumnber(const User &sender, const User &receiver, int triesLeft)
{
    qint32 number = -1;
    while (number == -1)
        number = qint32(QRandomGenerator::global()->generate());
    const QString room = QString::number(number);
    tree().read({"rooms", room}, m_reads, [=, this](const QJsonValue &taken) {
        if (taken.isNull())
            writeChartRoomDB(room, sender, receiver);
        else if (triesLeft > 1)
            createRoomNumnber(sender, receiver, triesLeft - 1);
        else
            VxLog::error("Chat: no free room number was found");
    });
}

void MessengerFIRDatabase::writeChartRoomDB(const QString &room, const User &sender, const User &receiver)
{
    tree().set({"userRooms", sender.id, receiver.id}, room);
    tree().set({"userRooms", receiver.id, sender.id}, room);
    tree().set({"rooms", room, "roomUserList"}, QString(sender.name + '@' + receiver.name));
    tree().set({"rooms", room, "roomUserID"}, QString(sender.id + '@' + receiver.id));
    tree().set({"rooms", room, "profileImg"}, QString(sender.profileImg + '@' + receiver.profileImg));
    tree().set({"rooms", room, "lastDate"}, MessengerDateLib::getCurrentDateTime());
    tree().set({"rooms", room, visitKey(sender.name)}, "");
    tree().set({"rooms", room, visitKey(receiver.name)}, "");
    m_delegate.doProcessMangerForCreateRoomSucceed();
}

void MessengerFIRDatabase::readRooms(int roomId)
{
    tree().read({"rooms", QString::number(roomId)}, m_senderReads, [this, roomId](const QJsonValue &room) {
        const QStringList names = pairOf(room, "roomUserList");
        const QStringList ids = pairOf(room, "roomUserID");
        if (names.size() != 2 || ids.size() < 2)
            return;
        // By id, since two users may have one name; by name where an "@" in an id has broken the pair of ids.
        const bool isSecond =
            ids.size() == 2 && ids.contains(m_strSender) ? ids[0] != m_strSender : names[1] == m_strSenderUserName;
        const int mine = isSecond ? 1 : 0;
        const int other = 1 - mine;
        m_roomInfo.insert(roomId, {names[mine], names[other], other, mine});

        MessengerRoomListData row{.roomID = roomId,
                                  .profileImg = pairOf(room, "profileImg").value(other),
                                  .name = names[other],
                                  .userID = ids[other],
                                  .message = room["lastMessage"].toString(),
                                  .lastDate = room["lastDate"].toString(),
                                  .lastVisit = visitsOf(room)};
        const QDateTime visit = MessengerDateLib::dateTimeWithString(row.lastVisit[mine]);
        row.isNewChartMsg = visit.isValid() && visit > MessengerDateLib::dateTimeWithString(row.lastDate);
        m_delegate.addRoomListData(row);
    });
}

void MessengerFIRDatabase::takeMessages(int roomId, const QJsonObject &messages)
{
    for (const QJsonValue node : messages)
        takeMessage(getMesssengerRoomTalkData(node));
    // The first batch is all that is stored, also when no message of it bears the room's date.
    const bool isPlaced = std::exchange(m_bReadPreviosMessage, true);
    m_myLatestVisit.clear();
    if (messages.isEmpty())
        return;
    if (!isPlaced)
        m_delegate.messageRowPosition(false);
    writeSenderLastVisitDateTime(roomId);
}

void MessengerFIRDatabase::takeMessage(const MessengerRoomData &message)
{
    m_delegate.readDataToRoomTableView(message);
    if (m_bReadPreviosMessage) {
        m_delegate.messageRowPosition(true);
        return;
    }
    if (!m_myLatestVisit.isEmpty() && MessengerDateLib::getTimeStampMiliis(message.timeStamp) >=
                                          MessengerDateLib::getTimeStampMiliis(m_myLatestVisit)) {
        m_delegate.setReadIndex();
        m_myLatestVisit.clear();
    }
    if (message.timeStamp == m_roomLastDate) {
        m_delegate.messageRowPosition(false);
        m_bReadPreviosMessage = true;
    }
}

void MessengerFIRDatabase::takeRoomChanges(int roomId, const QJsonObject &changes)
{
    const QJsonValue visit = changes[visitKey(m_open.otherName)];
    if (visit.isUndefined())
        return;
    m_delegate.setOtherLastVisitToRoom(visit.toString());
    m_delegate.replaceLastVisitOfRoomListData(roomId, m_open.otherIndex, visit.toString());
}

void MessengerFIRDatabase::writeSenderLastVisitDateTime(int roomId)
{
    const QString now = MessengerDateLib::getCurrentDateTime();
    tree().set({"rooms", QString::number(roomId), visitKey(m_open.myName)}, now);
    m_delegate.replaceLastVisitOfRoomListData(roomId, m_open.myIndex, now);
}
