#include "engine/document/processing/ProcessEventInformation.h"

#include "engine/document/VudirERer.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/document/page/OperateList.h"
#include "engine/document/processing/PMInfo.h"
#include "engine/script/ScriptMessageInfo.h"
#include "engine/widget/Events.h"
#include "engine/widget/bases/Touch.h"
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

using Values = std::vector<std::pair<Touch *, QString>>;

// What the fields of the form's records hold, outside lists.
Values valuesOf(const VudirERer &form)
{
    Values values;
    for (const auto &page : form.getViewList()) {
        for (CAtom *atom : page->getAtomsWithEmbedded()) {
            auto *field = dynamic_cast<Touch *>(atom);
            if (field && field->isDBIO() && !field->getScrollAtom())
                values.emplace_back(field, field->getContentString(false));
        }
    }
    return values;
}

// Without the load a save would write the values of one record under the key of another. What the step has brought
// beside the key is set after it. False: nobody has answered.
bool loadChanged(const Values &before)
{
    Values brought;
    QMap<int, Touch *> keys; // by table: one load serves all parts of a key
    for (const auto &[field, text] : before) {
        const QString now = field->hasLeft() ? text : field->getContentString(false);
        if (now != text && field->isLoadField())
            keys[field->getTableIndex()] = field;
        else if (now != text && OperateList::namesReadBy(*field).isEmpty()) // results are worked out anew
            brought.emplace_back(field, now);
    }
    for (Touch *key : std::as_const(keys)) {
        if (!key->hasLeft() && key->onLoadAllField() == -1)
            return false;
    }
    for (const auto &[field, text] : keys.isEmpty() ? Values() : brought) {
        if (field->hasLeft())
            continue;
        field->setContentString(text, true);
        field->onRunOperate();
    }
    return true;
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
            const Values before = action->leavesRecords() ? valuesOf(document) : Values();
            value = action->execute(document);
            if (!loadChanged(before))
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
