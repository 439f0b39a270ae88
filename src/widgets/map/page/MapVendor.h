#pragma once

#include "widgets/map/VxMarker.h"

#include <QList>

class MapViewAttrib;

// What tells the three kinds of web map apart, and the texts of their pages.
struct MapVendor
{
    const char *name;                       // in the settings
    const char *page;                       // the template in res/
    const char *library;                    // the script object that holds the vendor's classes
    const char *mapTypes[3] = {"", "", ""}; // by display kind
    bool namesUntitled = false;             // a marker without title gets a standard one
    const char *imageCall = "placeMarker";  // places a marker with a picture
    double imageSide = 0;                   // points, of all pictures; 0: each has its own size
    const char *noImage = nullptr; // the argument for a missing picture; "": the pin of the settings; nullptr: none
    bool raisesLoaded = false;

    static const MapVendor Kakao, Naver, TMap;

    QString scriptAddress() const; // the key has to follow the address
    QString markerText(const QList<VxMarker> &markers, const QString &appId) const;
    QString pathText(const QList<VxMarker> &points) const;
    QString pageText(const MapViewAttrib &attrib, const QString &markers, const QString &pathData) const;

private:
    QString setting(const char *key) const;
    QString pointText(Coordinate place) const;
    QString addMarker(int index, const VxMarker &marker, const QString &image) const;
};
