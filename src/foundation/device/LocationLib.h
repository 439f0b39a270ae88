#pragma once

#include "platform/services/Location.h"

#include <QStringList>

// Places on the map. A pair is latitude and longitude in degrees, as texts.
class LocationLib
{
public:
    using Fix = plat::Location::Fix;

    // Asks a web service. 0, 0: not found; the user is told when there is no such address.
    static Fix getLocationOfAddress(const QString &address);
    static double getLocationDistance(const QStringList &from, const QStringList &to); // metres
    static double getLocationDistance(const Fix &from, const Fix &to);
    // Where to go first, in degrees: 0 is north, 90 east, -90 west.
    static double getLocationDirection(const QStringList &from, const QStringList &to);
};
