#pragma once

// The pages of the phone's settings to which scripts and services send the user.
class PhoneSettings
{
public:
    static bool openApp(); // what this app may do. false: there is no such page
    static bool openBattery();
};
