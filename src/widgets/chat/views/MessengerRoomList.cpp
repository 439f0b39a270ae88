#include "widgets/chat/views/MessengerRoomList.h"

#include "foundation/io/ImageLoader.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/io/Net.h"
#include "platform/scroll/TextCell.h"
#include "widgets/chat/MessengerDateLib.h"

namespace {

constexpr char CellKind[] = "MessengerRoomListCell";

// One room: a picture, and beside it name and date above the last message.
class MessengerRoomListCell : public plat::TextCell
{
public:
    MessengerRoomListCell() : TextCell(CellKind)
    {
        icon->setMode(plat::ImageView::Stretch);
        icon->setCorner(25);
        icon->setClips(true);
        label->setFont(plat::fontNamed("Arial", 16, plat::Bold));
        m_pLastDate->setFont(plat::systemFont(16));
        m_pMessage->setFont(plat::systemFont(16));
        m_pNotice->setFont(label->font());
        m_pNotice->setColour(Qt::red);
        m_pNotice->setText(plat::Bundle::text("chat.newMessage"));
    }

    void show(const MessengerRoomListData &room)
    {
        icon->setPicture(MessengerScreen::getDefaultProfileImage());
        label->setText(room.name);
        m_pLastDate->setText(MessengerDateLib::getDateTimeStampFormatter(room.lastDate));
        m_pMessage->setText(room.message);
        m_pNotice->setHidden(room.isNewChartMsg);
    }

    void layout() override
    {
        Cell::layout();
        icon->setFrame({10, 15, 70, 70});
        const double height = plat::lineHeight(m_pMessage->font());
        const int middle = int(bounds().height()) / 2;
        placeLine(*label, *m_pLastDate, middle - height - 3, height);
        placeLine(*m_pMessage, *m_pNotice, middle + 3, height);
    }

private:
    // The left text ends where the right one begins.
    void placeLine(plat::Label &left, plat::Label &right, double top, double height)
    {
        const double width = right.isHidden() ? 0 : right.textSize().width();
        right.setFrame({bounds().width() - width - 10, top, width, height});
        left.setFrame({90, top, qMax(0.0, right.frame().left() - 95), height});
    }

    plat::Label *m_pLastDate = content->add<plat::Label>();
    plat::Label *m_pMessage = content->add<plat::Label>();
    plat::Label *m_pNotice = content->add<plat::Label>();
};

} // namespace

MessengerRoomList::MessengerRoomList(std::function<void(int)> openRoom)
    : MessengerScreen(0), m_openRoom(std::move(openRoom))
{
    auto *title = m_pTitleBar->add<plat::Label>(QRectF(), plat::Bundle::text("chat.title"));
    title->setFont(plat::systemFont(20, plat::Bold));
    title->setFrame({20, 0, title->textSize().width(), TitleHeight});
}

void MessengerRoomList::addRoomListData(const MessengerRoomListData &room)
{
    m_roomDataList.append(room);
    m_pTable->reload();
}

void MessengerRoomList::removeAllRoomData()
{
    m_roomDataList.clear();
    m_pTable->reload();
}

MessengerRoomListData *MessengerRoomList::findRoom(int roomId)
{
    const auto found = std::ranges::find(m_roomDataList, roomId, &MessengerRoomListData::roomID);
    return found == m_roomDataList.end() ? nullptr : &*found;
}

void MessengerRoomList::updateRoomsInfo(int roomId, const QString &message, const QString &lastDate)
{
    for (MessengerRoomListData &room : m_roomDataList) {
        if (room.roomID == roomId) {
            room.message = message;
            room.lastDate = lastDate;
        }
    }
    m_pTable->reload();
}

plat::Cell *MessengerRoomList::cell(plat::Table &table, int row)
{
    auto *cell = static_cast<MessengerRoomListCell *>(table.used(CellKind));
    if (!cell)
        cell = new MessengerRoomListCell;
    const MessengerRoomListData &room = m_roomDataList.at(row);
    cell->show(room);
    const auto loaded = [this, id = room.roomID](const QImage &picture) {
        MessengerRoomListData *listed = findRoom(id);
        if (listed && !picture.isNull() && listed->profileImageData.isEmpty())
            listed->profileImageData = plat::png(picture);
    };
    const plat::Net::AppScope nobody(".chat"); // another user has chosen the address
    ImageLoader::setImageURL(cell->icon, QUrl(room.profileImg), {}, loaded);
    return cell;
}

void MessengerRoomList::rowTapped(plat::Table &, int row)
{
    if (row >= m_roomDataList.size())
        return;
    m_roomDataList[row].isNewChartMsg = true;
    m_openRoom(m_roomDataList[row].roomID);
}
