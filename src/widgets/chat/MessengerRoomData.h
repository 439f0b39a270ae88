#pragma once

#include <QSizeF>
#include <QString>

// One message of a room.
struct MessengerRoomData
{
    bool isImage = false;
    QString userName;
    QString message; // the text, or the address of the picture
    QString timeStamp;
    bool isTimeStamp = true; // whether the bubble shows time, picture and name
    bool isProfileImage = true;
    bool isUserName = true;
    QSizeF imageSize{0, 0};
    QSizeF textBox; // invalid until the text is measured

    // What stands for the message in the list of rooms. The words are stored, and so the same in every language.
    QString summary() const { return isImage ? QStringLiteral("사진이 전송되었습니다.") : message; }
};
