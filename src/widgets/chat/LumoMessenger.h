#pragma once

#include "engine/widget/ScriptMember.h"
#include "engine/widget/bases/Look.h"
#include "widgets/chat/MessengerFIRDatabase.h"
#include "widgets/chat/views/MessengerRoom.h"

class MessengerFIRAuth;
class MessengerRoomList;

// Chat between two users of an app: the list of the user's rooms, and in its place the room that is open.
class LumoMessenger : public Look, private MessengerFIRDatabaseDelegate, private MessengerRoomDelegate
{
    STORED_CLASS(LumoMessenger, Look)
public:
    bool clearContent(bool, bool) override { return true; }
    void setRunmode() override;
    void initControl() override;
    void removeControl() override;
    bool resignAtom(CAtom *nextAtom) override;
    void drawItem() override;
    bool hitTestEnded(const plat::Fingers &touches) override;
    ScriptResult getProperty(int id, const CVarArrayX &args, VariantX &value) override;
    ScriptResult setProperty(int id, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult action(int id, const CVarArrayX &args, VariantX &value) override;

private:
    void addRoomListData(const MessengerRoomListData &room) override;
    void replaceLastVisitOfRoomListData(int roomId, int index, const QString &visit) override;
    void readDataToRoomTableView(const MessengerRoomData &message) override;
    void setOtherLastVisitToRoom(const QString &visit) override;
    void setReadIndex() override;
    void messageRowPosition(bool isNew) override;
    void doProcessMangerForChattingRoomExist(bool exists) override;
    void doProcessMangerForCreateRoomSucceed() override;
    void doProcessMangerForCreaeteRoomFailed(const QString &message) override;

    void setSelectedAtom(bool selected) override;
    void editingEnded() override;
    void exitRoom(int roomId, const MessengerRoomData &last) override;
    void addContent(int roomId, const QString &sender) override;
    void sendMessage(int roomId, const MessengerRoomData &message) override;

    ScriptResult get_UserProperty(int id, const CVarArrayX &args, VariantX &value);
    ScriptResult set_UserProperty(int id, const CVarArrayX &args, const VariantX &value);
    ScriptResult raw_ChattingRoom(int id, const CVarArrayX &args, VariantX &value);
    void senderRoomList(const QString &sender);
    void openRoom(int roomId);
    void closeRoom();
    void sendPhoto(int roomId, const QString &sender, const QImage &photo);

    static const ScriptMember<LumoMessenger> s_members[];
    static const ScriptAction<LumoMessenger> s_actions[];
    std::shared_ptr<MessengerFIRAuth> m_pAuth;
    std::shared_ptr<MessengerFIRDatabase> m_pDatabase; // late answers watch it, and are dropped when it is gone
    QPointer<MessengerRoomList> m_pRoomList;           // the list and the room belong to the control
    QPointer<MessengerRoom> m_pRoom;
};
