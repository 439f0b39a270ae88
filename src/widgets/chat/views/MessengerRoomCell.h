#pragma once

#include "platform/scroll/Cell.h"
#include "widgets/chat/MessengerRoomData.h"

namespace plat {
class ImageView;
class Label;
} // namespace plat

// One message: the user's own bubble at the right, the other's at the left with picture and name.
class MessengerRoomCell : public plat::Cell
{
public:
    static constexpr char Kind[] = "MessengerRoomCell";

    MessengerRoomCell();

    // Measures the text unless the message has its `textBox`, which show() relies on.
    static double heightOf(MessengerRoomData &message, bool isSender, double width);
    void show(const MessengerRoomData &message, bool isSender, bool isUnread, const QImage &profile);
    void loadPicture(const std::function<void(QSizeF)> &loaded); // of a picture message; `loaded` may run at once

    void layout() override;

private:
    MessengerRoomData m_message;
    bool m_bSender = false;
    QString m_strShownAddress; // of the picture that has arrived

    plat::ImageView *m_pProfile; // all belong to the content
    plat::Label *m_pUserName;
    plat::View *m_pBubble;
    plat::Label *m_pText;
    plat::ImageView *m_pPicture;
    plat::Label *m_pTime;
    plat::Label *m_pReadCount;
};
