#include "engine/data/structured/PedometerService.h"

#include "engine/document/CScriptDoc.h"
#include "engine/roles/ScriptParts.h"
#include "engine/widget/Events.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/core/Device.h"
#include "platform/services/Pedometer.h"

namespace {

[[maybe_unused]] const bool s_isOffered = [] {
    ScriptParts &parts = ScriptParts::instance();
    parts.startPedometer = [](CScriptDoc &form) { PedometerService::sharedInstance().startPedometer(form); };
    parts.stopPedometer = [] { PedometerService::sharedInstance().stopPedometer(); };
    return true;
}();

void countToday(const std::function<void(const plat::Pedometer::Count *)> &done)
{
    const QDateTime today = plat::Device::now().date().startOfDay();
    plat::service<plat::Pedometer>().between(today, today.addDays(1), done);
}

} // namespace

PedometerService &PedometerService::sharedInstance()
{
    static PedometerService service;
    return service;
}

// A form that starts twice hears of new steps only when the new count has passed the old one.
void PedometerService::startPedometer(CScriptDoc &document)
{
    plat::Pedometer &pedometer = plat::service<plat::Pedometer>();
    if (!pedometer.hasSteps()) {
        VxLog::error("CMPedometer 데이터를 지원하지 않습니다."); // "no data"
        return;
    }
    if (m_pDoc.get() != &document)
        m_nCurrentStep = 0;
    m_pDoc = &document;
    pedometer.stop();
    const QDateTime now = plat::Device::now();
    pedometer.live(now.addMSecs(-now.time().msec()),
                   [this](const plat::Pedometer::Count *count) { didCount(count ? count->steps : 0); });
}

void PedometerService::stopPedometer()
{
    plat::service<plat::Pedometer>().stop();
    m_nCurrentStep = 0;
}

void PedometerService::getStepCount(const Answer &answer)
{
    countToday(
        [answer](const plat::Pedometer::Count *count) { answer(count ? QString::number(count->steps) : QString()); });
}

void PedometerService::getDistance(const Answer &answer)
{
    countToday([answer](const plat::Pedometer::Count *count) {
        answer(count ? QString::asprintf("%f", count->metres) : QString());
    });
}

void PedometerService::didCount(int steps)
{
    VxLog::debug(QStringLiteral("[PedometerService] - start step: %1").arg(steps));
    for (; m_nCurrentStep < steps; ++m_nCurrentStep)
        m_calls.after(0.1, [this, document = m_pDoc] { doProcessManagerForStep(document); });
}

void PedometerService::doProcessManagerForStep(const DocumentLink &document)
{
    if (document)
        document->callMsgHandlerWithEventId(FormEvent::Stepped, {});
    else if (!m_pDoc) // the form went without a word
        stopPedometer();
}
