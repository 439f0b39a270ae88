#pragma once

#include "engine/document/processing/ProcessEventCondition.h"
#include "foundation/containers/CObArray.h"

#include <QString>

#include <memory>
#include <vector>

class PMInfo;
class VariantX;

// One entry of the no-code processing of an event: actions that run when the conditions hold.
//
// The processing table of a form or widget has two places, for what runs before and after an event's script handler.
// Each holds a map from event id to the list of entries.
class ProcessEventInformation : public ISerializeX
{
    STORED_CLASS(ProcessEventInformation, ISerializeX)
public:
    ProcessEventInformation() = default;
    explicit ProcessEventInformation(const std::shared_ptr<PMInfo> &action); // from an old form

    void serialize(CArchiveX &archive) override;

    bool compare(VudirERer &document) const;
    VariantX execute(VudirERer &document); // the result of the last action
    bool isContinue() const { return m_bIsEventContinue; } // false: nothing runs behind it and the event is cancelled
    void setIsContinue(bool goOn) { m_bIsEventContinue = goOn; }

    // The entries of a phase (0 before, 1 after) and event; nullptr: none.
    static const CObArray *getCurrentInfo(const CObArray *table, int phase, int eventId);
    // Puts entries in place of the bare actions that old forms hold.
    static void convertProcessing(CObArray *table);

private:
    QString m_strProcessEvent = "";
    QString m_displayEventName = "";
    std::vector<ProcessEventCondition> m_oaCondition;
    CObArray m_oaPMObjects; // PMInfo
    bool m_bIsEventContinue = true;
};
