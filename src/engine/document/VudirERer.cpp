/*
 * Ties one open form together: the constructor builds the helpers that do its work, and nearly all
 * functions here hand their arguments straight to one of them and return its answer. The helpers
 * hold a way back to the form, so data that several of them need stays in the form and is reached
 * through it. Order matters at both ends of its life. The helpers exist before the empty document
 * is set up, and on the way out widgets are cut loose before the database master and the pages go.
 */
#include "engine/document/VudirERer.h"

#include "engine/animation/AnimationManager.h"
#include "engine/animation/AnimationTrigger.h"
#include "engine/animation/EmphasisAnimationManager.h"
#include "engine/document/FormDocument.h"
#include "engine/document/FormEvents.h"
#include "engine/document/FormFormulas.h"
#include "engine/document/FormKeyboard.h"
#include "engine/document/FormMembers.h"
#include "engine/document/FormRecords.h"
#include "engine/document/FrameAttrib.h"
#include "engine/document/TarnwickBank.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/roles/CourseStudy.h"
#include "engine/roles/GridCells.h"
#include "engine/widget/CAtom.h"
#include "platform/core/Device.h"

namespace {

// The form goes, and the widget may stay. So may those in the cells of a table, which stand in no list of the form.
void leave(CAtom &atom)
{
    // A widget without a form has been here already, or never had one, and its cells are skipped
    // with it.
    if (!atom.getDocument())
        return;
    // Cleared before the cells are visited, so that a widget reached a second time stops at the
    // check above and the recursion ends.
    atom.setDocument(nullptr);
    if (const GridCells *cells = atom.asGridCells()) {
        for (CAtom *embedded : cells->embeddedAtoms())
            leave(*embedded);
    }
}

} // namespace

// Members are built in the order of the header, not of this list. The two animation managers
// therefore get their pointer before the widget lists exist, and the five other helpers get theirs
// before m_pViewList exists. Their constructors may keep the pointer or reference, but must not
// ask the form for widgets or pages.
VudirERer::VudirERer()
    : m_pAnimationManager(std::make_shared<AnimationManager>(this)),
      m_pEmphasisManager(std::make_shared<EmphasisAnimationManager>(this)),
      m_pEvents(std::make_unique<FormEvents>(*this)),
      m_pRun(std::make_unique<FormRun>(*this)),
      m_pRecords(std::make_unique<FormRecords>(*this)),
      m_pMembers(std::make_unique<FormMembers>(*this)),
      m_pKeyboard(std::make_unique<FormKeyboard>(*this))
{
    // Named with its class because a virtual call from a constructor goes no further than this
    // class anyway. An override in a derived class does not run here.
    VudirERer::onNewDocument();
}

VudirERer::~VudirERer()
{
    // The list does not own the widgets, so this has to come while the pages still keep them
    // alive. Widgets that embedInGridTables() took off the list are reached through their table.
    for (CAtom *atom : m_pOrderAtom)
        leave(*atom);
    setDBMaster(nullptr);                                           // it looks at the pages
    // The swap leaves m_pViewList empty before the first page is destroyed, so a question from a
    // dying widget meets a valid, empty list. The helpers are still there too, as members go only
    // after this body.
    std::vector<std::unique_ptr<LightDMTView>>().swap(m_pViewList); // a widget that goes may still ask for pages
}

QString VudirERer::getFormTitle() const
{
    // setFrameAttrib() accepts a null pointer, and the title is then empty.
    return m_pFrameAttrib ? m_pFrameAttrib->title() : "";
}

QString VudirERer::getFormName() const
{
    return m_pFrameAttrib ? m_pFrameAttrib->name() : "";
}

QString VudirERer::modelUID()
{
    // Made at the first request and then kept, so that all requests of this form carry the same
    // text. At 09:30:00.250 it is "34200250"; the range is 0 to 86399999.
    if (m_strModelUID.isEmpty()) // milliseconds of the day
        m_strModelUID = QString::number(plat::Device::now().time().msecsSinceStartOfDay());
    return m_strModelUID;
}

void VudirERer::courseStudySetting()
{
    // A manager from an earlier call is dropped here. make() may give none, and the form then goes
    // without. The widget list is handed over as it stands, so the pages have to be read first.
    m_pCourseManager = CourseStudy::make(this);
    if (m_pCourseManager)
        m_pCourseManager->formLoad(m_pOrderAtom);
}

