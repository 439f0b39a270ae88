/*
 * Writes the records of the map widgets, each after the fields of its base, and builds one widget
 * of each kind. The map kinds share a single record type and differ by its id, which MapOfKind
 * sets.
 */
#include "samples/widgets/Maps.h"

namespace sample {

void MapViewAttrib::fields(Archive &archive) const
{
    LabelAttrib::fields(archive);
    archive.int32(displayKind).int32(zoomLevel).float64(latitude).float64(longitude);
    // 291 is the plain MapView's record, 290 + 1.
    if (id != 291)
        archive.text(appkey);
}

void LocAddrAttrib::fields(Archive &archive) const
{
    InputScndAttrib::fields(archive);
    // Stored the other way round: 0 when it follows the device.
    archive.int32(followsDevice ? 0 : 1).int32(display).int32(refreshDistance).int32(refreshTime);
    // Up to version 128 nine constants stand here, none taken from this record.
    if (archive.version("__CAttrib") <= 128) {
        archive.float64(1).float64(2).float64(3).text("address");
        archive.int32(0).text("database").text("table").text("field").text("header");
    }
    // Turned round as well, so the default, listening, gives 0.
    archive.int32(listens ? 0 : 1);
}

void PostalAtomAttrib::fields(Archive &archive) const
{
    LandAttrib::fields(archive);
    archive.text(postalCode).text(address).text(extraAddress);
}

WidgetList mapWidgets()
{
    WidgetList all;
    all.push_back(std::make_shared<GoogleMapView>());
    all.push_back(std::make_shared<KakaoMapView>());
    all.push_back(std::make_shared<LocAddr>());
    all.push_back(std::make_shared<MapView>());
    all.push_back(std::make_shared<NaverMapView>());
    all.push_back(std::make_shared<PostalAtom>());
    all.push_back(std::make_shared<TMapView>());
    return all;
}

} // namespace sample
