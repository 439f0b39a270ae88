#include "engine/script/builtins/TimeCheck.h"

#include "platform/core/Device.h"
#include "platform/io/Bundle.h"

namespace {

QString timeLine(const char *key, const QDateTime &moment)
{
    const QTime time = moment.time();
    return plat::Bundle::text(key) +
           QString::asprintf(" = %d:%d:%0.3f\n", time.hour(), time.minute(), time.second() + time.msec() / 1000.0);
}

} // namespace

void TimeCheck::start()
{
    m_startTime = plat::Device::now();
}

QString TimeCheck::stop(const QString &label) const
{
    const QDateTime now = plat::Device::now();
    const QString report = timeLine("StartTime", m_startTime) + timeLine("EndTime", now) +
                           plat::Bundle::text("ProcessingTime") +
                           QString::asprintf(" = %0.3f", double(m_startTime.msecsTo(now)) / 1000);
    return label.isEmpty() ? report : QStringLiteral("[%1]\n%2").arg(label, report);
}
