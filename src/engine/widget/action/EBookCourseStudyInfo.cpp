#include "engine/widget/action/EBookCourseStudyInfo.h"

#include "foundation/archive/CArchiveX.h"

void EBookCourseStudyInfo::serialize(CArchiveX &archive)
{
    m_strExecuteAtom = archive.toStringX();
    m_strNextExecuteAtom = archive.toStringX();
    m_strHideAtoms = archive.toStringX();
    m_strShowAtoms = archive.toStringX();
    m_bStartCourse = archive.toBoolean();
    m_bEndCourse = archive.toBoolean();
    m_bPopupAutoClose = archive.toBoolean();
}
