#include "widgets/map/native/VxMapView.h"

#include "foundation/device/LocationLib.h"
#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/core/Handler.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Toast.h"
#include "platform/scroll/ScrollView.h"
#include "platform/touch/Tap.h"
#include "widgets/map/MapViewAttrib.h"
#include "widgets/map/native/MarkerLayer.h"
#include "widgets/map/native/TileOverlayView.h"

namespace {

constexpr int NearestZoomLevel = 22;
constexpr int StreetZoomLevel = 16;
constexpr double LoadReportDelay = 5;
constexpr double CalloutHeight = 40;
constexpr double CalloutMargin = 4; // to its marker and to the edges

// "tiles" or "source" of a display kind. A kind without tiles of its own has those of the standard map.
QString tileSetting(int displayKind, const char *name)
{
    const auto setting = [](const char *kind, const char *key) {
        return plat::Bundle::property(QStringLiteral("map.%1.%2").arg(kind, key)).toString();
    };
    const char *kind = displayKind == MapViewAttrib::Satellite ? "satellite"
                       : displayKind == MapViewAttrib::Hybrid  ? "hybrid"
                                                               : "standard";
    return setting(setting(kind, "tiles").isEmpty() ? "standard" : kind, name);
}

// A bubble with the title, and with a button when there is something to open.
plat::View *makeCallout(const QString &title, double widest, const std::function<void()> &open)
{
    const double padding = 12;
    const double right = open ? CalloutHeight : padding;
    const QFont font = plat::systemFont(15);
    const double room = std::max(0.0, widest - padding - right);
    const double width = std::min(std::ceil(plat::textSize(title, font).width()) + 1, room);

    auto *callout = new plat::View({0, 0, padding + width + right, CalloutHeight});
    callout->setBackground(Qt::white);
    callout->setCorner(10);
    callout->setShadow(0.3, {0, 1});
    callout->add<plat::Label>(QRectF(padding, 0, width, CalloutHeight), title)->setFont(font);
    if (open) {
        auto *button =
            callout->add<plat::Button>(QRectF(padding + width, 0, right, CalloutHeight), QStringLiteral("›"));
        button->label().setFont(plat::systemFont(26));
        button->setTitleColour(QColor(0, 122, 255));
        button->onPress = [open](plat::Button &) { open(); };
    }
    return callout;
}

} // namespace

VxMapView::VxMapView(int displayKind, const QString &appId)
    : m_strAppId(appId),
      m_pTiles(add<TileOverlayView>(tileSetting(displayKind, "tiles"))),
      m_pMarkers(add<MarkerLayer>()),
      m_pScroll(add<plat::ScrollView>()),
      m_pWorld(m_pScroll->add()),
      m_pSource(add<plat::Label>(QRectF(), tileSetting(displayKind, "source")))
{
    setClips(true);
    m_pWorld->setHidden(true);
    m_pScroll->setContent({Mercator::TileSize, Mercator::TileSize}); // this makes the zoom 2 to the power of the level
    m_pScroll->maxZoom = std::exp2(NearestZoomLevel);
    m_pScroll->bounces = m_pScroll->verticalBar = m_pScroll->horizontalBar = false;
    m_pScroll->owner = this;
    m_pScroll->addGesture<plat::Tap>()->onChange = [this](plat::Gesture &tap) { defaultMapViewTap(tap.at(this)); };
    m_pSource->setFont(plat::systemFont(10));
    m_pSource->setBackground(QColor(255, 255, 255, 170));
    m_pSource->fit();
    m_pTiles->onRendered = [this] {
        if (std::exchange(m_bHasRendered, true))
            return;
        m_calls.after(LoadReportDelay, [this] {
            if (!plat::isRemoved(*this))
                plat::notify(onLoaded);
        });
    };
}

VxMapView::~VxMapView()
{
    m_pScroll->owner = nullptr;
}

void VxMapView::drawMap(plat::View &place, const QString &address)
{
    auto *map = place.add<VxMapView>(MapViewAttrib::Standard, QString());
    map->setFrame(place.bounds());
    const LocationLib::Fix found = LocationLib::getLocationOfAddress(address);
    const Coordinate centre{found.latitude, found.longitude};
    const bool isFound = centre.latitude != 0 || centre.longitude != 0;
    map->showRegion(centre, isFound ? StreetZoomLevel : 0);
    if (isFound) {
        map->setMarkers({{.place = centre, .title = address}});
        map->select(0);
    } else {
        plat::toast(plat::Bundle::text("Cannot transform address"), 3);
    }
}

void VxMapView::showRegion(Coordinate centre, int zoomLevel)
{
    m_pScroll->setZoom(std::exp2(std::clamp(zoomLevel, 0, NearestZoomLevel)));
    centerCoord(centre, false);
}

