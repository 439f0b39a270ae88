#include "engine/document/FormRun.h"

#include "engine/animation/AnimationManager.h"
#include "engine/animation/AnimationTrigger.h"
#include "engine/animation/EmphasisAnimationManager.h"
#include "engine/data/DataNotice.h"
#include "engine/data/RecordOperation.h"
#include "engine/document/FormEvents.h"
#include "engine/document/FormRecords.h"
#include "engine/document/RecordSave.h"
#include "engine/document/SpeedLog.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/roles/FormController.h"
#include "engine/roles/GridCells.h"
#include "engine/roles/KeyboardField.h"
#include "engine/roles/RadioMember.h"
#include "engine/roles/RowScroll.h"
#include "engine/roles/TabPages.h"
#include "engine/widget/AtomKind.h"
#include "engine/widget/Events.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "engine/widget/bases/Touch.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"
#include "platform/io/Bundle.h"
#include "platform/screen/Alert.h"
#include "platform/screen/Controller.h"

#include <QScopedValueRollback>

namespace {

// In a list the row that the user is in takes the value.
CAtom &cellOf(CAtom &atom)
{
    RowScroll *list = atom.isScrollBinded() ? atom.getRowScroll() : nullptr;
    CAtom *cell = list ? list->findAtom(atom.getProperVar(), qMax(list->getSelectedIndex(), 0)) : nullptr;
    return cell ? *cell : atom;
}

} // namespace

FormRun::FormRun(VudirERer &document) : m_document(document) {}

void FormRun::forgetAtom(CAtom *atom)
{
    m_tabViewAtomList.remove(atom);
    m_quickLinkAtomList.remove(atom);
    m_listNotClearAtom.remove(atom);
}

// Start

void FormRun::setRunmode()
{
    const SpeedLog log("- [RUZ] 아톰 런 모드(초기화)"); // "run mode of the widgets (start)"
    m_tabViewAtomList.removeAll();
    m_quickLinkAtomList.removeAll();
    for (CAtom *atom : *m_document.getOrderAtom()) {
        if (atom->asTabPages())
            m_tabViewAtomList.addTail(atom);
        if (atom->isQuickLinkGroup())
            m_quickLinkAtomList.addTail(atom);
    }
    m_document.getOrderAtom()->forEach([](CAtom *atom) {
        const CAtom *scroll = atom->getScrollAtom();
        if (!scroll || scroll == atom) // a scroll starts the widgets in its rows
            atom->setRunmode();
    });

    if (m_document.appSetting() && m_document.appSetting()->isFolbry()) {
        m_calls.after(0.3, [this] { m_document.playAnimation(); });
    } else {
        m_document.emphasisManager()->setAniList(m_document.animationManager()->aniList());
        m_document.playEmphasisAnimationWithTriggerDetailType(AnimationTrigger::FormOpens);
    }
}

void FormRun::setRunmodeForMediaAtom()
{
    m_document.getOrderAtom()->forEach([](CAtom *atom) {
        if (atom->isMediaPlayer())
            atom->setRunmode();
    });
}

void FormRun::initAtomControl()
{
    m_document.getOrderAtom()->forEach([](CAtom *atom) {
        if (!atom->isScrollBinded()) // a scroll builds the widgets in its rows
            atom->initControl();
    });
}

void FormRun::onLoad(const RefAtoms &refAtomList, std::shared_ptr<CScriptDoc> parentDoc)
{
    const SpeedLog log("- [RUZ] 모델 설정 (초기화)"); // "set up the form (start)"
    onLoadStepOne(refAtomList, parentDoc);
    onLoadStepTow(refAtomList, parentDoc);
}

void FormRun::onLoadAsync(const RefAtoms &refAtomList, std::shared_ptr<CScriptDoc> parentDoc)
{
    m_calls.after(0, [this, refAtomList, parentDoc] {
        onLoadStepOne(refAtomList, parentDoc);
        m_calls.after(0, [this, refAtomList, parentDoc] { onLoadStepTow(refAtomList, parentDoc); });
    });
}

void FormRun::onLoadStepOne(const RefAtoms &refAtomList, std::shared_ptr<CScriptDoc> parentDoc)
{
    const QScopedValueRollback reading(g_userWaits, false);
    m_document.createOperateList();
    loadRefAtomList(refAtomList, false, true);
    initExtraInfomation();
    m_document.initScript();
    m_document.executeReadEnd(std::move(parentDoc));
}

void FormRun::onLoadStepTow(const RefAtoms &refAtomList, std::shared_ptr<CScriptDoc> parentDoc)
{
    const QScopedValueRollback reading(g_userWaits, false);
    // The script may have closed the form already. Then no record is loaded and no timer started.
    if (!isClosed())
        loadContent();
    if (!isClosed())
        directExecute();
    if (!isClosed()) {
        loadRefAtomList(refAtomList, false);
        m_document.executeScript(std::move(parentDoc));
    }
    if (!isClosed() && m_document.appSetting() && m_document.appSetting()->isFolbry())
        m_document.courseStudySetting();
    if (FormController *controller = m_document.getUIViewController())
        controller->hideWaitView();
}

