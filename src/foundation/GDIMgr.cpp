/*
 * Loads the tables of drawing objects and hands out the keys by which they are found, one table
 * for each kind.
 */
#include "foundation/GDIMgr.h"

#include "foundation/CArchiveX.h"

bool GDIMgr::serializeGDI(CArchiveX &archive)
{
    if (archive.isStored())
        return true;
    for (CMapWordToObX &map : m_maps) {
        // Emptied first, so that no key from an earlier load remains.
        map.removeAll();
        map.serialize(archive);
    }
    return true;
}

int GDIMgr::getBaseKey(Kind kind, const std::shared_ptr<ObjectGDI> &object)
{
    if (!object)
        return -1;
    CMapWordToObX &map = m_maps[kind];
    const auto *image = dynamic_cast<const ObjectImage *>(object.get());
    // Without a path there is nothing to share, so such an image skips the search and is not
    // stored.
    const bool isWithoutPath = image && image->imagePath().isEmpty();
    for (int key = 0; key < map.getCount() && !isWithoutPath; ++key) {
        ObjectGDI *stored = map.at<ObjectGDI>(key);
        if (stored && stored->compare(*object)) {
            object->releaseRef(); // the caller counted itself on the object that is not kept
            return key;
        }
    }
    if (isWithoutPath)
        return -1;

    int key = 0;
    // Takes the lowest gap: with keys 0, 1 and 3 in use, the new one is 2.
    while (map.containsKey(key))
        ++key;
    map.setAt(key, object);
    return key;
}
