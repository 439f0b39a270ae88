#pragma once

#include "platform/io/Bundle.h"

// A place with its addresses.
struct VxAddress
{
    QString address = plat::Bundle::text("No Location information");
    QString postalCode = address;
    double latitude = 0;
    double longitude = 0;
    double altitude = 0;           // metres
    QString addressLegalCode = ""; // by legal district
    QString addressAdmcode = "";   // by administrative district
    QString addressAddr = "";      // by lot number
    QString addressRoadAddr = "";  // by road name
};
