/*
 * Passes the name of serialize() to notBuilt() and leaves the archive unread and unwritten.
 */
#include "engine/widget/JoinDataManager.h"

#include "platform/NotBuilt.h"

void JoinDataManager::serialize(CArchiveX &)
{
    notBuilt("JoinDataManager::serialize");
}
