#pragma once

#include "widgets/chat/MessengerRoomData.h"
#include "widgets/chat/MessengerRoomListData.h"

#include <QHash>
#include <QJsonObject>

#include <functional>
#include <memory>

// Hears what the chat database has read.
class MessengerFIRDatabaseDelegate
{
public:
    virtual ~MessengerFIRDatabaseDelegate() = default;

    virtual void addRoomListData(const MessengerRoomListData &room) = 0;
    virtual void replaceLastVisitOfRoomListData(int roomId, int index, const QString &visit) = 0;
    virtual void readDataToRoomTableView(const MessengerRoomData &message) = 0;
    virtual void setOtherLastVisitToRoom(const QString &visit) = 0;
    virtual void setReadIndex() = 0;                 // the last message is the first that the user has not seen
    virtual void messageRowPosition(bool isNew) = 0; // false: the stored messages are complete
    virtual void doProcessMangerForChattingRoomExist(bool exists) = 0;
    virtual void doProcessMangerForCreateRoomSucceed() = 0;
    virtual void doProcessMangerForCreaeteRoomFailed(const QString &message) = 0;
};

// Who is who in a room. The indexes count in the room's pairs, where its creator stands first.
struct MessengerRoomInfomation
{
    QString myName; // the user's name in this room: the present one may be another
    QString otherName;
    int otherIndex = -1;
    int myIndex = -1;
};

// Reads and writes the tree of users, rooms and messages for one widget. The sender is the user of this device.
class MessengerFIRDatabase
{
public:
    explicit MessengerFIRDatabase(MessengerFIRDatabaseDelegate &delegate) : m_delegate(delegate) {}
    Q_DISABLE_COPY(MessengerFIRDatabase)

    static void addUsers(const QString &userId, const QString &userName, const QString &profileImg);
    void checkChatRoom(const QString &sender, const QString &receiver);
    void createChatRoom(const QString &sender, const QString &receiver);

    void setUserSetting(const QString &sender); // drops the reads for the sender before
    const QString &senderUserName() const { return m_strSenderUserName; }
    void readUserRooms();
    void readRoom(int roomId, const std::function<void(const QStringList &lastVisit)> &completion);

    void loadPreviousMessages(const MessengerRoomListData &room); // also follows the room, until removeObserverHandel()
    void removeObserverHandel();
    bool hasPreviousMessages() const { return m_bReadPreviosMessage; } // the open room shows all that is stored
    static void writeMessage(int roomId, const MessengerRoomData &message);

private:
    struct User
    {
        QString id;
        QString name;
        QString profileImg;
    };

    bool sendProcessMagerFailedMessage(const User &sender, const User &receiver);
    void createRoomNumnber(const User &sender, const User &receiver, int triesLeft);
    void writeChartRoomDB(const QString &room, const User &sender, const User &receiver);
    void readRooms(int roomId);
    void takeMessages(int roomId, const QJsonObject &messages);
    void takeMessage(const MessengerRoomData &message);
    void takeRoomChanges(int roomId, const QJsonObject &changes);
    void writeSenderLastVisitDateTime(int roomId);

    MessengerFIRDatabaseDelegate &m_delegate;
    QString m_strSender;
    QString m_strSenderUserName;
    QHash<int, MessengerRoomInfomation> m_roomInfo;
    std::shared_ptr<void> m_reads = std::make_shared<int>(); // owns the reads that are under way
    std::shared_ptr<void> m_senderReads = std::make_shared<int>();

    // The open room
    MessengerRoomInfomation m_open;
    QString m_myLatestVisit; // the last visit before this one; empty once the reading position is found
    QString m_roomLastDate;
    bool m_bReadPreviosMessage = false;
    std::shared_ptr<void> m_messageObserver;
    std::shared_ptr<void> m_roomObserver;
};
