#pragma once

#include "engine/roles/PlaceFinder.h"
#include "widgets/map/place/VxAddress.h"

#include <QJsonObject>

// The client of the service that finds Korean addresses. Its calls block; they answer nothing when it fails.
class NaverGeocoder
{
public:
    explicit NaverGeocoder(const AppSetting *setting); // with the app's access values, else with those of the settings

    std::optional<VxAddress> getGeocoder(const QString &address);
    std::optional<VxAddress> getGeocoder(const QString &latitude, const QString &longitude);

    static VxAddress addressIn(const QJsonObject &reverseReply); // without its position
    static PlaceFinder &placeFinder();

private:
    std::optional<QJsonObject> request(const char *endpointSetting, const QString &query);

    QString m_strClientID;
    QString m_strClientSecret;
};
