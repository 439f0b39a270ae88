#pragma once

#include <QByteArray>
#include <QMap>
#include <QString>

// Files as the program unpacks them. Nothing is made smaller, which would take longer than to read it.
QByteArray storedGzip(const QByteArray &data);
QByteArray storedZip(const QMap<QString, QByteArray> &files);
