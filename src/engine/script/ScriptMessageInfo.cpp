#include "engine/script/ScriptMessageInfo.h"

#include "platform/NotBuilt.h"

void PausedScript::resume(int)
{
    notBuilt("PausedScript::resume");
}

ScriptMessageInfo *ScriptMessageInfo::sharedInstance()
{
    notBuilt("ScriptMessageInfo::sharedInstance");
    return {};
}

std::optional<int> ScriptMessageInfo::takeAnswer()
{
    notBuilt("ScriptMessageInfo::takeAnswer");
    return {};
}
