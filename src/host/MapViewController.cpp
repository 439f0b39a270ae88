#include "host/MapViewController.h"

#include "host/ScreenParts.h"

void MapViewController::fill(plat::View &room)
{
    if (ScreenParts::instance().drawMap)
        ScreenParts::instance().drawMap(room, m_strAddress);
}
