#pragma once

#include "engine/roles/CourseStudy.h"
#include "engine/widget/CAtom.h"

class EBookCourseStudyInfo;

// Leads the reader through the steps of a page. Each step is a button that runs a widget, and is done when the voice of
// that widget has ended. Where the steps have an order, one without a voice is done at once.
class EBookCourseStudyManager : public CourseStudy
{
public:
    explicit EBookCourseStudyManager(VudirERer *document) : m_pDoc(document) {}

    void formLoad(const AtomList &atoms) override;
    bool executeCourseStudy(Action *button) override;

    void voiceEnded(Action *button); // the voice that the button's step has started

private:
    enum Mode { Free, Stepwise }; // any other number is stepwise, but only a last step shows its widgets

    int getCourseStudyMode() const;
    void arm();
    static void runConditionOperate(CAtom *atom);
    void nextCourseStudy(Action *button, const EBookCourseStudyInfo &step);
    void HideCourseStudy(const EBookCourseStudyInfo &step);
    void showCourseStudy(const EBookCourseStudyInfo &step);
    void tooglePopupAutoClose(CAtom *popup);
    CAtom *findAtom(const QString &name) const;
    Action *findNextButton(const EBookCourseStudyInfo &step) const;
    QList<CAtom *> getVisibleAtomList(const QString &names) const;

    VudirERer *m_pDoc; // owns this
    std::vector<WeakPointer<CAtom>> m_listAtom;
    WeakPointer<CAtom> m_nextCourseAtom; // the button whose step may end next
};
