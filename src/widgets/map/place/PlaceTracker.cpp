#include "widgets/map/place/PlaceTracker.h"

#include "foundation/io/VxLog.h"
#include "platform/services/OtherApps.h"
#include "widgets/map/place/LocAddrAttrib.h"

namespace {

constexpr int MostTries = 10;
constexpr double FixDelay = 0.5;

// Metres; 0: the best.
double accuracyFor(int refreshDistance)
{
    for (const int step : {3000, 1000, 100}) {
        if (refreshDistance >= step)
            return step;
    }
    return 0;
}

} // namespace

void PlaceTracker::initLocationManager()
{
    if (std::exchange(m_bFollowing, true))
        return;
    m_dAccuracy = accuracyFor(m_owner.rules().refreshDistance());
    location().onAccess = [this](plat::Access access) { accessChanged(access); };
    location().onFix = [this](const QList<Fix> &fixes) { fixCame(fixes.last()); };
    location().onError = [this](const QString &) { m_owner.positionFailed(); };
    accessChanged(location().access());
    location().ask(true);
    startTimer();
    location().start(m_dAccuracy, 0);
}

void PlaceTracker::startTimer()
{
    m_calls.cancel("timer");
    const LocAddrAttrib &rules = m_owner.rules();
    if (m_bFollowing && !rules.disableListen() && rules.refreshTime() > 0)
        m_calls.every(
            rules.refreshTime(), [this] { updateLocation(); }, "timer");
}

void PlaceTracker::listeningChanged()
{
    if (!m_bFollowing)
        return;
    if (m_owner.rules().disableListen())
        location().stop();
    else
        location().start(m_dAccuracy, 0);
    startTimer();
}

void PlaceTracker::startReverseGeocoder(const Fix &place)
{
    const int request = ++m_nRequest;
    if (place.latitude == 0 && place.longitude == 0) { // 0, 0 stands for a place that was not found
        m_owner.addressAnswered(nullptr);
        return;
    }
    location().addressOf(place, [this, place, request](const plat::Location::Address *address) {
        if (request != m_nRequest)
            return;
        if (!address) {
            VxLog::error(QStringLiteral("ReverseGeocoder[%1] - no address is known").arg(++m_nErrorCnt));
            if (m_nErrorCnt < MostTries)
                startReverseGeocoder(place);
            else
                m_nErrorCnt = 0;
        }
        m_owner.addressAnswered(address);
    });
}

void PlaceTracker::close()
{
    m_bFollowing = false;
    ++m_nRequest;
    m_calls.cancelAll();
    if (!m_pLocation)
        return;
    m_pLocation->onAccess = nullptr;
    m_pLocation->onError = nullptr;
    m_pLocation->stop();
}

plat::Location &PlaceTracker::location()
{
    if (!m_pLocation)
        m_pLocation = plat::Location::make();
    return *m_pLocation;
}

void PlaceTracker::accessChanged(plat::Access access)
{
    if (access == plat::Access::NotAsked)
        m_bWasUnasked = true;
    else if (m_bWasUnasked)
        m_owner.permissionAnswered(access != plat::Access::Refused);
    else if (access == plat::Access::Refused)
        plat::service<plat::OtherApps>().open("app-settings:");
}

void PlaceTracker::fixCame(const Fix &fix)
{
    m_lastFix = fix;
    const Fix shown = m_owner.position();
    if (shown.latitude == 0 || plat::Location::metres(shown, fix) > m_owner.rules().refreshDistance())
        m_calls.after(FixDelay, [this] { updateLocation(); });
}

void PlaceTracker::updateLocation()
{
    if (!m_lastFix)
        return;
    startReverseGeocoder(*m_lastFix);
    if (m_owner.rules().disableListen())
        location().stop();
    m_owner.moved(*m_lastFix); // last, since formulas may run and close the form
}
