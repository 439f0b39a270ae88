#pragma once

#include "engine/script/objects/ExeServer.h"

// The script object of a point on a route, in degrees.
class PathServer : public ExeServer
{
public:
    PathServer(double latitude, double longitude) : m_dLatitude(latitude), m_dLongitude(longitude) {}

    double latitude() const { return m_dLatitude; }
    double longitude() const { return m_dLongitude; }

private:
    double m_dLatitude;
    double m_dLongitude;
};
