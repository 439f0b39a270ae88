#include "engine/app/BookmarkManager.h"

#include "platform/NotBuilt.h"

void BookmarkManager::OpenModelHistory(const QString &, int)
{
    notBuilt("BookmarkManager::OpenModelHistory");
}

void BookmarkManager::OpenPageHistory(const QString &, int)
{
    notBuilt("BookmarkManager::OpenPageHistory");
}

void BookmarkManager::ClosePageHistory(const QString &, int)
{
    notBuilt("BookmarkManager::ClosePageHistory");
}

void BookmarkManager::CloseModelHistory(const QString &, int)
{
    notBuilt("BookmarkManager::CloseModelHistory");
}

std::optional<double> BookmarkManager::GetTimeSpan(const QString &, int) const
{
    notBuilt("BookmarkManager::GetTimeSpan");
    return {};
}

int BookmarkManager::GetRecentPageNumber(const QString &) const
{
    notBuilt("BookmarkManager::GetRecentPageNumber");
    return {};
}

void BookmarkManager::takeHistory(const BookmarkManager &)
{
    notBuilt("BookmarkManager::takeHistory");
}
