#include "widgets/chat/LumoMessenger.h"

#include "engine/document/VudirERer.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/Events.h"
#include "engine/widget/MemberId.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/core/Device.h"
#include "platform/drawing/Drawing.h"
#include "platform/services/Cameras.h"
#include "widgets/chat/LumoMessengerAttrib.h"
#include "widgets/chat/MessengerDateLib.h"
#include "widgets/chat/service/MessengerFIRAuth.h"
#include "widgets/chat/service/MessengerFIRStorage.h"
#include "widgets/chat/views/MessengerRoomList.h"

namespace {

enum Member { SenderId = 849, ReceiverId = 850, CheckChatRoom = 853, CreateChatRoom = 854 };

QRectF withinWidthLimit(QRectF frame)
{
    const plat::Device &device = plat::Device::current();
    const double limit = device.shownScreen().width() * device.scale * 5 / 3;
    if (frame.width() > limit)
        frame.setWidth(int(limit - 10));
    return frame;
}

} // namespace

const ScriptMember<LumoMessenger> LumoMessenger::s_members[] = {
    {0, MemberId::Value, nullptr, nullptr},
    {1, MemberId::Hidden, &LumoMessenger::get_GdiProperty, &LumoMessenger::set_GdiProperty},
    {2, SenderId, &LumoMessenger::get_UserProperty, &LumoMessenger::set_UserProperty},
    {3, ReceiverId, &LumoMessenger::get_UserProperty, &LumoMessenger::set_UserProperty},
};

const ScriptAction<LumoMessenger> LumoMessenger::s_actions[] = {
    {4, CheckChatRoom, &LumoMessenger::raw_ChattingRoom},
    {5, CreateChatRoom, &LumoMessenger::raw_ChattingRoom},
};

void LumoMessenger::setRunmode()
{
    removeControl();
    m_pAuth = std::make_shared<MessengerFIRAuth>(*this);
    m_pAuth->signInMessenger();
    m_pDatabase = std::make_shared<MessengerFIRDatabase>(static_cast<MessengerFIRDatabaseDelegate &>(*this));
    Look::setRunmode();
}

// A change of size keeps the rooms, and what the user is typing.
void LumoMessenger::initControl()
{
    plat::View *view = control();
    if (!view) {
        view = makeControl<plat::View>();
        if (!view)
            return;
        view->setBorder(1, Qt::black);
        view->setClips(true);
        m_pRoomList = view->add<MessengerRoomList>([this](int roomId) { openRoom(roomId); });
    }
    view->setFrame(withinWidthLimit(getRectangle().getRect().normalized()));
    for (plat::View *screen : view->views())
        screen->setFrame(view->bounds());
}

void LumoMessenger::removeControl()
{
    closeRoom();
    m_pRoomList = nullptr;
    Look::removeControl();
}

bool LumoMessenger::resignAtom(CAtom *nextAtom)
{
    if (m_objDoc)
        m_objDoc->restoreViewPositionByLumoMessenger();
    if (m_pRoom && !isA(nextAtom, AtomKind::Input) && !isA(nextAtom, AtomKind::LumoMessenger))
        m_pRoom->hiddenKeyboard();
    return true;
}

void LumoMessenger::drawItem()
{
    Look::drawItem();
    if (m_pRoomList && m_pAttrib)
        m_pRoomList->takesTouches = !m_pAttrib->isDisabled();
}

bool LumoMessenger::hitTestEnded(const plat::Fingers &touches)
{
    return takesTouch(touches);
}

ScriptResult LumoMessenger::getProperty(int id, const CVarArrayX &args, VariantX &value)
{
    return findMember(s_members, id) ? readMember(*this, s_members, id, args, value)
                                     : Look::getProperty(id, args, value);
}

ScriptResult LumoMessenger::setProperty(int id, const CVarArrayX &args, const VariantX &value)
{
    return findMember(s_members, id) ? writeMember(*this, s_members, id, args, value)
                                     : Look::setProperty(id, args, value);
}

ScriptResult LumoMessenger::action(int id, const CVarArrayX &args, VariantX &value)
{
    return runAction(*this, s_actions, id, args, value);
}

// What the database has read

void LumoMessenger::addRoomListData(const MessengerRoomListData &room)
{
    if (m_pRoomList)
        m_pRoomList->addRoomListData(room);
}

void LumoMessenger::replaceLastVisitOfRoomListData(int roomId, int index, const QString &visit)
{
    MessengerRoomListData *row = m_pRoomList ? m_pRoomList->findRoom(roomId) : nullptr;
    if (row && index >= 0 && index < row->lastVisit.size())
        row->lastVisit[index] = visit;
}

void LumoMessenger::readDataToRoomTableView(const MessengerRoomData &message)
{
    if (m_pRoom)
        m_pRoom->insertMessageToCell(message);
}

void LumoMessenger::setOtherLastVisitToRoom(const QString &visit)
{
    if (m_pRoom)
        m_pRoom->setOtherLastVisitToRoom(visit);
}

void LumoMessenger::setReadIndex()
{
    if (m_pRoom)
        m_pRoom->setReadIndex();
}

void LumoMessenger::messageRowPosition(bool isNew)
{
    if (m_pRoom)
        m_pRoom->messageRowPosition(isNew);
}

