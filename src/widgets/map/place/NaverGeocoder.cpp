#include "widgets/map/place/NaverGeocoder.h"

#include "engine/app/AppSetting.h"
#include "foundation/io/HttpLib.h"
#include "foundation/io/VxLog.h"
#include "foundation/text/URLEncoding.h"
#include "foundation/values/VariantX.h"

#include <QJsonArray>
#include <QJsonDocument>

namespace {

const QString Korea = QStringLiteral("대한민국");
constexpr int NumberedMembers = 10; // "area0" to "area9", and so on

QString orSetting(const QString &value, const char *key)
{
    return value.isEmpty() ? plat::Bundle::property(key).toString() : value;
}

QJsonValue numbered(const QJsonValue &object, const char *name, int number)
{
    return object[name + QString::number(number)];
}

QString addressText(const QJsonValue &result)
{
    const QJsonValue land = result["land"];
    QStringList areas, numbers;
    for (int i = 0; i < NumberedMembers; ++i) {
        areas << numbered(result["region"], "area", i)["name"].toString().replace("kr", Korea);
        numbers << numbered(land, "number", i).toString();
    }
    areas.removeAll("");
    numbers.removeAll("");
    QString text = areas.join(u' ');
    if (const QString name = land["name"].toString(); !name.isEmpty())
        text += u' ' + name;
    return numbers.isEmpty() ? text : text + u' ' + numbers.join(u'-');
}

class Finder : public PlaceFinder
{
public:
    Place findPlace(const QString &address, const AppSetting &setting) override
    {
        const std::optional<VxAddress> found = NaverGeocoder(&setting).getGeocoder(address);
        return found ? Place{address, found->latitude, found->longitude} : Place{address};
    }
};

} // namespace

NaverGeocoder::NaverGeocoder(const AppSetting *setting)
    : m_strClientID(orSetting(setting ? setting->geocoderId() : QString(), "map.naver.key")),
      m_strClientSecret(orSetting(setting ? setting->geocoderSecret() : QString(), "map.naver.secret"))
{}

std::optional<VxAddress> NaverGeocoder::getGeocoder(const QString &address)
{
    const std::optional<QJsonObject> reply = request("map.naver.geocode", "query=" + URLEncoding::queryValue(address));
    const QJsonArray matches = reply ? reply->value("addresses").toArray() : QJsonArray();
    if (matches.isEmpty())
        return std::nullopt;
    return getGeocoder(matches.first()["y"].toString(), matches.first()["x"].toString());
}

std::optional<VxAddress> NaverGeocoder::getGeocoder(const QString &latitude, const QString &longitude)
{
    const std::optional<QJsonObject> reply =
        request("map.naver.reverseGeocode",
                "orders=legalcode,admcode,addr,roadaddr&output=json&coords=" + URLEncoding::queryValue(longitude) +
                    u',' + URLEncoding::queryValue(latitude));
    if (!reply)
        return std::nullopt;
    VxAddress place = addressIn(*reply);
    place.latitude = VariantX(latitude).toDouble();
    place.longitude = VariantX(longitude).toDouble();
    return place;
}

VxAddress NaverGeocoder::addressIn(const QJsonObject &reverseReply)
{
    VxAddress place;
    for (const QJsonValue result : reverseReply["results"].toArray()) {
        const QString order = result["name"].toString();
        if (order.isEmpty())
            continue;
        for (int i = 0; i < NumberedMembers; ++i) {
            const QJsonValue addition = numbered(result["land"], "addition", i);
            if (addition["type"].toString() == "zipcode")
                place.postalCode = addition["value"].toString("");
        }
        const QString text = addressText(result);
        if (order == "legalcode")
            place.address = place.addressLegalCode = text;
        else if (order == "admcode")
            place.addressAdmcode = text;
        else if (order == "addr")
            place.addressAddr = text;
        else if (order == "roadaddr")
            place.addressRoadAddr = text;
    }
    return place;
}

PlaceFinder &NaverGeocoder::placeFinder()
{
    static Finder finder;
    return finder;
}

std::optional<QJsonObject> NaverGeocoder::request(const char *endpointSetting, const QString &query)
{
    const QString endpoint = plat::Bundle::property(endpointSetting).toString();
    if (endpoint.isEmpty()) {
        VxLog::error(QStringLiteral("NaverGeocoder: the setting %1 is empty").arg(QLatin1String(endpointSetting)));
        return std::nullopt;
    }
    const HttpHeaders access{{"X-NCP-APIGW-API-KEY-ID", m_strClientID}, {"X-NCP-APIGW-API-KEY", m_strClientSecret}};
    const QVariant reply =
        HttpLib().get(endpoint + u'?' + query, "", HttpLib::Bytes, {.contentType = "", .headerItems = access});
    if (!reply.isValid())
        return std::nullopt;
    QJsonParseError error;
    const QJsonDocument document = QJsonDocument::fromJson(reply.toByteArray(), &error);
    if (document.isNull()) {
        VxLog::error("Error parsing JSON: " + error.errorString());
        return std::nullopt;
    }
    return document.object();
}
