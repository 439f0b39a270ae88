#pragma once

#include <QVariant>

namespace plat {

// Small settings, written at once. Scripts of apps neither read nor write those whose keys begin with "platform.".
class Defaults
{
public:
    static QVariant value(const QString &key); // invalid: missing
    static void set(const QString &key, const QVariant &value);
    static void remove(const QString &key);
    static qint64 size(); // of the file, in bytes
};

} // namespace plat
