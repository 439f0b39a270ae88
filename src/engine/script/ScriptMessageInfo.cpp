#include "engine/script/ScriptMessageInfo.h"

#include "engine/script/FormExe.h"

void PausedScript::resume(int answer)
{
    const std::shared_ptr<FormExe> form = m_pFormExe.lock();
    m_pFormExe.reset(); // the box is answered once
    if (form)
        form->resume(*this, answer);
}

ScriptMessageInfo *ScriptMessageInfo::sharedInstance()
{
    static ScriptMessageInfo info;
    return &info;
}

std::optional<int> ScriptMessageInfo::takeAnswer()
{
    return std::exchange(m_nResult, std::nullopt);
}
