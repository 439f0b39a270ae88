#pragma once

#include "engine/data/database/LocalTransaction.h"
#include "platform/core/Calls.h"

#include <optional>

// What a script writes to files of this device, until it commits that or rolls it back. A transaction that it leaves open
// is committed as soon as it has run: a file that stayed locked would lose all that follows.
class ScriptTransaction
{
public:
    ScriptTransaction() = default;
    ~ScriptTransaction();
    Q_DISABLE_COPY(ScriptTransaction)

    void begin();    // commits the one before, whoever began it
    bool commit();   // false: a file took nothing, which the user has been told
    bool rollBack(); // false: none was open

private:
    void end();

    std::optional<LocalTransaction> m_files;
    plat::Calls m_later;
};
