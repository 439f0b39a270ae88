#pragma once

#include <QList>
#include <QMap>
#include <QString>

namespace plat {

// What apps hand to each other. "" is the general board, the computer's own clipboard; named ones stay after the end.
class Pasteboard
{
public:
    using Item = QMap<QString, QByteArray>; // by type: "public.utf8-plain-text", "public.png" or an app's own
    static QList<Item> items(const QString &board = {});
    static void setItems(const QList<Item> &items, const QString &board = {});
};

} // namespace plat
