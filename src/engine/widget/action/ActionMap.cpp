// Buttons that show a place, or the way to one, in a map app.

#include "engine/document/VudirERer.h"
#include "engine/roles/PlaceFinder.h"
#include "engine/roles/RowScroll.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/action/Action.h"
#include "engine/widget/action/ActionJobs.h"
#include "foundation/device/LocationLib.h"
#include "foundation/text/URLEncoding.h"
#include "platform/io/Bundle.h"
#include "platform/services/OtherApps.h"

namespace {

struct MapApp
{
    QLatin1StringView package; // as records name it
    QLatin1StringView scheme;
    QLatin1StringView storeId;
};

constexpr MapApp MapApps[] = {
    {QLatin1StringView("com.google.android.apps.maps"), QLatin1StringView("comgooglemaps://"),
     QLatin1StringView("id585027354")},
    {QLatin1StringView("com.nhn.android.nmap"), QLatin1StringView("nmap://"), QLatin1StringView("id311867728")},
    {QLatin1StringView("net.daum.android.map"), QLatin1StringView("kakaomap://"), QLatin1StringView("id304608425")},
    {QLatin1StringView("com.skt.tmap.ku"), QLatin1StringView("tmap://"), QLatin1StringView("id431589174")},
    {QLatin1StringView(), QLatin1StringView(), QLatin1StringView()}, // any other
};

const MapApp &mapApp(const QString &package)
{
    const auto isIt = [&package](const MapApp &app) { return app.package == package; };
    const auto app = std::find_if(std::begin(MapApps), std::end(MapApps), isIt);
    return app == std::end(MapApps) ? *(std::end(MapApps) - 1) : *app;
}

QString number(double value)
{
    return QString::number(value, 'f', 6);
}

// "NAME=latitude&NAME=longitude&"
QString position(const char *latitude, const char *longitude, const Place &place)
{
    return QStringLiteral("%1=%2&%3=%4&").arg(latitude, number(place.latitude), longitude, number(place.longitude));
}

Place resolved(const Place &place, const AppSetting &setting)
{
    if (place.hasPosition())
        return place;
    if (setting.languageCode() != 0) {
        const LocationLib::Fix found = LocationLib::getLocationOfAddress(place.address);
        return {place.address, found.latitude, found.longitude};
    }
    PlaceFinder *finder = PlaceFinder::sharedInstance();
    return finder ? finder->findPlace(place.address, setting) : place;
}

// What stands behind the scheme. Without an address in `to` it shows `from`.
QString mapQuery(const MapApp &app, const Place &from, const Place &to, const AppSetting &setting)
{
    const QString start = URLEncoding::queryValue(from.address);
    const QString end = URLEncoding::queryValue(to.address);
    const bool isRoute = !to.address.isEmpty();
    const auto startOfRoute = [&](const char *latitude, const char *longitude) {
        return start.isEmpty() ? QString() : position(latitude, longitude, resolved(from, setting));
    };
    switch (&app - MapApps) {
    case 0:
        return isRoute ? "?saddr=" + start + "&daddr=" + end + "&t=m&hl=ko" : "?q=" + start + "&t=m";
    case 1: {
        const QString name =
            "appname=" + URLEncoding::queryValue(plat::Bundle::property("widget.mapAppName").toString());
        if (isRoute)
            return "route/car?" + startOfRoute("slat", "slng") + (start.isEmpty() ? "" : "sname=" + start + '&') +
                   position("dlat", "dlng", resolved(to, setting)) + "dname=" + end + '&' + name;
        if (from.hasPosition())
            return "place?" + position("lat", "lng", from) + "name=" + start + '&' + name;
        return "search?query=" + start + '&' + name;
    }
    case 2: {
        const auto pair = [](const Place &place) { return number(place.latitude) + ',' + number(place.longitude); };
        if (isRoute)
            return "route?" + (start.isEmpty() ? "" : "sp=" + pair(resolved(from, setting)) + '&') +
                   "ep=" + pair(resolved(to, setting)) + "&by=CAR";
        return from.hasPosition() ? "look?p=" + pair(from) : "search?q=" + start;
    }
    case 3: {
        const auto turned = [](const Place &place) { return Place{"", place.longitude, place.latitude}; };
        if (!isRoute)
            return "search?name=" + start;
        QString query = "route?";
        if (!start.isEmpty())
            query += position("startx", "starty", turned(resolved(from, setting)));
        query += position("goalx", "goaly", turned(resolved(to, setting)));
        query.chop(1);
        return query;
    }
    }
    return "";
}

void openMapApp(const QString &package, const Place &from, const Place &to, const AppSetting &setting)
{
    const MapApp &app = mapApp(package);
    auto &apps = plat::service<plat::OtherApps>();
    if (apps.canOpen(app.scheme))
        apps.open(app.scheme + mapQuery(app, from, to, setting));
    else
        apps.open(plat::Bundle::property("widget.appStore").toString() + app.storeId); // to install it
}

std::optional<Place> placeOf(const PlaceWidget &widget)
{
    std::optional<Place> place = widget.getAddress();
    if (place && place->address == plat::Bundle::text("No Location information"))
        place->address = "";
    return place;
}

} // namespace

void ActionJobs::openMap(Action &button)
{
    const VudirERer *document = button.getDocument();
    const auto *attrib = button.getAttrib<ActionAttrib>();
    if (!document || !document->appSetting() || !attrib || button.getRefProperVar().isEmpty())
        return;
    const QStringList names = button.getRefProperVar().split(u',');
    const CAtom *start = atomBeside(button, names[0].trimmed());
    const CAtom *end = atomBeside(button, names.value(1).trimmed());
    if (!start)
        return;

    std::optional<Place> from = Place();
    std::optional<Place> to = Place();
    const auto *startPlace = dynamic_cast<const PlaceWidget *>(start);
    const auto *endPlace = dynamic_cast<const PlaceWidget *>(end);
    if (startPlace) {
        from = placeOf(*startPlace);
        if (endPlace)
            to = placeOf(*endPlace);
        else if (from && startPlace->getDispleyType() != 0)
            from = Place{from->address};
    } else if (isA(start, AtomKind::Input)) {
        from->address = start->getContentString(true);
        if (isA(end, AtomKind::Input))
            to->address = end->getContentString(true);
    }
    if (from && to)
        openMapApp(attrib->mapPackageName(), *from, *to, *document->appSetting());
}

void ActionJobs::showRoute(const QString &destination, const AppSetting &setting)
{
    openMapApp(MapApps[0].package, {}, {destination}, setting);
}
