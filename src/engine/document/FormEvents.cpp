#include "engine/document/FormEvents.h"

#include "engine/data/RecordOperation.h"
#include "engine/document/VudirERer.h"
#include "engine/document/processing/ProcessEventInformation.h"
#include "engine/widget/Events.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"

#include <QScopedValueRollback>

#include <utility>

FormEvents::FormEvents(VudirERer &document) : m_document(document), m_oaProcessing(std::make_shared<CObArray>())
{
    m_oaProcessing->setSize(2); // nothing before and nothing after events
}

int FormEvents::processEvent(int phase, int eventId)
{
    return processEvent(phase, eventId, getCurrentInfo(phase, eventId));
}

int FormEvents::processEvent(int, int eventId, const CObArray *currentInfo)
{
    if (!currentInfo)
        return 1;
    if (isEndless(eventId))
        return Processing::Cancelled;

    const auto kept = shared(currentInfo); // an entry may remove the widget that the list belongs to
    const QScopedValueRollback depth(m_nDepth, m_nDepth + 1);
    return runEntries(*currentInfo);
}

// An action may raise the very event that it belongs to, as a query does with the end of a search. Some forms load one
// record after the other so, until one suits. Where that goes on without end, no further event is raised until the first
// one is over.
bool FormEvents::isEndless(int eventId)
{
    constexpr int deepest = 1100;
    if (m_nDepth == 0)
        m_bIsEndless = false;
    if (m_nDepth >= deepest && !std::exchange(m_bIsEndless, true))
        VxLog::error(QStringLiteral("Event %1 in %2 stopped: it raises itself without end")
                         .arg(QString::number(eventId), m_document.getFormName()));
    return m_bIsEndless;
}

int FormEvents::runEntries(const CObArray &entries)
{
    int result = 1;
    for (int i = 0; i < entries.getCount(); ++i) {
        const auto entry = shared(entries.at<ProcessEventInformation>(i));
        if (!entry || !entry->compare(m_document))
            continue;
        result = entry->execute(m_document).toInt();
        if (result == Processing::Cancelled || !entry->isContinue())
            return Processing::Cancelled;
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

void FormEvents::doProcessSaveEndEvent(int saveResult)
{
    const int saved = saveResult != -1;
    m_htPMVariable.setAt(PMVariableName::SaveResult, QString::number(saved));
    if (processEvent(Processing::Before, FormEvent::SaveEnded) != Processing::Cancelled)
        onCallMsgHandler(FormEvent::SaveEnded, CVarArrayX::arguments({saved}));
}

int FormEvents::callSearchEndMessage(int kind, int result, int selectedTab)
{
    if (isEndless(FormEvent::SearchEnded))
        return VariantX::Integer;

    constexpr int present = 1153, previous = 1154, next = 1155; // as scripts call the records
    const int code = kind == RecordOperation::Previous ? previous : kind == RecordOperation::Next ? next : present;
    if (result != -1) {
        m_htPMVariable.setAt(PMVariableName::SearchKind, QString::number(code));
        m_htPMVariable.setAt(PMVariableName::SearchResult, QString::number(result));
        m_htPMVariable.setAt(PMVariableName::TabViewIndex, QString::number(selectedTab));
        processEvent(Processing::Before, FormEvent::SearchEnded); // cannot cancel: the search has ended already
    }
    const QScopedValueRollback depth(m_nDepth, m_nDepth + 1); // the handler may run searches of its own
    return onCallMsgHandler(FormEvent::SearchEnded, CVarArrayX::arguments({code, result, selectedTab}));
}

int FormEvents::doProcessOrientationEvent(int orientation)
{
    return onCallMsgHandler(FormEvent::OrientationChanged, CVarArrayX::arguments({orientation}));
}

void FormEvents::setParameterToInputEndEvent(const QString &text)
{
    if (!text.isEmpty())
        doProcessInputEndEvent(text);
}

int FormEvents::doProcessInputEndEvent(const QString &text)
{
    return onCallMsgHandler(FormEvent::InputEnded, CVarArrayX::arguments({QString("PUSH"), text}));
}

// Timers of the script. They wait while a finger drags.

void FormEvents::scriptSetTimer(int timerId, double milliseconds)
{
    if (timerId < 0 || m_poaTimer.contains(timerId))
        return;
    m_poaTimer.insert(timerId);
    const auto call = [this, timerId] { onTimer(timerId); };
    m_calls.every(qMax(milliseconds, 1.) / 1000, call, QString::number(timerId), false);
}

void FormEvents::scriptKillTimer(int timerId)
{
    if (m_poaTimer.remove(timerId))
        m_calls.cancel(QString::number(timerId));
}

void FormEvents::killTimer()
{
    m_poaTimer.clear();
    m_calls.cancelAll();
}

void FormEvents::onTimer(int timerId)
{
    m_htPMVariable.setAt(PMVariableName::EventNumber, QString::number(timerId));
    if (processEvent(Processing::Before, FormEvent::Timer) == Processing::Cancelled)
        return;
    VxLog::info("onCallMsgHandler");
    onCallMsgHandler(FormEvent::Timer, CVarArrayX::arguments({timerId}));
}
