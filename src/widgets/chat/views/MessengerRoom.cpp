#include "widgets/chat/views/MessengerRoom.h"

#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/controls/TextBox.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/touch/Tap.h"
#include "widgets/chat/MessengerDateLib.h"
#include "widgets/chat/MessengerRoomListData.h"
#include "widgets/chat/views/MessengerRoomCell.h"

namespace {

constexpr double InputHeight = 44;

// Messages of one user in one minute show picture and name at the first, and the time at the last.
void eliminateDuplicateTime(MessengerRoomData &previous, MessengerRoomData &next)
{
    const auto minute = [](const MessengerRoomData &message) { return QStringView(message.timeStamp).mid(11, 5); };
    if (previous.userName == next.userName)
        previous.isTimeStamp = next.isProfileImage = next.isUserName = minute(previous) != minute(next);
}

} // namespace

MessengerRoom::MessengerRoom(MessengerRoomDelegate &delegate, const MessengerRoomListData &room,
                             const QString &senderUserName)
    : MessengerScreen(InputHeight),
      m_delegate(delegate),
      m_nRoomID(room.roomID),
      m_strSenderUserName(senderUserName),
      m_receiverPicture(plat::decoded(room.profileImageData))
{
    if (m_receiverPicture.isNull())
        m_receiverPicture = getDefaultProfileImage();
    auto *tap = m_pTable->addGesture<plat::Tap>();
    tap->cancelsTouches = false;
    tap->onChange = [this](plat::Gesture &) { m_delegate.setSelectedAtom(false); };
    initControlOfTitleView(room.name);
    initControlOfEnterView();
}

void MessengerRoom::insertMessageToCell(MessengerRoomData message)
{
    if (!m_talkDataList.isEmpty())
        eliminateDuplicateTime(m_talkDataList.last(), message);
    m_talkDataList.append(std::move(message));
    m_pTable->reload();
    if (isSendMessage)
        messageViewScrollToBottom();
}

void MessengerRoom::setOtherLastVisitToRoom(const QString &visit)
{
    m_nOtherLatestVisit = MessengerDateLib::getTimeStampMiliis(visit);
    m_pTable->reload();
}

void MessengerRoom::messageRowPosition(bool isNew)
{
    if (std::exchange(isSendMessage, false) || m_talkDataList.isEmpty())
        return;
    if (isNew) {
        if (isTableViewScrollPositionBottom())
            messageViewScrollToBottom();
        return;
    }
    layout();
    if (m_nLastReadIndex > 0) {
        m_pTable->showRow(std::exchange(m_nLastReadIndex, 0), plat::Table::Bottom, false);
    } else {
        messageViewScrollToBottom();
        m_bAllReadMessage = true;
    }
    m_pTable->layout(); // the next message may follow at once, and asks where the table stands
}

void MessengerRoom::hiddenKeyboard()
{
    plat::TextBox::leaveAll(this);
}

void MessengerRoom::layout()
{
    const double width = bounds().width();
    if (width != m_pTable->frame().width()) {
        for (MessengerRoomData &message : m_talkDataList)
            message.textBox = {};
        m_pTable->reload();
    }
    MessengerScreen::layout();
    m_pTitle->setFrame({100, 0, qMax(0.0, width - 110), TitleHeight});
    m_pInputBar->setFrame({0, bounds().height() - InputHeight, width, InputHeight});
    m_pInput->setFrame({42, 0, qMax(0.0, width - 104), InputHeight});
    m_pSend->setFrame({width - 58, 2, 56, 40});
}

double MessengerRoom::rowHeight(plat::Table &table, int row)
{
    MessengerRoomData &message = m_talkDataList[row];
    return MessengerRoomCell::heightOf(message, message.userName == m_strSenderUserName, table.bounds().width());
}

