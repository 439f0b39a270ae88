#pragma once

#include "foundation/io/FileLib.h"
#include "platform/core/Device.h"

#include <QDir>

// Writes a file that the services of the device read, such as "heard.txt" or "pictures/1.png".
inline void feedDevice(const QString &name, const QByteArray &contents)
{
    const QString path = FileLib::inside(plat::Device::folder(), name);
    if (path.isEmpty() || !QDir().mkpath(QFileInfo(path).path()) || !FileLib::makeFile(path, contents))
        qFatal("%s cannot be written", qPrintable(name));
}

// Empty when there is no such file.
inline QByteArray contentsOf(const QString &path)
{
    QFile file(path);
    return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
}

// What the device and its other apps were asked for, a line for each.
inline QString deviceCalls()
{
    return QString::fromUtf8(contentsOf(plat::Device::folder() + "/calls.txt"));
}
