#pragma once

#include "foundation/io/SqliteLib.h"
#include "samples/writer/Files.h"

// Writes the database of the sample shop into a new file.
inline void makeShopFile(const QString &path)
{
    SqliteLib file;
    if (!file.open(path))
        qFatal("%s cannot be made", qPrintable(path));
    for (const QByteArray &sql : sample::readFile("customers/shop.sql").split('\n')) {
        if (!sql.trimmed().isEmpty() && !file.execute(QString::fromUtf8(sql)))
            qFatal("%s", sql.constData());
    }
}
