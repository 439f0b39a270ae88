/*
 * Logs each call and stores nothing: items() answers an empty list whatever was set.
 */
#include "platform/Pasteboard.h"

#include "platform/NotBuilt.h"

namespace plat {

QList<Pasteboard::Item> Pasteboard::items(const QString &)
{
    notBuilt("Pasteboard::items");
    return {};
}

void Pasteboard::setItems(const QList<Item> &, const QString &)
{
    notBuilt("Pasteboard::setItems");
}

} // namespace plat
