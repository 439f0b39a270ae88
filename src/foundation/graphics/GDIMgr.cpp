/*
 * Loads the four tables of a form and hands out keys for objects added afterwards. Loading empties
 * the tables first, so keys handed out before it no longer hold. Once loaded, locateImages gives a
 * file to each image that has a path but no bytes.
 */
#include "foundation/graphics/GDIMgr.h"

#include "foundation/archive/CArchiveX.h"

#include <algorithm>

bool GDIMgr::serializeGDI(CArchiveX &archive)
{
    for (CMapWordToObX &map : m_maps) {
        map.removeAll();
        map.serialize(archive);
    }
    // Zero suits any loaded table, since getBaseKey steps over taken keys: with 0, 1 and 3 loaded,
    // the next object gets 2.
    std::ranges::fill(m_nNextKeys, 0);
    return true;
}

void GDIMgr::locateImages(const std::function<QString(const QString &path)> &fileOf)
{
    for (const QVariant &key : m_maps[Image].getKeys()) {
        ObjectImage *image = getImage(key.toInt());
        if (image && image->imageData().isNull() && !image->imagePath().isEmpty())
            image->setFile(fileOf(image->imagePath()));
    }
}

int GDIMgr::getBaseKey(Kind kind, const std::shared_ptr<ObjectGDI> &object)
{
    if (!object)
        return -1;
    CMapWordToObX &map = m_maps[kind];
    if (const auto *image = dynamic_cast<const ObjectImage *>(object.get())) { // only images share their keys
        if (image->imagePath().isEmpty())
            return -1;
        for (int key = 0; key < map.getCount(); ++key) {
            ObjectGDI *stored = map.at<ObjectGDI>(key);
            // An equal image keeps its old key and the new object is not stored.
            if (stored && stored->compare(*object)) {
                object->releaseRef(); // the caller counted itself on the object that is not kept
                return key;
            }
        }
    }

    int &key = m_nNextKeys[kind];
    while (map.containsKey(key))
        ++key;
    map.setAt(key, object);
    return key;
}
