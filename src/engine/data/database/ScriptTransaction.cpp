#include "engine/data/database/ScriptTransaction.h"

#include "engine/data/DataNotice.h"

namespace {

ScriptTransaction *g_open = nullptr; // of the form, or of a database that the script has opened

} // namespace

ScriptTransaction::~ScriptTransaction()
{
    commit();
}

void ScriptTransaction::begin()
{
    if (g_open)
        g_open->commit(); // or what follows would be a part of it, and could not be undone alone
    g_open = this;
    m_files.emplace();
    m_later.after(0, [this] { commit(); });
}

bool ScriptTransaction::commit()
{
    const bool isSaved = !m_files || m_files->commit();
    end();
    if (!isSaved)
        tellNotice("Change not saved");
    return isSaved;
}

bool ScriptTransaction::rollBack()
{
    const bool wasOpen = m_files.has_value();
    if (wasOpen)
        m_files->rollBack();
    end();
    return wasOpen;
}

void ScriptTransaction::end()
{
    m_files.reset();
    if (g_open == this)
        g_open = nullptr;
}
