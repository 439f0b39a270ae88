#include "widgets/map/MapClasses.h"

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
    RuntimeClasses::add<LocAddrAttrib>(274);
    RuntimeClasses::add<MapView>(290);
    RuntimeClasses::add<MapViewAttrib>(291);
    RuntimeClasses::add<GoogleMapView>(670);
    RuntimeClasses::add<GoogleMapViewAttrib>(671);
    RuntimeClasses::add<NaverMapView>(672);
    RuntimeClasses::add<NaverMapViewAttrib>(673);
    RuntimeClasses::add<KakaoMapView>(674);
    RuntimeClasses::add<KakaoMapViewAttrib>(675);
    RuntimeClasses::add<TMapView>(676);
    RuntimeClasses::add<TMapViewAttrib>(677);
    RuntimeClasses::add<PostalAtom>(726);
    RuntimeClasses::add<PostalAtomAttrib>(727);
    PlaceFinder::setSharedInstance(&NaverGeocoder::placeFinder());
}
