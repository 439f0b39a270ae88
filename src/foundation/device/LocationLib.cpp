/*
 * Finds the coordinates of an address through a web service, and the distance and direction
 * between two points. getLocationOfAddress() builds the query, fetches the reply as text and
 * passes it to locationIn(), which walks through the XML. Points given as texts become Fix values
 * in fixOf() first; the platform computes the distance, while the direction is worked out here.
 */
#include "foundation/device/LocationLib.h"

#include "foundation/dialogs/VxAlertView.h"
#include "foundation/io/HttpLib.h"
#include "foundation/text/URLEncoding.h"
#include "platform/io/Bundle.h"

#include <QXmlStreamReader>
#include <QtMath>

#include <optional>

namespace {

LocationLib::Fix fixOf(const QStringList &pair)
{
    return {.latitude = pair.value(0).toDouble(), .longitude = pair.value(1).toDouble()};
}

// The first location in the geometry of a result. Nothing when the text is no XML; 0, 0 without a location.
std::optional<LocationLib::Fix> locationIn(const QString &xml)
{
    QXmlStreamReader reader(xml);
    std::optional<LocationLib::Fix> found;
    // The names of the open elements, outermost first: a start adds one and an end takes one away.
    QStringList path;
    while (!reader.atEnd()) {
        const auto token = reader.readNext();
        if (token == QXmlStreamReader::EndElement) {
            path.removeLast();
        } else if (token == QXmlStreamReader::StartElement) {
            // Both names must be on the path, geometry below result but not necessarily right
            // below it, so a location elsewhere in the reply is passed over.
            const auto result = path.indexOf("result");
            const bool isPlace =
                result >= 0 && path.indexOf("geometry", result) >= 0 && reader.name() == u"location" && !found;
            if (!isPlace) {
                path << reader.name().toString();
                continue;
            }
            // The location is not put on the path, because the loop below reads past its end
            // element too. With its name added, no end would be left to take it away again.
            found.emplace();
            while (reader.readNextStartElement()) {
                const bool isLatitude = reader.name() == u"lat", isLongitude = reader.name() == u"lng";
                // Reads through the end of the child, so that the next round meets its sibling.
                // This has to happen for children other than lat and lng too.
                const double degrees = reader.readElementText(QXmlStreamReader::SkipChildElements).toDouble();
                if (isLatitude)
                    found->latitude = degrees;
                else if (isLongitude)
                    found->longitude = degrees;
            }
        }
    }
    // Tested before the message, so the user is told of a wrong address only when the reply was
    // well-formed XML.
    if (reader.hasError())
        return std::nullopt;
    if (!found)
        VxAlertView::showSimpleAlertViewWithTitle("", plat::Bundle::text("Wrong Address"), plat::Bundle::text("OK"));
    return found;
}

} // namespace

LocationLib::Fix LocationLib::getLocationOfAddress(const QString &address)
{
    const QString url =
        plat::Bundle::property("foundation.geocodeService").toString() +
        "maps/api/geocode/xml?address=" + URLEncoding::urlEncodeUsingEncoding(address, TextEncoding::Utf8) +
        "&sensor=false&key=" + URLEncoding::queryValue(plat::Bundle::property("foundation.googleKey").toString());
    // Broken XML and a reply without a location both arrive as nothing and become a default Fix.
    return locationIn(HttpLib().get(url, "", HttpLib::Text).toString()).value_or(Fix());
}

double LocationLib::getLocationDistance(const QStringList &from, const QStringList &to)
{
    return getLocationDistance(fixOf(from), fixOf(to));
}

double LocationLib::getLocationDistance(const Fix &from, const Fix &to)
{
    return plat::Location::metres(from, to);
}

// Computes the first bearing of the great circle between the points. From 0, 0 to 0, 1 the east
// part is sin(1°), about 0.017, and the north part 0, which makes 90 degrees.
double LocationLib::getLocationDirection(const QStringList &from, const QStringList &to)
{
    const Fix start = fixOf(from), end = fixOf(to);
    const double latitude1 = qDegreesToRadians(start.latitude), latitude2 = qDegreesToRadians(end.latitude);
    // Needs no correction at the date line: from 179 to -179 this is -358 degrees, whose sine and
    // cosine are those of 2 degrees.
    const double way = qDegreesToRadians(end.longitude - start.longitude);
    const double east = sin(way) * cos(latitude2);
    const double north = cos(latitude1) * sin(latitude2) - sin(latitude1) * cos(latitude2) * cos(way);
    // atan2 takes the quadrant from both signs, so the result lies between -180 and 180 and not
    // between 0 and 360.
    return qRadiansToDegrees(atan2(east, north));
}
