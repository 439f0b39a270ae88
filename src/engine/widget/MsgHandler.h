#pragma once

class CAtom;
class CVarArrayX;

// The guarded way to a widget's script handler.
class MsgHandler
{
public:
    // Answers the handler's result. An event of a widget whose handler still runs is dropped and answers 0.
    static int CALL_MSG_HANDLER(CAtom *atom, int eventId, const CVarArrayX &args);
    static int CALL_MSG_HANDLER(CAtom *atom, int eventId);
};
