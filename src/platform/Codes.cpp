#include "platform/Codes.h"

#include "platform/NotBuilt.h"

namespace plat {

QString readCode(const QImage &, const QStringList &)
{
    notBuilt("readCode");
    return {};
}

QImage codeImage(const QString &, const QString &, QSize)
{
    notBuilt("codeImage");
    return {};
}

} // namespace plat