bool FormRun::isClosed() const
{
    return m_nModelStatus == VudirERer::Closed;
}

// Lets text inputs and rectangles show the sum of a list's column.
void FormRun::initExtraInfomation()
{
    for (const auto &page : m_document.getViewList()) {
        QList<CAtom *> inputs;
        QList<CAtom *> lists;
        page->getAtomsWithEmbedded().forEach([&](CAtom *atom) {
            if (isExactly(atom, AtomKind::Input) || isExactly(atom, AtomKind::Square))
                inputs.append(atom);
            else if (atom->asDataList())
                lists.append(atom);
            if (RowScroll *scroll = atom->asRowScroll())
                scroll->initScrollRelationInfo();
        });
        for (const CAtom *input : inputs) {
            const QString column = input->getRefProperVar();
            if (column.isEmpty())
                continue;
            for (CAtom *list : lists)
                list->checkColumnSum(input->getProperVar(), column);
        }
    }
}

void FormRun::loadContent(const Keys &changedKeys)
{
    for (CAtom *atom : m_listNotClearAtom)
        atom->setNotClearField(true);
    if (changedKeys.isEmpty())
        m_document.DBIO(true, RecordOperation::Load, nullptr, nullptr);
    for (CAtom *key : changedKeys) {
        if (!key->hasLeft())
            m_document.DBIO(true, RecordOperation::Load, key, nullptr);
    }
    for (CAtom *atom : m_listNotClearAtom)
        atom->setNotClearField(false);
    m_listNotClearAtom.removeAll();
}

void FormRun::directExecute()
{
    const auto start = [](CAtom *atom) {
        atom->occurEvent(RequestCause::AutomaticStart);
        atom->directExecute();
    };
    m_document.getOrderAtom()->forEach([&start](CAtom *atom) {
        start(atom);
        if (const GridCells *cells = atom->asGridCells())
            std::ranges::for_each(cells->embeddedAtoms(), start);
    });
}

void FormRun::loadRefAtomList(const RefAtoms &refAtomList, bool isOnlySetValue, bool isRefAtom)
{
    const Keys changedKeys = takeValues(refAtomList, isOnlySetValue, isRefAtom);
    if (changedKeys.isEmpty() || !isOnlySetValue || isClosed())
        return;
    // The form was shown already. A save would write the values of its record under the key of another one.
    loadContent(changedKeys);
    takeValues(refAtomList, isOnlySetValue, isRefAtom);
}

FormRun::Keys FormRun::takeValues(const RefAtoms &refAtomList, bool isOnlySetValue, bool isRefAtom)
{
    Keys changedKeys;
    for (const auto &source : refAtomList) {
        const QString text = source ? source->getDisplayData() : QString();
        CAtom *target = text.isEmpty() ? nullptr : findTarget(*source);
        if (!target)
            continue;
        CAtom &holder = cellOf(*target);
        const QString before = holder.getContentString(false);
        holder.setContentString(text, true);
        if (&holder == target && target->isLoadField() && target->getContentString(false) != before)
            changedKeys[target->getTableIndex()] = target;
        if (const RadioMember *radio = holder.asRadioMember()) {
            for (CAtom *member : radio->getGroupList())
                member->refresh();
        }
        if (!isOnlySetValue)
            holder.onRunOperate();
        if (isRefAtom) {
            target->setIsRefAtom(true);
            m_document.records().newRecord().handOver(*target, text);
        }
        if (!m_listNotClearAtom.contains(target))
            m_listNotClearAtom.addTail(target);
        if (auto *land = dynamic_cast<Land *>(&holder);
            land && isOnlySetValue && holder.getContentString(false) != before)
            land->serialSearch();
    }
    return changedKeys;
}

// The widget of this form with the same variable name, else the first one with the same database field.
CAtom *FormRun::findTarget(const CAtom &source) const
{
    if (CAtom *atom = m_document.getAtomFromName(source.getProperVar()))
        return atom;
    const QString field = source.getAttrib() ? source.getAttrib()->getFieldName() : QString();
    if (field.isEmpty())
        return nullptr;
    for (CAtom *atom : withEmbedded(*m_document.getOrderAtom())) {
        if (dynamic_cast<Touch *>(atom) && atom->getAttrib() && atom->getAttrib()->getFieldName() == field)
            return atom;
    }
    return nullptr;
}

// Required values

