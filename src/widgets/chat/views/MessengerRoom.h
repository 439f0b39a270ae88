#pragma once

#include "platform/screen/Keys.h"
#include "widgets/chat/MessengerRoomData.h"
#include "widgets/chat/views/MessengerScreen.h"

#include <QImage>

struct MessengerRoomListData;

namespace plat {
class Button;
class Label;
class TextBox;
} // namespace plat

// Hears what the user does in a room.
class MessengerRoomDelegate
{
public:
    virtual ~MessengerRoomDelegate() = default;

    virtual void setSelectedAtom(bool selected) = 0; // true: the user begins to type; false: the keyboard is to go
    virtual void editingEnded() = 0;
    virtual void exitRoom(int roomId, const MessengerRoomData &last) = 0; // `last` is empty for a room without messages
    virtual void addContent(int roomId, const QString &sender) = 0;
    virtual void sendMessage(int roomId, const MessengerRoomData &message) = 0;
};

// An open room: the messages between a title bar with the way back and a bar to write in.
class MessengerRoom : public MessengerScreen, public plat::BackKeyTaker
{
public:
    MessengerRoom(MessengerRoomDelegate &delegate, const MessengerRoomListData &room, const QString &senderUserName);

    int roomID() const { return m_nRoomID; }
    void insertMessageToCell(MessengerRoomData message);
    void setOtherLastVisitToRoom(const QString &visit);
    void setReadIndex() { m_nLastReadIndex = int(m_talkDataList.size()) - 1; }
    void messageRowPosition(bool isNew);
    void hiddenKeyboard();

    void layout() override;
    void backKeyPressed() override { close(); }

    bool isSendMessage = false;    // the user has just sent a message, which is to come into view
    bool isContentMessage = false; // the user has just picked a photo

private:
    int rowCount(plat::Table &) override { return int(m_talkDataList.size()); }
    double rowHeight(plat::Table &table, int row) override;
    plat::Cell *cell(plat::Table &table, int row) override;
    void dragBegan(plat::ScrollView &) override { stopFollowing(); }

    void initControlOfTitleView(const QString &receiverUserName);
    void initControlOfEnterView();
    void close();
    void onAddButton();
    void onSendButton();
    void stopFollowing();
    void pictureLoaded(int row, QSizeF size);
    bool isTableViewScrollPositionBottom() const;
    void messageViewScrollToBottom();

    MessengerRoomDelegate &m_delegate;
    int m_nRoomID;
    QString m_strSenderUserName;
    QImage m_receiverPicture;
    QList<MessengerRoomData> m_talkDataList;
    int m_nLastReadIndex = 0;       // 0: none
    bool m_bAllReadMessage = false; // the table stays at its end while pictures arrive
    qint64 m_nOtherLatestVisit = 0;

    plat::Label *m_pTitle = nullptr; // all belong to this view
    plat::View *m_pInputBar = nullptr;
    plat::TextBox *m_pInput = nullptr;
    plat::Button *m_pSend = nullptr;
};
