/*
 * Sends the user to pages of the phone's settings by handing fixed addresses to the other-apps
 * service, whose answer is returned unchanged.
 */
#include "engine/script/builtins/PhoneSettings.h"

#include "platform/services/OtherApps.h"

bool PhoneSettings::openApp()
{
    return plat::service<plat::OtherApps>().open("app-settings:");
}

bool PhoneSettings::openBattery()
{
    return plat::service<plat::OtherApps>().open("App-prefs:root=BATTERY_USAGE");
}
