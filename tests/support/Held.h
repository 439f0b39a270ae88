#pragma once

#include <QMap>
#include <QString>

#include <functional>

// What a program holds on to, by name. After a form has closed it must be no more than before it opened.
using Counts = QMap<QString, qint64>;

Counts countHeld(); // views on the screen, objects of Qt, timers, requests, busy indicators, open files
void clearUp();     // what Qt's event loop and time would do: tests and the driver have neither

// What there is more of than before, once the threads of the network have cleared up in their own time.
QStringList grown(const Counts &before, const std::function<Counts()> &count = countHeld);

// Does the work, and names what stays behind each time. The first times may fill stores.
QStringList leftBehind(const std::function<void()> &work);
