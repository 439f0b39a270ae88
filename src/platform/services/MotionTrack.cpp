#include "platform/services/MotionTrack.h"

#include "platform/core/Device.h"

#include <QFile>
#include <QRegularExpression>
#include <QStringList>
#include <QtMath>

#include <algorithm>

namespace plat {

MotionTrack::MotionTrack()
{
    QFile file(Device::folder() + "/motion.csv");
    if (Device::folder().isEmpty() || !file.open(QFile::ReadOnly))
        return;
    static const QRegularExpression comma("\\s*,\\s*");
    const auto parts = [&] { return QString::fromUtf8(file.readLine()).trimmed().split(comma); };
    const QStringList names = parts();
    while (!file.atEnd()) {
        const QStringList values = parts();
        const auto text = [&](const char *name) { return values.value(names.indexOf(name)); };
        const auto angle = [&](const char *name) { return qDegreesToRadians(text(name).toDouble()); };
        if (values.size() > 1)
            m_rows.push_back({text("seconds").toDouble(),
                              text("steps").toInt(),
                              text("metres").toDouble(),
                              text("activity"),
                              {angle("roll"), angle("pitch"), angle("yaw")}});
    }
    std::stable_sort(m_rows.begin(), m_rows.end(),
                     [](const Row &one, const Row &other) { return one.seconds < other.seconds; });
}

MotionTrack::Row MotionTrack::at(double seconds) const
{
    const auto next = std::upper_bound(m_rows.begin(), m_rows.end(), seconds,
                                       [](double t, const Row &row) { return t < row.seconds; });
    return next == m_rows.begin() ? Row() : *std::prev(next);
}

} // namespace plat
