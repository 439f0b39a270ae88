#include "platform/Bundle.h"

#include "platform/NotBuilt.h"

namespace plat {

QString Bundle::path(const QString &, const QString &, const QString &)
{
    notBuilt("Bundle::path");
    return {};
}

QImage Bundle::image(const QString &, const QString &)
{
    notBuilt("Bundle::image");
    return {};
}

QString Bundle::text(const QString &)
{
    notBuilt("Bundle::text");
    return {};
}

QString Bundle::text(const QString &, const QString &)
{
    notBuilt("Bundle::text");
    return {};
}

QVariant Bundle::property(const QString &)
{
    notBuilt("Bundle::property");
    return {};
}

} // namespace plat