plat::Cell *MessengerRoom::cell(plat::Table &table, int row)
{
    auto *cell = static_cast<MessengerRoomCell *>(table.used(MessengerRoomCell::Kind));
    if (!cell)
        cell = new MessengerRoomCell;
    const MessengerRoomData &message = m_talkDataList.at(row);
    const bool isMine = message.userName == m_strSenderUserName;
    const bool isUnread = isMine && m_nOtherLatestVisit <= MessengerDateLib::getTimeStampMiliis(message.timeStamp);
    cell->show(message, isMine, isUnread, m_receiverPicture);
    cell->loadPicture([this, row](QSizeF size) { pictureLoaded(row, size); });
    return cell;
}

void MessengerRoom::initControlOfTitleView(const QString &receiverUserName)
{
    auto *back = m_pTitleBar->add<plat::Button>(QRectF(10, 8, 35, 35));
    back->setBack(plat::Bundle::image("icon_back"));
    back->onTap = [this](plat::Button &) { close(); };
    m_pTitleBar->add<plat::ImageView>(QRectF(55, 8, 35, 35), getDefaultProfileImage());
    m_pTitle = m_pTitleBar->add<plat::Label>(QRectF(), receiverUserName);
    m_pTitle->setFont(plat::systemFont(17));
}

void MessengerRoom::initControlOfEnterView()
{
    m_pInputBar = add();
    m_pInputBar->setBackground(Qt::darkGray);
    m_pInputBar->setBorder(1, Qt::black);

    auto *photo = m_pInputBar->add<plat::Button>(QRectF(2, 2, 40, 40), QStringLiteral("+"));
    photo->setTitleColour(Qt::white);
    photo->onTap = [this](plat::Button &) { onAddButton(); };

    m_pInput = m_pInputBar->add<plat::TextBox>(QRectF(), true);
    m_pInput->setBackground(Qt::white);
    m_pInput->setFont(plat::systemFont(18));
    m_pInput->setPadding({5, 10, 5, 8});
    m_pInput->mayBegin = [this] {
        m_delegate.setSelectedAtom(true);
        return true;
    };
    m_pInput->onEnd = [this] { m_delegate.editingEnded(); };

    m_pSend = m_pInputBar->add<plat::Button>(QRectF(), plat::Bundle::text("chat.send"));
    m_pSend->setTitleColour(Qt::white);
    m_pSend->onTap = [this](plat::Button &) { onSendButton(); };
}

void MessengerRoom::close()
{
    m_delegate.setSelectedAtom(false);
    m_delegate.exitRoom(m_nRoomID, m_talkDataList.value(m_talkDataList.size() - 1));
}

void MessengerRoom::onAddButton()
{
    m_delegate.setSelectedAtom(false);
    stopFollowing();
    m_delegate.addContent(m_nRoomID, m_strSenderUserName);
}

void MessengerRoom::onSendButton()
{
    m_delegate.setSelectedAtom(false);
    stopFollowing();
    const QString text = m_pInput->text();
    if (text.isEmpty())
        return;
    m_delegate.sendMessage(m_nRoomID, {false, m_strSenderUserName, text, MessengerDateLib::getCurrentDateTime()});
    m_pInput->setText({});
}

void MessengerRoom::stopFollowing()
{
    m_bAllReadMessage = isContentMessage = false;
}

void MessengerRoom::pictureLoaded(int row, QSizeF size)
{
    if (!m_talkDataList[row].imageSize.isEmpty())
        return;
    m_talkDataList[row].imageSize = size;
    m_pTable->reloadRow(row);
    if (m_bAllReadMessage || isContentMessage)
        messageViewScrollToBottom();
}

bool MessengerRoom::isTableViewScrollPositionBottom() const
{
    return m_pTable->bounds().bottom() - m_pTable->inset().bottom() + 10 > m_pTable->content().height();
}

void MessengerRoom::messageViewScrollToBottom()
{
    m_pTable->reload(); // so that the table scrolls when it knows all heights
    m_pTable->showRow(int(m_talkDataList.size()) - 1, plat::Table::Bottom, false);
}
