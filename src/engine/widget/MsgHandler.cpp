#include "engine/widget/MsgHandler.h"

#include "platform/NotBuilt.h"

int MsgHandler::CALL_MSG_HANDLER(CAtom *, int, const CVarArrayX &)
{
    notBuilt("MsgHandler::CALL_MSG_HANDLER");
    return {};
}

int MsgHandler::CALL_MSG_HANDLER(CAtom *, int)
{
    notBuilt("MsgHandler::CALL_MSG_HANDLER");
    return {};
}
