#pragma once

#include "widgets/map/Mercator.h"

// A marker on a map, or a point of a path.
struct VxMarker
{
    Coordinate place;
    QString markerImage = ""; // a file of the app's model folder
    QString title = "";
    QString formPath = "";  // the form that the marker opens
    QString parameter = ""; // "NAME$value,OTHER$value": widgets that take a value and go along to that form
};
