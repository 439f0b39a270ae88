#include "engine/document/FormEvents.h"

#include "engine/document/ProcessEventInformation.h"
#include "engine/document/VudirERer.h"
#include "foundation/VariantX.h"
#include "platform/NotBuilt.h"

FormEvents::FormEvents(VudirERer &document) : m_document(document), m_oaProcessing(std::make_shared<CObArray>())
{
    m_oaProcessing->setSize(2); // nothing before and nothing after events
}

int FormEvents::processEvent(int phase, int eventId)
{
    return processEvent(phase, eventId, getCurrentInfo(phase, eventId));
}

int FormEvents::processEvent(int, int, const CObArray *currentInfo)
{
    int result = 1;
    for (int i = 0; currentInfo && i < currentInfo->getCount(); ++i) {
        const auto entry = shared(currentInfo->at<ProcessEventInformation>(i));
        if (!entry || !entry->compare(m_document))
            continue;
        result = entry->execute(m_document).toInt();
        if (result == -1 || !entry->isContinue())
            return -1;
    }
    return result;
}

const CObArray *FormEvents::getCurrentInfo(int phase, int eventId) const
{
    return ProcessEventInformation::getCurrentInfo(m_oaProcessing.get(), phase, eventId);
}

int FormEvents::onCallMsgHandler(int eventId, const CVarArrayX &args)
{
    VariantX value = 0;
    m_document.callMsgHandlerWithEventId(eventId, args, &value);
    return value.type();
}

int FormEvents::doProcessSaveEndEvent(int)
{
    notBuilt("FormEvents::doProcessSaveEndEvent");
    return {};
}

int FormEvents::callSearchEndMessage(int, int, int)
{
    notBuilt("FormEvents::callSearchEndMessage");
    return {};
}

int FormEvents::doProcessOrientationEvent(int)
{
    notBuilt("FormEvents::doProcessOrientationEvent");
    return {};
}

void FormEvents::setParameterToInputEndEvent(const QString &)
{
    notBuilt("FormEvents::setParameterToInputEndEvent");
}

int FormEvents::doProcessInputEndEvent(const QString &)
{
    notBuilt("FormEvents::doProcessInputEndEvent");
    return {};
}

void FormEvents::scriptSetTimer(int, double)
{
    notBuilt("FormEvents::scriptSetTimer");
}

void FormEvents::scriptKillTimer(int)
{
    notBuilt("FormEvents::scriptKillTimer");
}

void FormEvents::killTimer()
{
    notBuilt("FormEvents::killTimer");
}

void FormEvents::onTimer(int)
{
    notBuilt("FormEvents::onTimer");
}
