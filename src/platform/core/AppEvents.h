#pragma once

#include <QVariantMap>

namespace plat {

// Named messages inside the app; received by Calls::hear().
class AppEvents
{
public:
    static void send(const QString &name, const QVariantMap &data = {});
};

} // namespace plat
