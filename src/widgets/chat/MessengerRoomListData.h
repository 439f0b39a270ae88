#pragma once

#include <QStringList>

// One room in the list. Picture, name and id are those of the other user.
struct MessengerRoomListData
{
    int roomID = 0;
    QString profileImg;
    QString name;
    QString userID;
    QString message;
    QString lastDate;
    QStringList lastVisit;      // of both users, the room's creator first
    bool isNewChartMsg = false; // true: nothing new is waiting
    QByteArray profileImageData;
};
