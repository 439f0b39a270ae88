/*
 * Describes how a map starts: its kind, zoom level and centre, with a key for some classes. One
 * serialize in the base class reads all of them, and the subclasses here change just the answer of
 * storesKey.
 */
#pragma once

#include "engine/widget/bases/LabelAttrib.h"
#include "widgets/map/Mercator.h"

// The record of a map: what it shows at first.
class MapViewAttrib : public LabelAttrib
{
    STORED_CLASS(MapViewAttrib, LabelAttrib)
public:
    enum DisplayKind { Standard, Satellite, Hybrid };

    void serialize(CArchiveX &archive) override;
    void copyStruct(const Attrib *source) override;

    int displayKind() const { return m_nDisplayKind; } // other numbers count as Standard
    int zoomLevel() const { return m_nZoomLevel; }
    Coordinate centre() const { return m_centre; }
    void setCentre(Coordinate centre) { m_centre = centre; }
    const QString &appkey() const { return m_strAppkey; } // for the vendor of the map

protected:
    // This decides the stored layout. An answer that does not match the data leaves a key unread
    // or reads one that is not there, and whatever follows in the archive is then read from the
    // wrong position.
    virtual bool storesKey() const { return false; }

private:
    int m_nDisplayKind = Standard;
    int m_nZoomLevel = 0;
    Coordinate m_centre;
    QString m_strAppkey = "";
};

class GoogleMapViewAttrib : public MapViewAttrib
{
    STORED_CLASS(GoogleMapViewAttrib, MapViewAttrib)
protected:
    bool storesKey() const override { return true; }
};

class KakaoMapViewAttrib : public MapViewAttrib
{
    STORED_CLASS(KakaoMapViewAttrib, MapViewAttrib)
protected:
    bool storesKey() const override { return true; }
};

class NaverMapViewAttrib : public MapViewAttrib
{
    STORED_CLASS(NaverMapViewAttrib, MapViewAttrib)
protected:
    bool storesKey() const override { return true; }
};

class TMapViewAttrib : public MapViewAttrib
{
    STORED_CLASS(TMapViewAttrib, MapViewAttrib)
protected:
    bool storesKey() const override { return true; }
};
