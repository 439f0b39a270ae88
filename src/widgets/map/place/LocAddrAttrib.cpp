#include "widgets/map/place/LocAddrAttrib.h"

#include "foundation/archive/CArchiveX.h"

void LocAddrAttrib::serialize(CArchiveX &archive)
{
    InputScndAttrib::serialize(archive);
    m_nLocType = archive.toInt();
    m_nLocDisplayType = archive.toInt();
    m_nRefreshDistance = archive.toInt();
    m_nRefreshTime = archive.toInt();
    if (archive.getVersion("__CAttrib") <= 128) { // older forms have these unused fields
        archive.toDouble();                       // latitude
        archive.toDouble();                       // longitude
        archive.toDouble();                       // altitude
        archive.toStringX();                      // address
        archive.toInt();                          // data source
        archive.toStringX();                      // database
        archive.toStringX();                      // table
        archive.toStringX();                      // field
        archive.toStringX();                      // address header
    }
    m_bDisableListen = archive.toUInt() & 1;
}

void LocAddrAttrib::copyStruct(const Attrib *source)
{
    InputScndAttrib::copyStruct(source);
    if (const auto *place = dynamic_cast<const LocAddrAttrib *>(source)) {
        m_nLocType = place->m_nLocType;
        m_nLocDisplayType = place->m_nLocDisplayType;
        m_nRefreshDistance = place->m_nRefreshDistance;
        m_nRefreshTime = place->m_nRefreshTime;
        m_bDisableListen = place->m_bDisableListen;
    }
}
