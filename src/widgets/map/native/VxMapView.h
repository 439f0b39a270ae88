#pragma once

#include "platform/core/Calls.h"
#include "platform/scroll/ScrollOwner.h"
#include "platform/view/View.h"
#include "widgets/map/VxMarker.h"
#include "widgets/map/native/MapArea.h"

class MarkerLayer;
class TileOverlayView;

namespace plat {
class Label;
}

// The map that the program draws itself. An empty scroll view as large as the world takes the fingers; tiles and
// markers lie still below it and paint the part that it has reached.
class VxMapView : public plat::View, private plat::ScrollOwner
{
public:
    VxMapView(int displayKind, const QString &appId); // the app holds the pictures of the markers
    ~VxMapView() override;
    static void drawMap(plat::View &place, const QString &address); // draws a map there, with a pin at the address

    void showRegion(Coordinate centre, int zoomLevel); // only once the view has its size
    void centerCoord(Coordinate centre, bool animated);
    Coordinate centerCoord() const;                  // during a move by code: where that ends
    void setMarkers(const QList<VxMarker> &markers); // also moves to the last marker
    void setPathData(const QList<VxMarker> &points); // also jumps to the first point
    void cancelEvent() { m_calls.cancelAll(); }      // drops an awaited onLoaded

    std::function<void()> onLoaded;          // once, 5 s after the tiles first showed
    std::function<void(Coordinate)> onClick; // also on a marker
    std::function<void(const VxMarker &)> onMarkerClick, onOpenForm;

    void setFrame(const QRectF &frame) override;
    void refresh(const QRectF &part) override; // tiles are asked for once a frame, not at each step of a move

private:
    void scrolled(plat::ScrollView &) override;
    void dragBegan(plat::ScrollView &) override;
    plat::View *zoomed(plat::ScrollView &) override { return m_pWorld; }
    void zoomChanged(plat::ScrollView &) override;

    MapArea area() const;
    MapArea areaAround(Coordinate centre) const;
    void showArea();
    void defaultMapViewTap(QPointF point);
    void select(int index); // -1: none
    void placeCallout();

    QString m_strAppId;
    TileOverlayView *m_pTiles; // these views belong to this one
    MarkerLayer *m_pMarkers;
    plat::ScrollView *m_pScroll;
    plat::View *m_pWorld; // what the scroll view scales; it never shows
    plat::Label *m_pSource;
    plat::View *m_pCallout = nullptr;
    int m_nSelected = -1;
    int m_nMarkerWrites = 0;
    std::optional<Coordinate> m_centre; // as code has set it, until the user moves the map
    bool m_bHasRendered = false;
    plat::Calls m_calls;
};
