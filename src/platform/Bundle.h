#pragma once

#include <QImage>
#include <QVariant>

namespace plat {

// What the app carries: pictures, texts and its property list.
class Bundle
{
public:
    static QString path(const QString &name, const QString &type, const QString &folder = "res"); // "": missing
    static QImage image(const QString &name, const QString &folder = "res");
    static QString text(const QString &key); // in the device's language; the key when missing
    static QString text(const QString &key, const QString &missing);
    static QVariant property(const QString &key);
};

} // namespace plat
