#pragma once

#include <QByteArray>
#include <QString>

#include <functional>

class CScriptDoc;
class CVarArrayX;

namespace plat {
class Controller;
}

// What built-in functions ask of services that stand in other libraries. Whoever has one sets its
// function when the program starts; without it nothing happens, and the log says so.
struct ScriptParts
{
    static ScriptParts &instance();

    // The file server of an app, by the server's address
    std::function<QString(const QString &server, const QString &file)> fileAddress;
    std::function<bool(const QString &server, const QString &folder, const QString &name, const QString &localFile)>
        uploadFile; // blocks

    // The store's page about an app, the users of the messenger, and the permission of the video service
    std::function<void(plat::Controller &from, const QString &market, const QString &customer,
                       const QString &appNumber)>
        openStorePage;
    std::function<void(const QString &userId, const QString &userName, const QByteArray &picture)> addChatUser;
    std::function<void(CScriptDoc &form, const QString &clientId, const QString &clientSecret)> authorizeVideoService;

    // Sensors, of which each serves one form at a time
    struct Turns
    {
        int interval = 0;                                     // milliseconds
        int absX = 0, absY = 0, absZ = 0;                     // degrees that the device must be turned by
        std::function<void(const CVarArrayX &angles)> turned; // roll, pitch and yaw, as arguments of an event
    };
    std::function<void(const Turns &turns)> startGyroscope;
    std::function<void()> stopGyroscope;
    std::function<void(CScriptDoc &form)> startPedometer;
    std::function<void()> stopPedometer;

    // The level meter that opens at speech between two levels in decibels
    std::function<void(double least, double most, const std::function<void(double level)> &measured)> setLevelMeter;

private:
    ScriptParts();
};
