#include "widgets/map/page/MapVendor.h"

#include "engine/app/AppManager.h"
#include "foundation/text/PageTemplate.h"
#include "foundation/text/URLEncoding.h"
#include "platform/core/Device.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "widgets/map/MapViewAttrib.h"

#include <QFile>
#include <QMimeDatabase>

namespace {

const QString LatitudeMarker = QStringLiteral("#위도");
const QString LongitudeMarker = QStringLiteral("#경도");

// The picture itself, since the page runs a vendor's script and may read no file. "": there is none.
QString imageAddress(const QString &markerImage, const QString &appId, double side)
{
    QFile file(markerImage.isEmpty() ? QString() : AppManager::getAbsolutePath(appId, markerImage));
    if (file.fileName().isEmpty() || !file.open(QFile::ReadOnly))
        return "";
    QByteArray bytes = file.readAll();
    if (const QImage image = side > 0 ? plat::decoded(bytes) : QImage(); !image.isNull()) {
        const int pixels = qRound(side * plat::Device::current().scale);
        bytes = plat::png(image.scaled(pixels, pixels, Qt::IgnoreAspectRatio, Qt::SmoothTransformation));
    }
    const QString type = QMimeDatabase().mimeTypeForData(bytes).name();
    return type.startsWith("image/") ? "data:" + type + ";base64," + QString::fromLatin1(bytes.toBase64()) : QString();
}

} // namespace

const MapVendor MapVendor::Kakao{.name = "kakao",
                                 .page = "KakaoMapViewPage",
                                 .library = "kakao.maps",
                                 .mapTypes = {"ROADMAP", "SKYVIEW", "HYBRID"},
                                 .namesUntitled = true,
                                 .imageCall = "placeMarker2",
                                 .imageSide = 40};

const MapVendor MapVendor::Naver{.name = "naver",
                                 .page = "NaverMapViewPage",
                                 .library = "naver.maps",
                                 .mapTypes = {"NORMAL", "SATELLITE", "HYBRID"},
                                 .noImage = "(null)",
                                 .raisesLoaded = true};

const MapVendor MapVendor::TMap{
    .name = "tmap", .page = "TMapViewPage", .library = "Tmapv2", .namesUntitled = true, .noImage = ""};

QString MapVendor::scriptAddress() const
{
    return setting("script");
}

QString MapVendor::markerText(const QList<VxMarker> &markers, const QString &appId) const
{
    QString text = "";
    QHash<QString, QString> images; // the script's names for the pictures, each of which stands in the page once
    for (int i = 0; i < markers.size(); ++i) {
        const QString &file = markers[i].markerImage;
        if (!images.contains(file)) {
            const QString address = imageAddress(file, appId, imageSide);
            images[file] = address.isEmpty() ? "" : QStringLiteral("image%1").arg(i);
            if (!address.isEmpty())
                text += QStringLiteral("var %1 = '%2';").arg(images[file], address);
        }
        text += addMarker(i, markers[i], images[file]);
    }
    return text;
}

QString MapVendor::pathText(const QList<VxMarker> &points) const
{
    QStringList texts;
    for (const VxMarker &point : points) {
        if (point.place.latitude != 0 && point.place.longitude != 0)
            texts << pointText(point.place);
    }
    return QStringLiteral("var polyline = new %1.Polyline({map : map,path : [%2],strokeColor : '#0000FF',});")
        .arg(library, texts.join(u','));
}

QString MapVendor::pageText(const MapViewAttrib &attrib, const QString &markers, const QString &pathData) const
{
    const int kind = attrib.displayKind();
    const bool isKnownKind = kind == MapViewAttrib::Satellite || kind == MapViewAttrib::Hybrid;
    const Coordinate centre = Mercator::clamped(attrib.centre());
    const QString key = attrib.appkey().isEmpty() ? setting("key") : attrib.appkey();
    const QString failure = plat::Bundle::text("Map not loaded").toHtmlEscaped();
    return PageTemplate::load(page, {{"#BRIDGE", PageTemplate::load("MapPageBridge", {{"#FAILURE", failure}})},
                                     {"#SCRIPT", scriptAddress().toHtmlEscaped()},
                                     {"#KEY", URLEncoding::queryValue(key)},
                                     {LatitudeMarker, centre.latitudeText()},
                                     {LongitudeMarker, centre.longitudeText()},
                                     {"#ZOOM", QString::number(attrib.zoomLevel())},
                                     {"#MAPTYPE", mapTypes[isKnownKind ? kind : 0]},
                                     {"//#MAKER", markers},
                                     {"//#PATH", pathData}});
}

QString MapVendor::setting(const char *key) const
{
    return plat::Bundle::property(QStringLiteral("map.%1.%2").arg(name, key)).toString();
}

QString MapVendor::pointText(Coordinate place) const
{
    place = Mercator::clamped(place);
    return QStringLiteral("new %1.LatLng(%2, %3)").arg(library, place.latitudeText(), place.longitudeText());
}

QString MapVendor::addMarker(int index, const VxMarker &marker, const QString &image) const
{
    const QString title = marker.title.isEmpty() && namesUntitled ? plat::Bundle::text("Show details") : marker.title;
    QStringList values{title, QString(marker.formPath).replace(u'\\', u'/'), QString(marker.parameter).remove(u' '),
                       marker.place.latitudeText(), marker.place.longitudeText()};
    if (image.isEmpty() && noImage)
        values << (*noImage ? QString(noImage) : setting("pin"));
    for (QString &value : values)
        value = u'"' + PageTemplate::scriptText(value) + u'"';
    if (!image.isEmpty())
        values << image;
    return QStringLiteral("var latlng%1 = %2;var strTitle = '%3';%4(latlng%1, map, %5);")
        .arg(QString::number(index), pointText(marker.place), PageTemplate::scriptText(title),
             image.isEmpty() ? "placeMarker" : imageCall, values.join(", "));
}
