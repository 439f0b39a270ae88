#pragma once

#include <QByteArray>
#include <QDateTime>
#include <QMarginsF>
#include <QSizeF>
#include <QString>

#include <optional>

namespace plat {

// All facts about the device. Read from device.ini at the start; a test sets what it needs.
struct Device
{
    QSizeF screen{390, 844}; // points, upright
    double scale = 2;
    bool tablet = false, landscape = false;
    QMarginsF insets{0, 47, 0, 37}; // notch and home indicator
    double statusBar = 47, keyboard = 260;
    QString model = "x86_64", name, id, system = "16.0", language = "ko";
    QByteArray zone = "Asia/Seoul";
    int network = 2; // 0 none, 1 mobile, 2 Wi-Fi
    bool lowPower = false, screenStaysOn = false;
    bool isCaptured = false; // somebody records the screen; a change is told as "captureChanged"
    std::optional<QDateTime> today; // fixed start of the calendar for tests

    QSizeF shownScreen() const { return landscape ? screen.transposed() : screen; }

    static Device &current();
    static void changed();      // after writing: lays out anew, tells the controllers
    static QDateTime now();     // wall clock; moves with Clock
    static QString documents(); // folders that exist
    static QString temporary();
    static QString library(); // settings, secrets and whatever else the app's user doesn't see
    static QString folder();  // of device.ini and the files that feed the services; "": none

    // The places of documents() and library(); "": the usual ones.
    static void setFolders(const QString &documents, const QString &library);
};

} // namespace plat
