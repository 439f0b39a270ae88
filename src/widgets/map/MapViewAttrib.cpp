/*
 * Reads a map's record from an archive and copies it from another record. The key is read just for
 * classes whose storesKey is true, as other records hold none.
 */
#include "widgets/map/MapViewAttrib.h"

#include "foundation/archive/CArchiveX.h"

void MapViewAttrib::serialize(CArchiveX &archive)
{
    LabelAttrib::serialize(archive);
    m_nDisplayKind = archive.toInt();
    m_nZoomLevel = archive.toInt();
    m_centre.latitude = archive.toDouble();
    m_centre.longitude = archive.toDouble();
    if (storesKey())
        m_strAppkey = archive.toStringX();
}

void MapViewAttrib::copyStruct(const Attrib *source)
{
    LabelAttrib::copyStruct(source);
    // From a source of another type, only the base part is copied.
    if (const auto *map = dynamic_cast<const MapViewAttrib *>(source)) {
        m_nDisplayKind = map->m_nDisplayKind;
        m_nZoomLevel = map->m_nZoomLevel;
        m_centre = map->m_centre;
        m_strAppkey = map->m_strAppkey;
    }
}
