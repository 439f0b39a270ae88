/*
 * Reads the stored record of a schedule entry into its fields.
 */
#include "widgets/list/unseen/ScheduleAttrib.h"

#include "foundation/archive/CArchiveX.h"

void ScheduleAttrib::serialize(CArchiveX &archive)
{
    Attrib::serialize(archive);
    // The archive is read in sequence, so the order of these fields is the stored format: nine
    // texts, a flag, eleven texts and a list, after the part of the base.
    for (QString *text : {&m_sSTime, &m_sScode, &m_sStartTime, &m_sEndTime, &m_AlramTime, &m_sUSTime, &m_sUETime,
                          &m_sALramMin, &m_sScheType})
        *text = archive.toStringX();
    m_bWndVisible = archive.toBoolean();
    for (QString *text :
         {&m_sScheTitle, &m_sScheContent, &m_sPrepare, &m_sMeetingPerson, &m_sJobType, &m_sScheCharacter, &m_sPerson,
          &m_sGroupCode, &m_sScheExe, &m_sScheExeType, &m_sScheExeResult})
        *text = archive.toStringX();
    m_saAtomList.serialize(archive);
}
