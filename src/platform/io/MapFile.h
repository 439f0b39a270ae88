#pragma once

#include <QVariantMap>

namespace plat {

// A small map of values in a file of its own, which only the user of the computer may read.
class MapFile
{
public:
    explicit MapFile(const QString &path) : m_strPath(path) {}
    QVariantMap read() const; // a damaged file is set aside under the name "(name).damaged"
    [[nodiscard]] bool write(const QVariantMap &map) const; // whole or not at all
    const QString &path() const { return m_strPath; }

private:
    QString m_strPath;
};

} // namespace plat
