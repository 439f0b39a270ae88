#include "engine/document/FormEvents.h"

#include "platform/NotBuilt.h"

FormEvents::FormEvents(VudirERer &document) : m_document(document) {}

int FormEvents::processEvent(int, int)
{
    notBuilt("FormEvents::processEvent");
    return {};
}

int FormEvents::processEvent(int, int, const CObArray *)
{
    notBuilt("FormEvents::processEvent");
    return {};
}

const CObArray *FormEvents::getCurrentInfo(int, int) const
{
    notBuilt("FormEvents::getCurrentInfo");
    return {};
}

int FormEvents::onCallMsgHandler(int, const CVarArrayX &)
{
    notBuilt("FormEvents::onCallMsgHandler");
    return {};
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
