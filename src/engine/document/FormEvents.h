#pragma once

#include "foundation/containers/CMapStringToStringX.h"
#include "foundation/containers/CObArray.h"
#include "platform/core/Calls.h"

#include <QSet>

#include <memory>

class CVarArrayX;
class VudirERer;

// Under which names the no-code processing finds what happened last.
namespace PMVariableName {
inline const QString EventNumber = QStringLiteral("이벤트번호"); // of a timer
inline const QString SaveResult = QStringLiteral("저장결과");
inline const QString SearchKind = QStringLiteral("검색유형");
inline const QString SearchResult = QStringLiteral("검색결과");
inline const QString TabViewIndex = QStringLiteral("탭뷰인덱스");
} // namespace PMVariableName

// The events of a form: the no-code processing around them, the script's handlers, and the script's timers.
class FormEvents
{
public:
    explicit FormEvents(VudirERer &document);

    // The processing table of the form, and the named texts that its entries read and write.
    const std::shared_ptr<CObArray> &processing() const { return m_oaProcessing; }
    void setProcessing(std::shared_ptr<CObArray> processing) { m_oaProcessing = std::move(processing); }
    CMapStringToStringX &PMVariable() { return m_htPMVariable; }

    int processEvent(int phase, int eventId); // -1: cancelled
    int processEvent(int phase, int eventId, const CObArray *currentInfo);
    const CObArray *getCurrentInfo(int phase, int eventId) const;
    int onCallMsgHandler(int eventId, const CVarArrayX &args); // answers the type of the handler's result

    void doProcessSaveEndEvent(int saveResult);
    int callSearchEndMessage(int kind, int result, int selectedTab);
    int doProcessOrientationEvent(int orientation);
    void setParameterToInputEndEvent(const QString &text); // nothing for an empty text
    int doProcessInputEndEvent(const QString &text);

    void scriptSetTimer(int timerId, double milliseconds); // a timer that runs already stays as it is
    void scriptKillTimer(int timerId);
    void killTimer(); // ends all timers

private:
    bool isEndless(int eventId);
    int runEntries(const CObArray &entries);
    void onTimer(int timerId);

    VudirERer &m_document;
    std::shared_ptr<CObArray> m_oaProcessing;
    CMapStringToStringX m_htPMVariable;
    int m_nDepth = 0; // how many events are running that raise each other
    bool m_bIsEndless = false;
    QSet<int> m_poaTimer;
    plat::Calls m_calls;
};
