#pragma once

#include "platform/core/Calls.h"
#include "platform/services/Location.h"

class CScriptDoc;
class ServiceDoc;

// Tells a service script where the device is, also while other apps are in front. There is one script at a time.
class GPSService
{
public:
    static GPSService &sharedInstance();

    // The distance is in metres between two positions; without one, `time` stands for it.
    void initGPSService(bool on, int time, int distance, ServiceDoc *document);
    void startGPSServiceWithDistance(int distance);
    void stopGPSService();
    bool isAlive() const { return m_bAlive; }

private:
    GPSService();
    void initLocationManager();
    void setDocument(CScriptDoc *document);
    void startUpdates();

    // The app's life
    void applicationDidFinishLaunching(const QString &reason);
    void appWillTerminate();
    void appEnterForeround();

    [[nodiscard]] bool checkPermission();
    void checkPermissionAlertOKAction();
    void didChangeAuthorization(plat::Access access);
    void didUpdateLocation(const plat::Location::Fix &fix);

    bool m_bAlive = false;
    bool m_bRequestPermission = false;             // the next answer is to a question of ours
    std::shared_ptr<plat::Location> m_pLocManager; // a manager of its own, since other users set other distances
    std::shared_ptr<CScriptDoc> m_pDoc;            // keeps its app too
    int m_nDistance = 0;                           // metres
    plat::Location::Fix m_recent;
    QDateTime m_recentUpdateDate;
    plat::Calls m_calls;
};
