#include "engine/data/database/ScriptTransaction.h"

#include "engine/data/DataNotice.h"

void ScriptTransaction::begin()
{
    commit();
    m_files.emplace();
    m_later.after(0, [this] { commit(); });
}

bool ScriptTransaction::commit()
{
    const bool isSaved = !m_files || m_files->commit();
    m_files.reset();
    if (!isSaved)
        tellNotice("Change not saved");
    return isSaved;
}

bool ScriptTransaction::rollBack()
{
    if (!m_files)
        return false;
    m_files->rollBack();
    m_files.reset();
    return true;
}
