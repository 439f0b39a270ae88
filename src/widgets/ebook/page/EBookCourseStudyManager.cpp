/*
 * Runs the steps of a page in the mode that the app's global value gives. formLoad keeps the
 * widgets and arms the buttons; executeCourseStudy runs the widget of a step, and the step ends at
 * once if it is silent and ordered, or else through voiceEnded. Both ways meet in nextCourseStudy,
 * which swaps the widgets, hands over to the next button and raises the events. m_nextCourseAtom
 * holds the button that is due, so ends reported for other buttons change nothing in an ordered
 * course.
 */
#include "widgets/ebook/page/EBookCourseStudyManager.h"

#include "engine/app/AppSetting.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/AtomList.h"
#include "engine/widget/Events.h"
#include "engine/widget/action/Action.h"
#include "engine/widget/action/ActionType.h"
#include "engine/widget/formula/Calculate.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/Kiss.h"
#include "widgets/ebook/base/EBookTouch.h"

namespace {

constexpr char CourseModeName[] = "이수모드"; // of the app's global value

// Gives nullptr for a button of a class derived from Action, and for one without a record. Such a
// button takes no part in the course.
const EBookCourseStudyInfo *getCourseStudyInfo(const Action *button)
{
    const auto *attrib = isExactly<Action>(button) ? button->getAttrib<ActionAttrib>() : nullptr;
    return attrib ? &attrib->courseStudyInfo() : nullptr;
}

} // namespace

void EBookCourseStudyManager::formLoad(const AtomList &atoms)
{
    // The list holds weak pointers, so a widget that has gone shows up as null and later walks
    // must check for it.
    m_listAtom.assign(atoms.begin(), atoms.end());
    arm();
}

bool EBookCourseStudyManager::executeCourseStudy(Action *button)
{
    const EBookCourseStudyInfo *step = getCourseStudyInfo(button);
    if (!step)
        return false;
    CAtom *atom = findAtom(step->ExecuteAtom());
    const bool isOrdered = getCourseStudyMode() != Free; // a silent step must end, or none behind it could be taken
    // A step without a widget swaps its hidden and shown widgets at once, in every mode.
    if (!atom) {
        HideCourseStudy(*step);
        showCourseStudy(*step);
        if (isOrdered)
            nextCourseStudy(button, *step);
        return false;
    }
    // Only an EBookTouch can sound here. Any other widget counts as silent, and its step ends as
    // soon as it has run in an ordered course.
    const auto isSounding = [speaker = dynamic_cast<EBookTouch *>(atom)] {
        return speaker && (speaker->soundManager().isPlaying() || speaker->soundManager().isSpeaking());
    };
    const bool wasSounding = isSounding(); // a tap that stops the voice ends no step
    const bool result = atom->courseStudyExecute(button);
    if (step->isPopupAutoClose())
        tooglePopupAutoClose(atom);
    // If the voice is sounding now, the step stays open until voiceEnded is called for it.
    if (isOrdered && !wasSounding && !isSounding())
        voiceEnded(button);
    return result;
}

void EBookCourseStudyManager::voiceEnded(Action *button)
{
    const EBookCourseStudyInfo *step = getCourseStudyInfo(button);
    if (!step)
        return;
    // A last step has no next button. Its widgets are swapped here, since nextCourseStudy does not
    // do so in free mode and shows them only in the stepwise mode.
    if (!findNextButton(*step)) {
        HideCourseStudy(*step);
        showCourseStudy(*step);
    }
    nextCourseStudy(button, *step);
}

int EBookCourseStudyManager::getCourseStudyMode() const
{
    AppSetting *setting = m_pDoc->appSetting();
    // The mode is read afresh on each call, so a new global value counts from the next step on.
    // Without settings the course is free.
    return setting ? Kiss::toInt32(setting->globalInfo()->lookupGlobalInfo(CourseModeName)) : int(Free);
}

