#pragma once

#include "platform/core/Calls.h"
#include "platform/services/Location.h"

class LocAddrAttrib;

// Follows the device for one widget, and asks the device's own service for addresses.
class PlaceTracker
{
public:
    using Fix = plat::Location::Fix;

    class Owner
    {
    public:
        virtual ~Owner() = default;
        virtual const LocAddrAttrib &rules() const = 0;
        virtual Fix position() const = 0; // the position that the widget shows
        virtual void moved(const Fix &fix) = 0;
        virtual void positionFailed() = 0;
        virtual void addressAnswered(const plat::Location::Address *address) = 0; // nullptr: this try has failed
        virtual void permissionAnswered(bool allowed) = 0;
    };

    explicit PlaceTracker(Owner &owner) : m_owner(owner) {}

    void initLocationManager(); // asks the user and starts; only its first call counts
    // startTimer() and listeningChanged() follow a change of the rules, if the widget follows the device.
    void startTimer();
    void listeningChanged();
    void startReverseGeocoder(const Fix &place); // in place of a running request; up to ten tries
    void close();

private:
    plat::Location &location();
    void accessChanged(plat::Access access);
    void fixCame(const Fix &fix);
    void updateLocation();

    Owner &m_owner;
    std::unique_ptr<plat::Location> m_pLocation;
    std::optional<Fix> m_lastFix;
    bool m_bFollowing = false;
    bool m_bWasUnasked = false; // only if true, a change of the permission is the user's answer
    double m_dAccuracy = 0;
    int m_nRequest = 0; // the number of the only request whose answer counts
    int m_nErrorCnt = 0;
    plat::Calls m_calls;
};