bool FormRun::review()
{
    if (!m_document.records().finishInput() || !m_document.records().newRecord().findNumbers())
        return false;
    QMap<int, CAtom *> inOrder; // the first widget of each number
    for (CAtom *atom : withEmbedded(*m_document.getOrderAtom())) {
        if (atom->getOrder() >= 0 && !inOrder.contains(atom->getOrder()))
            inOrder.insert(atom->getOrder(), atom);
    }
    for (CAtom *atom : std::as_const(inOrder)) {
        const auto *attrib = atom->getAttrib<InputScndAttrib>();
        if (!attrib)
            continue;
        if (attrib->isTextInput() && attrib->getFillChar() == "공백" && !isA(atom, AtomKind::Date)) { // "blanks"
            const QString text = atom->getContentString(true);
            if (!text.isEmpty())
                atom->setContentString(text, true);
        }
        if (attrib->isSureInput() && atom->isMissingInput()) {
            showMissing(*atom);
            return false;
        }
    }
    return true;
}

void FormRun::showMissing(CAtom &atom)
{
    showPageOf(atom);
    const QString help = atom.getAttrib()->getHelp();
    plat::Alert alert;
    alert.text = (help.isEmpty() ? atom.getProperVar() : help) + ' ' + plat::Bundle::text("No Input");
    alert.buttons = {plat::Bundle::text("OK")};
    if (isA(&atom, AtomKind::Input)) {
        if (KeyboardField *field = atom.asKeyboardField())
            field->setRequiredInputBorderColor();
        alert.answered = [this, owner = atom.weak_from_this(), &atom](int, const QString &) {
            if (owner.expired() || !atom.getDocument())
                return; // the form has gone meanwhile
            m_calls.after(0.05, [owner, &atom] {
                if (!owner.expired())
                    atom.becomeFirstResponder();
            });
        };
    }
    plat::show(alert);
}

void FormRun::clearScreen(int tabNo, bool isRefresh)
{
    using Page = LightDMTView;
    const int option = isRefresh ? Page::ClearLoadFields | Page::ClearPopupInputs : 0;
    for (const auto &page : m_document.getViewList()) {
        if (tabNo != -1 && page->getTabNo() != tabNo)
            continue;
        page->emptyAtomList(nullptr, option);
        if (tabNo != -1)
            break;
    }
}

// Close

void FormRun::closeModel()
{
    const SpeedLog log("[RUZ] 모델 설정 (폼종료)"); // "set up the form (it ends)"
    if (!beginClose())
        return;
    if (m_document.processEvent(Processing::Before, FormEvent::Close) == Processing::Cancelled) {
        VxLog::info("VudirERer - cloaseModel: 진행중지"); // "stopped"
        m_nModelStatus = VudirERer::Open;
        m_bClosing = false;
        return;
    }
    m_document.callMsgHandlerWithEventId(FormEvent::Close, {});
    tellParent(true);

    m_document.getCategoryList()->forEach([](CAtom *atom) {
        atom->stopSpeechRecognize();
        atom->stopQueue();
        atom->close();
        atom->stopAllSounds();
        atom->setModelClosing();
    });
    dropServices();
    m_document.setSpeechRecognize(nullptr);
    m_document.setTtsManager(nullptr);
    endClose();
}

void FormRun::closeModel(const RefAtoms &returnList)
{
    const SpeedLog log("[RUZ] 모델 설정 (폼종료_참조아톰)"); // "set up the form (it ends, with values)"
    if (!beginClose())
        return;
    m_nModelStatus = VudirERer::Closing;
    if (m_document.processEvent(Processing::Before, FormEvent::Close) != Processing::Cancelled)
        m_document.callMsgHandlerWithEventId(FormEvent::Close, {});
    tellParent(false);

    m_document.getCategoryList()->forEach([](CAtom *atom) { atom->close(); });
    dropServices();
    if (auto *opener = dynamic_cast<VudirERer *>(m_document.getParentDoc()))
        opener->loadRefAtomList(returnList, true);
    endClose();
}

// false: the form is closed, or about to be, or the server has not kept its record.
bool FormRun::beginClose()
{
    if (m_bClosing || m_nModelStatus == VudirERer::Closing || m_nModelStatus == VudirERer::Closed)
        return false;
    if (!RecordSave::commitWaiting()) {
        m_nModelStatus = VudirERer::Open;
        return false;
    }
    m_bClosing = true;
    if (m_nModelStatus != VudirERer::ClosedByHost)
        m_nModelStatus = VudirERer::Closing;
    return true;
}

void FormRun::endClose()
{
    FormController *controller = m_document.getUIViewController();
    if (controller && !controller->screen()->presented())
        controller->closeModel();
    m_nModelStatus = VudirERer::Closed;
    m_bClosing = false;
    m_document.animationManager()->exitWithStopAllAnimations();
}

void FormRun::tellParent(bool runsAfter)
{
    CScriptDoc *parent = m_document.getParentDoc();
    if (!parent || parent->processEvent(Processing::Before, FormEvent::ChildClosed) == Processing::Cancelled)
        return;
    parent->callMsgHandlerWithEventId(FormEvent::ChildClosed, CVarArrayX::arguments({m_document.getFormTitle()}));
    if (runsAfter)
        parent->processEvent(Processing::After, FormEvent::ChildClosed);
}

void FormRun::dropServices()
{
    m_document.events().killTimer();
    m_document.closeDBCursor();
    m_document.releaseRetainedStructServices();
}