// Puts the buttons in their starting state; it runs on loading and again when a course has ended.
void EBookCourseStudyManager::arm()
{
    const int mode = getCourseStudyMode();
    for (CAtom *atom : m_listAtom) {
        if (!atom || !atom->getAttrib())
            continue;
        auto *button = dynamic_cast<Action *>(atom);
        const EBookCourseStudyInfo *step = getCourseStudyInfo(button);
        if (step && button->getActionType() == ActionType::CourseStudy) {
            // In an ordered course the start button is enabled and becomes the one that is due. If
            // several buttons match, the last in the list is kept.
            if (mode == Free || step->isStartCourse()) {
                button->setCourseEnabled(true);
                m_nextCourseAtom = button;
            } else if (mode == Stepwise) {
                // Stepwise mode leaves the other buttons as their records say.
                button->setCourseEnabled(!button->getAttrib()->isDisabled());
            }
        }
        if (!atom->getAttrib()->getConditionOperate().isEmpty())
            runConditionOperate(atom);
    }
}

// The condition says whether a hidden widget stays hidden.
void EBookCourseStudyManager::runConditionOperate(CAtom *atom)
{
    const Attrib *attrib = atom->getAttrib();
    // A visible widget is left alone: a condition can reveal a widget but not hide one.
    if (!attrib->isHidden())
        return;
    const Calculate formula(atom->getDBMaster(), attrib->getConditionOperateObArray(), atom->getProperVarMap(true), -1);
    // The argument means hidden, in spite of the method's name. Any result other than exactly TRUE
    // shows the widget.
    atom->courseStudyVisible(formula.getResult() == QLatin1String("TRUE"));
}

void EBookCourseStudyManager::nextCourseStudy(Action *button, const EBookCourseStudyInfo &step)
{
    const int mode = getCourseStudyMode();
    if (mode == Free) {
        button->raiseEvent(WidgetEvent::CourseStepEnded);
        return;
    }
    // With button A due, the end of B's voice is ignored. If none is due, or the one that was has
    // gone, any button may go on.
    if (m_nextCourseAtom && m_nextCourseAtom != button)
        return;
    HideCourseStudy(step);
    // Without a next button the due one stays as it is, until arm() names the start again.
    if (Action *next = findNextButton(step)) {
        next->courseStudyNext(button);
        m_nextCourseAtom = next;
    }
    button->raiseEvent(WidgetEvent::CourseStepEnded);
    if (step.isEndCourse()) {
        button->raiseEvent(WidgetEvent::CourseEnded);
        // The events are raised before the buttons are armed again, so their handlers still find
        // the state of the finished course.
        arm();
    }
    if (mode == Stepwise)
        showCourseStudy(step);
}

void EBookCourseStudyManager::HideCourseStudy(const EBookCourseStudyInfo &step)
{
    // True hides, as the argument tells whether the widget is hidden.
    for (CAtom *atom : getVisibleAtomList(step.HideAtoms()))
        atom->courseStudyVisible(true);
}

void EBookCourseStudyManager::showCourseStudy(const EBookCourseStudyInfo &step)
{
    for (CAtom *atom : getVisibleAtomList(step.ShowAtoms())) {
        VxLog::debug(atom->getProperVar());
        atom->courseStudyVisible(false);
        if (step.isPopupAutoClose())
            tooglePopupAutoClose(atom);
    }
}

// `popup` becomes the only open popup of the page.
void EBookCourseStudyManager::tooglePopupAutoClose(CAtom *popup)
{
    for (CAtom *other : m_listAtom) {
        // Only widgets marked as open popups are closed, and they lose the mark so that they are
        // not closed again later.
        if (other && other != popup && other->popupAutoClose()) {
            other->courseStudyVisible(true);
            other->setPopupAutoClose(false);
        }
    }
    popup->setPopupAutoClose(true);
}

CAtom *EBookCourseStudyManager::findAtom(const QString &name) const
{
    return name.isEmpty() ? nullptr : m_pDoc->getAtomByVaName(name);
}

Action *EBookCourseStudyManager::findNextButton(const EBookCourseStudyInfo &step) const
{
    return dynamic_cast<Action *>(findAtom(step.NextExecuteAtom()));
}

QList<CAtom *> EBookCourseStudyManager::getVisibleAtomList(const QString &names) const
{
    QList<CAtom *> atoms;
    // Names are parted by commas and may have blanks around them: "a, b" looks for a and b.
    // Unknown names are passed over, and an empty text gives an empty list, since findAtom refuses
    // the one empty name that split returns.
    for (const QString &name : names.split(',')) {
        if (CAtom *atom = findAtom(name.trimmed()))
            atoms.append(atom);
    }
    return atoms;
}
