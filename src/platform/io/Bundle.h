#pragma once

#include <QImage>
#include <QVariant>

namespace plat {

// What the app carries in its folder: pictures, texts and settings.
class Bundle
{
public:
    static QString path(const QString &name, const QString &type, const QString &folder = "res"); // "": missing
    static QImage image(const QString &name, const QString &folder = "res");
    static QString text(const QString &key); // in the device's language; the key when missing
    static QString text(const QString &key, const QString &missing);
    static QVariant
    property(const QString &key); // "room.name": `name` in settings/room.properties; invalid when missing
    static void setProperty(const QString &key, const QString &value); // overrides the files; nothing is written
    static void resetProperties();                                     // the files alone count again

    // The folder that stands beside the program, else the one in the source tree; a test may name another.
    static QString folder();
    static void setFolder(const QString &folder); // "": the usual one
};

} // namespace plat
