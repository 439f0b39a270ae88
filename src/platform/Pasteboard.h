#pragma once

#include <QList>
#include <QMap>
#include <QString>

namespace plat {

class Pasteboard // "": the general one; named ones stay after the end
{
public:
    using Item = QMap<QString, QByteArray>; // by type
    static QList<Item> items(const QString &board = {});
    static void setItems(const QList<Item> &items, const QString &board = {});
};

} // namespace plat
