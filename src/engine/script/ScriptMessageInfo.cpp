#include "engine/script/ScriptMessageInfo.h"

#include "engine/script/machine/FormExe.h"

void PausedScript::resume(int answer)
{
    const std::shared_ptr<FormExe> form = m_pFormExe.lock();
    m_pFormExe.reset(); // the box is answered once
    m_answers += answer;
    if (form)
        form->resume(*this);
}

ScriptMessageInfo *ScriptMessageInfo::sharedInstance()
{
    static ScriptMessageInfo info;
    return &info;
}

std::optional<int> ScriptMessageInfo::takeAnswer()
{
    return m_answers.isEmpty() ? std::nullopt : std::optional(m_answers.takeFirst());
}
