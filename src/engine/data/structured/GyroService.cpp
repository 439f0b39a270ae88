#include "engine/data/structured/GyroService.h"

#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/services/Gyroscope.h"

#include <QtMath>

namespace {

constexpr double kPeriod = 0.5; // seconds, whatever interval a script asks for

[[maybe_unused]] const bool s_isOffered = [] {
    ScriptParts &parts = ScriptParts::instance();
    parts.startGyroscope = [](const ScriptParts::Turns &turns) {
        GyroService::sharedInstance().StartGyroSensor(turns);
    };
    parts.stopGyroscope = [] { GyroService::sharedInstance().StopGyroSensor(); };
    return true;
}();

} // namespace

GyroService &GyroService::sharedInstance()
{
    static GyroService service;
    return service;
}

void GyroService::StartGyroSensor(const ScriptParts::Turns &turns)
{
    m_turns = turns;
    m_calls.cancelAll();
    if (plat::service<plat::Gyroscope>().start(kPeriod))
        m_calls.every(kPeriod, [this] { doGyroUpdate(); });
    else
        VxLog::info("This device cannot tell how it is turned");
}

void GyroService::StopGyroSensor()
{
    m_calls.cancelAll();
    plat::service<plat::Gyroscope>().stop();
}

void GyroService::doGyroUpdate()
{
    const double *angles = plat::service<plat::Gyroscope>().angles();
    const auto degrees = [angles](int index) { return angles ? int(qRadiansToDegrees(angles[index])) : 0; };
    const int x = degrees(0), y = degrees(1), z = degrees(2);
    const auto isTurned = [](int angle, int limit) { return angle && qAbs(angle) > limit; };
    const bool isEvent =
        isTurned(m_prevX, m_turns.absX) && isTurned(m_prevY, m_turns.absY) && isTurned(m_prevZ, m_turns.absZ);
    m_prevX = x;
    m_prevY = y;
    m_prevZ = z;
    if (!isEvent)
        return;
    VxLog::debug(QStringLiteral("스트림 : 회전이벤트 발생 - %1:%2:%3").arg(x).arg(y).arg(z));
    const auto turned = m_turns.turned; // the script may start anew with other limits
    if (turned && z < 300)
        turned(CVarArrayX::arguments({x, y, z}));
}
