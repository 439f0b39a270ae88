/*
 * Parses bytes as JSON and has NaverGeocoder make an address of the object, whose value is not
 * checked.
 */
#include "support/Reader.h"
#include "widgets/map/place/NaverGeocoder.h"

#include <QJsonDocument>

// Takes damaged replies of the service that finds addresses.
namespace {

QByteArrayList seeds()
{
    return {R"({"results":[{"name":"legalcode","region":{"area0":{"name":"kr"},"area1":{"name":"Seoul"}},
               "land":{"name":"Road","number1":"12","number2":"3","addition1":{"type":"zipcode","value":"04524"}}}]})"};
}

void take(const QByteArray &bytes)
{
    // Bytes that are not JSON give a null document and so an empty object, which addressIn must
    // also bear.
    NaverGeocoder::addressIn(QJsonDocument::fromJson(bytes).object());
}

const Reader s_reader("geocoder", seeds, take);

} // namespace
