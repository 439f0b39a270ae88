#pragma once

// The pages of the phone's settings to which scripts and services send the user.
class PhoneSettings
{
public:
    static bool openApp(); // the page of what this app may do. false: the phone has none
    static bool openBattery();
};
