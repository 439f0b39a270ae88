/*
 * Lets a widget's script handler run once at a time, by a flag on the widget that is set around
 * the call. A null widget answers 0 as well.
 */
#include "engine/widget/MsgHandler.h"

#include "engine/widget/CAtom.h"
#include "foundation/values/CVarArrayX.h"

#include <QScopeGuard>

int MsgHandler::CALL_MSG_HANDLER(CAtom *atom, int eventId, const CVarArrayX &args)
{
    if (!atom || atom->isEventing())
        return 0;
    atom->setEventing(true);
    // Clears the flag on every way out, exceptions included; the widget must therefore outlive its
    // handler.
    const auto end = qScopeGuard([atom] { atom->setEventing(false); });
    return atom->onCallMsgHandler(eventId, args);
}

int MsgHandler::CALL_MSG_HANDLER(CAtom *atom, int eventId)
{
    return CALL_MSG_HANDLER(atom, eventId, {});
}
