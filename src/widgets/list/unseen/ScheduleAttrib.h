#pragma once

#include "engine/widget/Attrib.h"
#include "foundation/containers/CStringArray.h"

// An entry of a schedule, as it was designed. It is read and kept; nothing uses it.
class ScheduleAttrib : public Attrib
{
    STORED_CLASS(ScheduleAttrib, Attrib)
public:
    void serialize(CArchiveX &archive) override;

private:
    QString m_sSTime, m_sScode, m_sStartTime, m_sEndTime, m_AlramTime, m_sUSTime, m_sUETime, m_sALramMin, m_sScheType;
    bool m_bWndVisible = false;
    QString m_sScheTitle, m_sScheContent, m_sPrepare, m_sMeetingPerson, m_sJobType, m_sScheCharacter, m_sPerson;
    QString m_sGroupCode, m_sScheExe, m_sScheExeType, m_sScheExeResult;
    CStringArray m_saAtomList;
};
