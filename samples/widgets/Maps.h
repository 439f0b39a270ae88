#pragma once

#include "samples/writer/Widgets.h"

// Describes the widgets of src/widgets/map/.
namespace sample {

struct MapViewAttrib : LabelAttrib
{
    int displayKind = 0; // standard, satellite, hybrid
    int zoomLevel = 12;
    double latitude = 37.5665;
    double longitude = 126.978;
    QString appkey; // stored by all but the plain map

protected:
    void fields(Archive &archive) const override;
};

template <int classNumber> class MapOfKind : public WidgetOf<MapViewAttrib>
{
public:
    MapOfKind() : WidgetOf(classNumber) { attrib.id = classNumber + 1; }
};

using MapView = MapOfKind<290>;
using GoogleMapView = MapOfKind<670>;
using NaverMapView = MapOfKind<672>;
using KakaoMapView = MapOfKind<674>;
using TMapView = MapOfKind<676>;

struct LocAddrAttrib : InputScndAttrib
{
    enum Display { Coordinates, Address, PostalCode, AdmcodeAddress, LotAddress, RoadAddress };
    LocAddrAttrib() { id = 274; }

    bool followsDevice = false;
    int display = Coordinates;
    int refreshDistance = 100; // metres
    int refreshTime = 60;      // seconds
    bool listens = true;

protected:
    void fields(Archive &archive) const override;
};
using LocAddr = PlainWidget<LocAddrAttrib, 273>;

struct PostalAtomAttrib : LandAttrib
{
    PostalAtomAttrib() { id = 727; }

    QString postalCode, address, extraAddress; // the widgets that take them

protected:
    void fields(Archive &archive) const override;
};
using PostalAtom = PlainWidget<PostalAtomAttrib, 726>;

WidgetList mapWidgets(); // one of each kind

} // namespace sample