void VudirERer::setSpeechRecognize(std::shared_ptr<SpeechRecognize> recognizer)
{
    // The form shares the recognizer with whoever else holds it. A new one, or null, releases the
    // form's share in the former one.
    m_pSpeechRecognize = std::move(recognizer);
}

void VudirERer::setTtsManager(std::shared_ptr<TTSManager> manager)
{
    m_pTtsManager = std::move(manager);
}

// Animations

void VudirERer::playAnimation()
{
    // The two managers know nothing of each other here, so the opening trigger has to be sent to
    // both.
    playAnimationWithTriggerDetailType(AnimationTrigger::FormOpens);
    playEmphasisAnimationWithTriggerDetailType(AnimationTrigger::FormOpens);
}

bool VudirERer::isExistAnimationWithTriggerDetailType(int detail, CAtom *targetAtom) const
{
    return m_pAnimationManager->isExistAnimationWithTriggerDetailType(detail, targetAtom);
}

void VudirERer::playAnimationWithTriggerAtom(CAtom *atom, int detail)
{
    m_pAnimationManager->playWithTriggerAtom(atom, detail);
}

void VudirERer::playAnimationWithTriggerDetailType(int detail)
{
    m_pAnimationManager->playWithTriggerDetailType(detail);
}

void VudirERer::playEmphasisAnimationWithJustAtom(CAtom *atom)
{
    m_pEmphasisManager->playWithTriggerAtom(atom);
}

void VudirERer::playEmphasisAnimationWithTriggerAtom(CAtom *atom, int detail)
{
    m_pEmphasisManager->playWithTriggerAtom(atom, detail);
}

void VudirERer::playEmphasisAnimationWithTriggerDetailType(int detail)
{
    m_pEmphasisManager->playWithTriggerDetailType(detail);
}

void VudirERer::stopEmphasisAnimationWithJustAtom(CAtom *atom)
{
    m_pEmphasisManager->stopAnimation(atom);
}

void VudirERer::stopEmphasisAnimationWithJustAtom(CAtom *atom, bool pause)
{
    m_pEmphasisManager->stopAnimation(atom, pause);
}

// What has a class of its own

const AtomList &VudirERer::getTabViewAtomList() const
{
    return m_pRun->getTabViewAtomList();
}

const AtomList &VudirERer::getQuickLinkAtomList() const
{
    return m_pRun->getQuickLinkAtomList();
}

int VudirERer::modelStatus() const
{
    // The form has no field for the status: reading and setting both go to m_pRun, which leaves no
    // second copy to keep in step.
    return m_pRun->modelStatus();
}

void VudirERer::setModelStatus(int status)
{
    m_pRun->setModelStatus(status);
}

void VudirERer::setRunmode()
{
    m_pRun->setRunmode();
}

void VudirERer::setRunmodeForMediaAtom()
{
    m_pRun->setRunmodeForMediaAtom();
}

void VudirERer::initAtomControl()
{
    m_pRun->initAtomControl();
}

void VudirERer::onLoad(const RefAtoms &refAtomList, std::shared_ptr<CScriptDoc> parentDoc)
{
    m_pRun->onLoad(refAtomList, std::move(parentDoc));
}

void VudirERer::onLoadAsync(const RefAtoms &refAtomList, std::shared_ptr<CScriptDoc> parentDoc)
{
    m_pRun->onLoadAsync(refAtomList, std::move(parentDoc));
}

void VudirERer::loadRefAtomList(const RefAtoms &refAtomList, bool isOnlySetValue)
{
    m_pRun->loadRefAtomList(refAtomList, isOnlySetValue);
}

bool VudirERer::review()
{
    return m_pRun->review();
}

void VudirERer::clearScreen(int tabNo, bool isRefresh)
{
    m_pRun->clearScreen(tabNo, isRefresh);
}

void VudirERer::closeModel()
{
    m_pRun->closeModel();
}

void VudirERer::closeModel(const RefAtoms &returnList)
{
    m_pRun->closeModel(returnList);
}

int VudirERer::processEvent(int phase, int eventId)
{
    return m_pEvents->processEvent(phase, eventId);
}

int VudirERer::processEvent(int phase, int eventId, const CObArray *currentInfo)
{
    return m_pEvents->processEvent(phase, eventId, currentInfo);
}