void VxMapView::centerCoord(Coordinate centre, bool animated)
{
    m_centre = Mercator::clamped(centre);
    m_pScroll->setOffset(areaAround(centre).offset, animated);
    showArea();
}

Coordinate VxMapView::centerCoord() const
{
    return m_centre.value_or(Mercator::coordinate(area().onMap(bounds().center())));
}

void VxMapView::setMarkers(const QList<VxMarker> &markers)
{
    select(-1);
    ++m_nMarkerWrites;
    m_pMarkers->setMarkers(markers, m_strAppId);
    if (markers.isEmpty())
        return;
    centerCoord(markers.last().place, true);
    m_pMarkers->drop(areaAround(markers.last().place));
}

void VxMapView::setPathData(const QList<VxMarker> &points)
{
    select(-1);
    ++m_nMarkerWrites;
    m_pMarkers->setPath(points);
    if (!points.isEmpty())
        centerCoord(points.first().place, false);
}

void VxMapView::setFrame(const QRectF &frame)
{
    const Coordinate centre = centerCoord();
    View::setFrame(frame);
    for (View *layer : std::initializer_list<View *>{m_pTiles, m_pMarkers, m_pScroll})
        layer->setFrame(bounds());
    const QSizeF source = m_pSource->frame().size();
    m_pSource->setFrame({{3, frame.height() - source.height() - 3}, source});
    m_pScroll->minZoom = std::max({frame.width(), frame.height(), Mercator::TileSize}) / Mercator::TileSize;
    m_pScroll->setZoom(m_pScroll->zoom()); // the world still has to fill the view
    centerCoord(centre, false);
}

void VxMapView::scrolled(plat::ScrollView &)
{
    showArea();
}

void VxMapView::dragBegan(plat::ScrollView &)
{
    m_centre.reset();
    m_pTiles->retry(); // the network may be back
}

void VxMapView::zoomChanged(plat::ScrollView &)
{
    m_centre.reset();
    showArea();
}

MapArea VxMapView::area() const
{
    return {m_pScroll->offset(), m_pScroll->zoom() * Mercator::zoomScale(0)};
}

MapArea VxMapView::areaAround(Coordinate centre) const
{
    const double scale = area().scale;
    const QPointF offset = Mercator::mapPoint(centre) * scale - bounds().center();
    return {m_pScroll->inside(offset.toPoint()), scale};
}

void VxMapView::showArea()
{
    m_pMarkers->showArea(area());
    placeCallout();
    redraw();
}

void VxMapView::refresh(const QRectF &)
{
    m_pTiles->showArea(area());
}

void VxMapView::defaultMapViewTap(QPointF point)
{
    const int index = m_pMarkers->indexAt(point);
    const int writes = m_nMarkerWrites;
    plat::notify(onClick, Mercator::coordinate(area().onMap(point)));
    if (plat::isRemoved(*this) || writes != m_nMarkerWrites ||
        index == m_nSelected) // the script may have done anything
        return;
    select(index);
    if (index >= 0)
        plat::notify(onMarkerClick, VxMarker(m_pMarkers->annotation(index).marker));
}

void VxMapView::select(int index)
{
    if (m_pCallout)
        std::exchange(m_pCallout, nullptr)->remove();
    m_nSelected = index;
    if (index < 0)
        return;
    const VxMKAnnotation &annotation = m_pMarkers->annotation(index);
    std::function<void()> open;
    if (annotation.hasOwnImage && !annotation.marker.formPath.isEmpty())
        open = [this, marker = annotation.marker] { plat::notify(onOpenForm, VxMarker(marker)); };
    if (!open && annotation.marker.title.isEmpty())
        return;
    m_pCallout = makeCallout(annotation.marker.title, bounds().width() - 2 * CalloutMargin, open);
    insert(m_pCallout);
    placeCallout();
}

// Puts the bubble above its marker, or below the marker at the upper edge.
void VxMapView::placeCallout()
{
    if (!m_pCallout)
        return;
    const QRectF marker = m_pMarkers->frameOf(m_nSelected);
    m_pCallout->setHidden(!marker.intersects(bounds()));
    if (m_pCallout->isHidden())
        return;
    const QSizeF size = m_pCallout->frame().size();
    const double left =
        std::min(marker.center().x() - size.width() / 2, bounds().width() - size.width() - CalloutMargin);
    const double above = marker.top() - CalloutMargin - size.height();
    m_pCallout->setFrame({{std::max(left, CalloutMargin), above >= 0 ? above : marker.bottom() + CalloutMargin}, size});
}
