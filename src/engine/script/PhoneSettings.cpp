/*
 * Hands fixed settings addresses to OtherApps and answers whatever its open() reports.
 */
#include "engine/script/PhoneSettings.h"

#include "platform/OtherApps.h"

bool PhoneSettings::openApp()
{
    return plat::service<plat::OtherApps>().open("app-settings:");
}

bool PhoneSettings::openBattery()
{
    return plat::service<plat::OtherApps>().open("App-prefs:root=BATTERY_USAGE");
}
