#pragma once

#include <QString>

#include <optional>

class AppSetting;

// A place on the map: its address, its position, or both.
struct Place
{
    QString address = "";
    double latitude = 0; // both 0: unknown
    double longitude = 0;

    bool hasPosition() const { return latitude > 0 && longitude > 0; }
};

// What a button asks of the widget that shows where the device is.
class PlaceWidget
{
public:
    virtual ~PlaceWidget() = default;
    virtual std::optional<Place> getAddress() const = 0; // nothing until the widget has found a place
    virtual int getDispleyType() const = 0;              // 0: the widget shows a position, not an address
};

// Finds the position of a Korean address. The library of map widgets sets the real one.
class PlaceFinder
{
public:
    virtual ~PlaceFinder() = default;
    virtual Place findPlace(const QString &address, const AppSetting &setting) = 0; // without position: not found

    static PlaceFinder *sharedInstance(); // nullptr in programs without map widgets
    static void setSharedInstance(PlaceFinder *finder);
};
