/*
 * Ties the map widgets, the place classes and their records to fixed numbers, and installs the
 * shared place finder. A record has the number after its widget's, as 273 and 274 show.
 */
#include "widgets/map/MapClasses.h"

#include "engine/widget/RecordClasses.h"
#include "foundation/archive/RuntimeClasses.h"
#include "widgets/map/MapViewAttrib.h"
#include "widgets/map/page/baseMapView.h"
#include "widgets/map/place/LocAddr.h"
#include "widgets/map/place/LocAddrAttrib.h"
#include "widgets/map/place/NaverGeocoder.h"
#include "widgets/map/place/PostalAtom.h"
#include "widgets/map/place/PostalAtomAttrib.h"

void registerMapClasses()
{
    // In the order of their numbers.
    RuntimeClasses::add<LocAddr>(273);
    RecordClasses::add<LocAddrAttrib>(274);
    RuntimeClasses::add<MapView>(290);
    RecordClasses::add<MapViewAttrib>(291);
    // This class adds nothing to MapView, yet forms that store it need its own number to find it.
    RuntimeClasses::add<GoogleMapView>(670);
    RecordClasses::add<GoogleMapViewAttrib>(671);
    RuntimeClasses::add<NaverMapView>(672);
    RecordClasses::add<NaverMapViewAttrib>(673);
    RuntimeClasses::add<KakaoMapView>(674);
    RecordClasses::add<KakaoMapViewAttrib>(675);
    RuntimeClasses::add<TMapView>(676);
    RecordClasses::add<TMapViewAttrib>(677);
    RuntimeClasses::add<PostalAtom>(726);
    RecordClasses::add<PostalAtomAttrib>(727);
    // The shared instance is kept by address, so the object behind this reference must outlive its
    // users.
    PlaceFinder::setSharedInstance(&NaverGeocoder::placeFinder());
}
