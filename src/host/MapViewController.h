#pragma once

#include "host/ClosableScreen.h"

// One address on the map.
class MapViewController : public ClosableScreen
{
public:
    void setAddress(const QString &address) { m_strAddress = address; } // before the screen shows

private:
    void fill(plat::View &room) override;

    QString m_strAddress;
};
