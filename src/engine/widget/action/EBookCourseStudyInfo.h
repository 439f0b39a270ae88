#pragma once

#include "foundation/archive/CObjectX.h"

#include <QString>

// What a button does as one step of a course on a book page.
class EBookCourseStudyInfo : public CObjectX
{
    STORED_CLASS(EBookCourseStudyInfo, CObjectX)
public:
    void serialize(CArchiveX &archive) override;

    const QString &ExecuteAtom() const { return m_strExecuteAtom; }         // variable name of the widget to run
    const QString &NextExecuteAtom() const { return m_strNextExecuteAtom; } // variable name of the next step's button
    const QString &HideAtoms() const { return m_strHideAtoms; }             // names, separated by commas
    const QString &ShowAtoms() const { return m_strShowAtoms; }
    bool isStartCourse() const { return m_bStartCourse; } // may be pressed first
    bool isEndCourse() const { return m_bEndCourse; }
    bool isPopupAutoClose() const { return m_bPopupAutoClose; } // what the step shows closes like a popup

private:
    QString m_strExecuteAtom = "";
    QString m_strNextExecuteAtom = "";
    QString m_strHideAtoms = "";
    QString m_strShowAtoms = "";
    bool m_bStartCourse = false;
    bool m_bEndCourse = false;
    bool m_bPopupAutoClose = false;
};
