#pragma once

#include <QRectF>
#include <QString>

namespace plat {
class Controller;
}

// What the engine asks about the device: its model, the room that its screen leaves, its identifiers and its network.
class SystemLib
{
public:
    static QString deviceType(); // the name of the model; "iP_unknown" when it is not known
    static QString osVersion();
    static QString getDeviceName();
    static QString deviceToken(); // where push messages are sent to
    static void setDeviceToken(const QString &token);
    static int getNetworkState(); // 0 none, 1 mobile, 2 Wi-Fi, as last stored
    static void setNetworkState(int state);

    static int getUIUserInterfaceIdiom();                                     // 0 phone, 1 tablet
    static int getUIInterfaceOrientation(const plat::Controller &controller); // a plat::Controller::Orientations
    static bool checkFixScreenSize(); // a small screen, whose status bar counts 20 points
    static bool checkNotchDevice();
    static bool isNotchDevice12();
    static bool isNotchDevice13();

    // Room at the edges of the screen, in points
    static double statusBarHeight();
    static double getNotchTopHeight(bool ignore = false);
    static double getHomeIndicatorBottomHeight(bool ignore = false);
    static QRectF getDeviceWindowRect(); // without the status bar

    // Identifiers
    static QString getUUID();          // made at first use, and kept when the app is installed again
    static QString getUUIDString();    // of this installation
    static QString getUUIDSubString(); // the first 15 characters of getUUIDString()
    static QString getUUIDToHash();    // 10 digits made from getUUIDString()
    static QString getWifiMacAddress();
    static QString getIPAddress(); // the last IPv6 address, "": none
    static bool isJailBreak();
};
