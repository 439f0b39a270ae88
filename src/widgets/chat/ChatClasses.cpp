#include "widgets/chat/ChatClasses.h"

#include "engine/roles/ScriptParts.h"
#include "engine/widget/RecordClasses.h"
#include "foundation/archive/RuntimeClasses.h"
#include "widgets/chat/LumoMessenger.h"
#include "widgets/chat/LumoMessengerAttrib.h"
#include "widgets/chat/service/MessengerFIRStorage.h"

namespace {

void addChatUser(const QString &userId, const QString &userName, const QByteArray &picture)
{
    const auto add = [=](const QString &address) { MessengerFIRDatabase::addUsers(userId, userName, address); };
    if (picture.isEmpty())
        add("");
    else
        MessengerFIRStorage::uploadProfileFile(userId, picture, add);
}

} // namespace

void registerChatClasses()
{
    // In the order of their numbers.
    RuntimeClasses::add<LumoMessenger>(684);
    RecordClasses::add<LumoMessengerAttrib>(685);

    ScriptParts::instance().addChatUser = addChatUser;
}