void LumoMessenger::doProcessMangerForChattingRoomExist(bool exists)
{
    raiseEvent(WidgetEvent::ChatRoomExists, CVarArrayX::arguments({exists}));
}

void LumoMessenger::doProcessMangerForCreateRoomSucceed()
{
    raiseEvent(WidgetEvent::ChatRoomCreated);
}

void LumoMessenger::doProcessMangerForCreaeteRoomFailed(const QString &message)
{
    raiseEvent(WidgetEvent::ChatRoomFailed, CVarArrayX::arguments({message}));
}

// What the user does in the room

void LumoMessenger::setSelectedAtom(bool selected)
{
    if (m_objDoc)
        m_objDoc->setSelectedAtom(selected ? this : nullptr);
}

// The form sinks back when the back key puts the keyboard away.
void LumoMessenger::editingEnded()
{
    if (m_objDoc && m_objDoc->selectedAtom() == this)
        setSelectedAtom(false);
}

void LumoMessenger::exitRoom(int roomId, const MessengerRoomData &last)
{
    if (m_pRoomList && m_pDatabase->hasPreviousMessages()) // a room that is still loading only looks empty
        m_pRoomList->updateRoomsInfo(roomId, last.summary(), last.timeStamp);
    closeRoom();
}

void LumoMessenger::addContent(int roomId, const QString &sender)
{
    const auto picked = [=, this, alive = std::weak_ptr(m_pDatabase)](const plat::Cameras::Taken *taken) {
        if (!alive.expired() && taken && !taken->image.isNull())
            sendPhoto(roomId, sender, taken->image);
    };
    plat::service<plat::Cameras>().pick(plat::Cameras::Library, false, picked);
}

void LumoMessenger::sendMessage(int roomId, const MessengerRoomData &message)
{
    if (m_pRoom && m_pRoom->roomID() == roomId)
        m_pRoom->isSendMessage = true;
    m_pDatabase->writeMessage(roomId, message);
}

// Scripts

ScriptResult LumoMessenger::get_UserProperty(int id, const CVarArrayX &, VariantX &value)
{
    const auto *attrib = getAttrib<LumoMessengerAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    value.setValueWithString(id == SenderId ? attrib->senderID() : attrib->receiverID());
    return ScriptResult::Done;
}

ScriptResult LumoMessenger::set_UserProperty(int id, const CVarArrayX &, const VariantX &value)
{
    auto *attrib = getAttrib<LumoMessengerAttrib>();
    if (!attrib)
        return ScriptResult::NoRecord;
    if (id == SenderId) {
        attrib->setSenderID(value.toStringX());
        senderRoomList(attrib->senderID());
    } else {
        attrib->setReceiverID(value.toStringX());
    }
    return ScriptResult::Done;
}

ScriptResult LumoMessenger::raw_ChattingRoom(int id, const CVarArrayX &args, VariantX &)
{
    if (args.argCount() < 2)
        return ScriptResult::NoRecord;
    if (m_pDatabase && id == CheckChatRoom)
        m_pDatabase->checkChatRoom(args[1].toStringX(), args[2].toStringX());
    else if (m_pDatabase)
        m_pDatabase->createChatRoom(args[1].toStringX(), args[2].toStringX());
    return ScriptResult::Done;
}

void LumoMessenger::senderRoomList(const QString &sender)
{
    if (sender.isEmpty() || !m_pDatabase)
        return;
    if (m_pRoomList)
        m_pRoomList->removeAllRoomData();
    m_pDatabase->setUserSetting(sender);
    m_pDatabase->readUserRooms();
}

// Rooms

void LumoMessenger::openRoom(int roomId)
{
    if (!m_pDatabase)
        return;
    m_pDatabase->readRoom(roomId, [this, roomId](const QStringList &lastVisit) {
        MessengerRoomListData *row = m_pRoomList ? m_pRoomList->findRoom(roomId) : nullptr;
        if (!row || m_pRoom || !control())
            return;
        row->lastVisit = lastVisit;
        m_pRoom = control()->add<MessengerRoom>(static_cast<MessengerRoomDelegate &>(*this), *row,
                                                m_pDatabase->senderUserName());
        m_pRoom->setFrame(control()->bounds());
        m_pRoomList->setHidden(true);
        m_pDatabase->loadPreviousMessages(*row);
    });
}

void LumoMessenger::closeRoom()
{
    if (m_pRoom)
        m_pRoom->remove();
    m_pRoom = nullptr;
    if (m_pRoomList)
        m_pRoomList->setHidden(false);
    if (m_pDatabase)
        m_pDatabase->removeObserverHandel();
}

void LumoMessenger::sendPhoto(int roomId, const QString &sender, const QImage &photo)
{
    if (m_pRoom)
        m_pRoom->isContentMessage = true;
    const auto uploaded = [=, this, alive = std::weak_ptr(m_pDatabase)](const QString &address) {
        const MessengerRoomData message{true, sender, address, MessengerDateLib::getCurrentDateTime()};
        if (alive.expired())
            MessengerFIRDatabase::writeMessage(roomId, message);
        else
            sendMessage(roomId, message);
    };
    MessengerFIRStorage::uploadFile(roomId, plat::png(photo), uploaded);
}
