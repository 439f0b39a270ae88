/*
 * Reads a menu file into a tree of MenuItemX; a file that is missing or empty is logged and leaves
 * the earlier tree in place.
 */
#include "engine/document/menu/QorMenuDoc.h"

#include "foundation/archive/CArchiveX.h"
#include "foundation/io/VxLog.h"

#include <QFile>

bool QorMenuDoc::open(const QString &path)
{
    QFile file(path);
    const QByteArray bytes = !path.isEmpty() && file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    if (bytes.isEmpty()) {
        VxLog::error("menu open failed - " + path);
        return false;
    }
    CArchiveX archive(bytes);
    // Must come before the entries, which ask the archive for their version.
    archive.serializeVersionMap();
    m_rootOfMenuItem = std::make_shared<MenuItemX>();
    m_rootOfMenuItem->serialize(archive); // what follows is the menu's look on a desktop
    return true;
}
