#include "engine/document/processing/ProcessEventInformation.h"

#include "engine/document/FormRecords.h"
#include "engine/document/VudirERer.h"
#include "engine/document/processing/PMInfo.h"
#include "engine/script/ScriptMessageInfo.h"
#include "engine/widget/Events.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/containers/CMapX.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/VariantX.h"

namespace {

void logFailure(const QString &entry, int action, const QString &error)
{
    VxLog::error(
        QStringLiteral("Processing \"%1\", action %2 failed - %3").arg(entry, QString::number(action + 1), error));
}

} // namespace

ProcessEventInformation::ProcessEventInformation(const std::shared_ptr<PMInfo> &action)
    : m_strProcessEvent(action->processEvent()), m_bIsEventContinue(action->isContinue())
{
    m_oaCondition.emplace_back(action->cond());
    m_oaPMObjects.add(action);
}

void ProcessEventInformation::serialize(CArchiveX &archive)
{
    m_strProcessEvent = archive.toStringX();
    m_oaCondition.clear();
    for (int left = archive.toCount(); left > 0; --left)
        m_oaCondition.emplace_back().serialize(archive);
    m_oaPMObjects.serialize(archive);
    m_bIsEventContinue = archive.toBoolean();
    if (archive.getVersion("__PEInfo") > 100)
        m_displayEventName = archive.toStringX();
}

bool ProcessEventInformation::compare(VudirERer &document) const
{
    // Read from left to right, without precedence: a OR b AND c is (a OR b) AND c.
    bool holds = true;
    int join = ProcessEventCondition::And;
    for (const ProcessEventCondition &condition : m_oaCondition) {
        const bool result = condition.compare(document);
        holds = join == ProcessEventCondition::And ? holds && result : holds || result;
        join = condition.AdditionalType();
        if (join != ProcessEventCondition::And && join != ProcessEventCondition::Or)
            break;
    }
    return holds;
}

VariantX ProcessEventInformation::execute(VudirERer &document)
{
    VariantX value;
    for (int i = 0; i < m_oaPMObjects.getCount(); ++i) {
        const auto action = shared(m_oaPMObjects.at<PMInfo>(i));
        if (!action)
            continue;
        value = VariantX();
        try {
            const FormRecords::Values before =
                action->leavesRecords() ? document.records().values() : FormRecords::Values();
            value = action->execute(document);
            if (!FormRecords::loadChanged(before))
                return Processing::Cancelled;
        } catch (const ScriptPause &) { // a question: the rest would run before anybody has answered
            return Processing::Cancelled;
        } catch (const ScriptError &error) { // such as a widget that is gone; no script runs here that it could end
            logFailure(m_strProcessEvent, i, error.name());
        } catch (const std::bad_alloc &error) { // mostly a ScriptLimit
            logFailure(m_strProcessEvent, i, error.what());
        }
    }
    return value;
}

const CObArray *ProcessEventInformation::getCurrentInfo(const CObArray *table, int phase, int eventId)
{
    const CMapX *events = table ? table->at<CMapX>(phase) : nullptr;
    return events ? events->at<CObArray>(eventId) : nullptr;
}

void ProcessEventInformation::convertProcessing(CObArray *table)
{
    if (!table)
        return;
    for (const CMapX *events : table->all<CMapX>()) {
        for (const QVariant &entries : events->getValues()) {
            auto *list = objectCast<CObArray>(entries);
            for (int i = 0; list && i < list->getCount(); ++i) {
                if (const auto action = shared(list->at<PMInfo>(i)))
                    list->setAt(i, std::make_shared<ProcessEventInformation>(action));
            }
        }
    }
}
