#include "engine/document/SpeedLog.h"

#include "foundation/io/VxLog.h"

SpeedLog::SpeedLog(const QString &label) : m_strLabel(label)
{
    VxLog::info("[속도개선] ( 시작 ) " + m_strLabel); // "speed", "begin"
    m_timer.start();
}

SpeedLog::~SpeedLog()
{
    const double milliseconds = double(m_timer.nsecsElapsed()) / 1e6;
    VxLog::info(QStringLiteral("[속도개선] ( %1 ) %2").arg(milliseconds, 0, 'f', 6).arg(m_strLabel));
}
