#include "engine/document/page/JobInfo.h"

#include "engine/document/FormRecords.h"
#include "engine/document/VudirERer.h"
#include "engine/document/page/LightDMTView.h"
#include "engine/widget/CAtom.h"
#include "engine/widget/Events.h"
#include "engine/widget/MsgHandler.h"
#include "engine/widget/action/ActionType.h"
#include "foundation/containers/CMapStringToStringX.h"
#include "foundation/values/CVarArrayX.h"

JobInfo::JobInfo() = default;

JobInfo::~JobInfo() = default;

VudirERer *JobInfo::document() const
{
    return m_lightDMTView ? m_lightDMTView->getDocument() : nullptr;
}

const AtomMap *JobInfo::getProperVarMap(bool all) const
{
    if (!all)
        return m_lightDMTView ? m_lightDMTView->getProperVarMap() : nullptr;
    return document() ? document()->getProperVarMap() : nullptr;
}

CategoryList *JobInfo::getCategoryList(bool all) const
{
    if (!all)
        return m_lightDMTView ? m_lightDMTView->getCategoryList() : nullptr;
    return document() ? document()->getCategoryList() : nullptr;
}

const AtomList *JobInfo::getAtomList() const
{
    return m_lightDMTView ? m_lightDMTView->getAtomList() : nullptr;
}

const AtomList *JobInfo::getLoadFieldAtomList() const
{
    return m_lightDMTView ? m_lightDMTView->getLoadFieldAtomList() : nullptr;
}

const AtomList *JobInfo::getAtomListInCurrentTabView() const
{
    return m_lightDMTView ? m_lightDMTView->getAtomListInCurrentTabView() : nullptr;
}

bool JobInfo::isOnTabView() const
{
    return m_lightDMTView && m_lightDMTView->getTabNo() >= 0;
}

OperateList *JobInfo::getOperateList() const
{
    return document() ? document()->getOperateList() : nullptr;
}

const OrderAtom *JobInfo::getCheckAtomList() const
{
    return document() ? document()->getOrderAtom() : nullptr;
}

int JobInfo::DBIO(bool load, int operation, CAtom *messageAtom, CAtom *param)
{
    return document() ? document()->DBIO(load, operation, messageAtom, param) : 0;
}

int JobInfo::processEvent(int phase, int eventId, const CObArray *currentInfo)
{
    return document() ? document()->processEvent(phase, eventId, currentInfo) : 1;
}

int JobInfo::processEvent(int phase, int eventId)
{
    return document() ? document()->processEvent(phase, eventId) : 1;
}

void JobInfo::executeParentScriptEvent(CAtom *atom, int eventId)
{
    CAtom *group = atom ? atom->getAtominAnimationGroup() : nullptr;
    if (!group || group->processEvent(Processing::Before, eventId) == Processing::Cancelled)
        return;
    const auto args = CVarArrayX::arguments({atom->getProperVar()});
    if (MsgHandler::CALL_MSG_HANDLER(group, eventId, args) >= 0)
        group->processEvent(Processing::After, eventId);
}

bool JobInfo::fillDocInfo(CDocInfo &info)
{
    return m_lightDMTView && m_lightDMTView->fillDocInfo(info);
}

CMapStringToStringX *JobInfo::pmVariable()
{
    if (document())
        return &document()->PMVariable();
    m_noVariables = std::make_unique<CMapStringToStringX>();
    return m_noVariables.get();
}

void JobInfo::onButtonAction(int action)
{
    if (action != ActionType::New || !document())
        return;
    document()->clearScreen(-1, true);
    document()->records().newRecord().start();
}

bool JobInfo::review()
{
    return !document() || document()->review();
}
