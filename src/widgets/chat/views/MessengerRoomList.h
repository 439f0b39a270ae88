#pragma once

#include "widgets/chat/MessengerRoomListData.h"
#include "widgets/chat/views/MessengerScreen.h"

// The rooms of the user, in the order in which they arrive.
class MessengerRoomList : public MessengerScreen
{
public:
    explicit MessengerRoomList(std::function<void(int roomId)> openRoom);

    void addRoomListData(const MessengerRoomListData &room);
    void removeAllRoomData();
    MessengerRoomListData *findRoom(int roomId); // valid until the list changes; nullptr: not listed
    void updateRoomsInfo(int roomId, const QString &message, const QString &lastDate);

private:
    int rowCount(plat::Table &) override { return int(m_roomDataList.size()); }
    double rowHeight(plat::Table &, int) override { return 100; }
    plat::Cell *cell(plat::Table &table, int row) override;
    void rowTapped(plat::Table &table, int row) override;

    std::function<void(int)> m_openRoom;
    QList<MessengerRoomListData> m_roomDataList;
};
