#pragma once

#include "engine/script/objects/ExeServer.h"

// The script object of a place on the map, in degrees.
class GeoPointServer : public ExeServer
{
public:
    GeoPointServer() = default;
    GeoPointServer(double latitude, double longitude) : m_dLatitude(latitude), m_dLongitude(longitude) {}

    double latitude() const { return m_dLatitude; }
    double longitude() const { return m_dLongitude; }
    void setLatitude(double latitude) { m_dLatitude = latitude; }
    void setLongitude(double longitude) { m_dLongitude = longitude; }

    bool isValidServer() override { return true; }
    ScriptResult getPropertyWithPropertyId(int propertyId, VariantX &value) override;
    ScriptResult setPropertyWith(int propertyId, const CVarArrayX &args, const VariantX &value) override;

private:
    double m_dLatitude = 0;
    double m_dLongitude = 0;
};
