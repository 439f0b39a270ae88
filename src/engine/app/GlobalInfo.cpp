#include "engine/app/GlobalInfo.h"

#include "foundation/text/StringLib.h"

namespace {

QString keyOf(const QString &name)
{
    return StringLib::trimAll(name).toUpper();
}

} // namespace

QString GlobalInfo::lookupGlobalInfo(const QString &name) const
{
    return m_values.value(keyOf(name), "");
}

bool GlobalInfo::containsGlobalInfo(const QString &name) const
{
    return m_values.contains(keyOf(name));
}

void GlobalInfo::addGlobalInfo(const QString &name, const QString &value)
{
    if (!keyOf(name).isEmpty())
        m_values.insert(keyOf(name), value);
}