const CObArray *VudirERer::getCurrentInfo(int phase, int eventId) const
{
    return m_pEvents->getCurrentInfo(phase, eventId);
}

int VudirERer::onCallMsgHandler(int eventId, const CVarArrayX &args)
{
    return m_pEvents->onCallMsgHandler(eventId, args);
}

CMapStringToStringX &VudirERer::PMVariable()
{
    // The caller gets a reference and not a copy, so what it changes is changed for the events
    // too.
    return m_pEvents->PMVariable();
}

int VudirERer::doProcessOrientationEvent(int orientation)
{
    return m_pEvents->doProcessOrientationEvent(orientation);
}

void VudirERer::setParameterToInputEndEvent(const QString &text)
{
    m_pEvents->setParameterToInputEndEvent(text);
}

void VudirERer::scriptSetTimer(int timerId, double milliseconds)
{
    m_pEvents->scriptSetTimer(timerId, milliseconds);
}

void VudirERer::scriptKillTimer(int timerId)
{
    m_pEvents->scriptKillTimer(timerId);
}

int VudirERer::DBIO(bool load, int operation, CAtom *messageAtom, CAtom *ownerAtom)
{
    return m_pRecords->DBIO(load, operation, messageAtom, ownerAtom);
}

void VudirERer::calculateAll()
{
    // The one helper that is made anew for each call, so nothing is kept in it between two
    // calculations.
    FormFormulas(*this).calculateAll();
}

void VudirERer::closeDBCursor()
{
    // The queries are reached through the script helper, which holds them; the form has no pointer
    // of its own to them.
    m_pMembers->queries().closeDBCursor();
}

void VudirERer::releaseRetainedStructServices()
{
    m_pMembers->queries().releaseRetainedStructServices();
}

ScriptResult VudirERer::getProperty(int index, int propertyId, VariantX &value)
{
    return m_pMembers->getProperty(index, propertyId, value);
}

ScriptResult VudirERer::getPropertyWithObjName(const QString &name, int propertyId, VariantX &value)
{
    return m_pMembers->getPropertyWithObjName(name, propertyId, value);
}

ScriptResult VudirERer::setProperty(int index, int propertyId, const CVarArrayX &args, const VariantX &value)
{
    return m_pMembers->setProperty(index, propertyId, args, value);
}

ScriptResult VudirERer::setPropertyWithObjName(const QString &name, int propertyId, const CVarArrayX &args,
                                               const VariantX &value)
{
    return m_pMembers->setPropertyWithObjName(name, propertyId, args, value);
}

ScriptResult VudirERer::action(int index, int propertyId, const CVarArrayX &args, VariantX &value)
{
    return m_pMembers->action(index, propertyId, args, value);
}

ScriptResult VudirERer::actionWithString(const QString &name, int propertyId, const CVarArrayX &args, VariantX &value)
{
    return m_pMembers->actionWithString(name, propertyId, args, value);
}

CAtom *VudirERer::selectedAtom() const
{
    // Focus is kept by the keyboard helper alone. Code that changes it has to go through
    // setSelectedAtom(), whose answer can be a refusal.
    return m_pKeyboard->selectedAtom();
}

bool VudirERer::setSelectedAtom(CAtom *atom)
{
    return m_pKeyboard->setSelectedAtom(atom);
}

CAtom *VudirERer::selectedScrollColAtom() const
{
    return m_pKeyboard->selectedScrollColAtom();
}

void VudirERer::setSelectedScrollColAtom(CAtom *atom)
{
    m_pKeyboard->setSelectedScrollColAtom(atom);
}

void VudirERer::showToolbar()
{
    m_pKeyboard->showToolbar();
}

void VudirERer::hideToolbar()
{
    m_pKeyboard->hideToolbar();
}

int VudirERer::moveViewPostion()
{
    return m_pKeyboard->moveViewPostion();
}

void VudirERer::restoreViewPostion()
{
    m_pKeyboard->restoreViewPostion();
}

void VudirERer::restoreViewPositionByLumoMessenger()
{
    m_pKeyboard->restoreViewPositionByLumoMessenger();
}

int VudirERer::getKeyBoardHeight() const
{
    return m_pKeyboard->getKeyBoardHeight();
}

int VudirERer::getDeviceToolBarGapHeight() const
{
    return m_pKeyboard->getDeviceToolBarGapHeight();
}
