/*
 * Answers each call on a job by passing the method's own name to notBuilt, then gives back an
 * empty value where one is due. No method reads its arguments or keeps any state, so the order of
 * calls makes no difference here.
 */
#include "engine/document/JobInfo.h"

#include "platform/NotBuilt.h"

JobInfo::JobInfo()
{
}

JobInfo::~JobInfo()
{
}

// The result is a null pointer, not an empty map, so test it before use. The same holds for the
// other methods here that return a pointer.
const AtomMap *JobInfo::getProperVarMap(bool) const
{
    notBuilt("JobInfo::getProperVarMap");
    return {};
}

CategoryList *JobInfo::getCategoryList(bool) const
{
    notBuilt("JobInfo::getCategoryList");
    return {};
}

const AtomList *JobInfo::getAtomList() const
{
    notBuilt("JobInfo::getAtomList");
    return {};
}

const AtomList *JobInfo::getLoadFieldAtomList() const
{
    notBuilt("JobInfo::getLoadFieldAtomList");
    return {};
}

const AtomList *JobInfo::getAtomListInCurrentTabView() const
{
    notBuilt("JobInfo::getAtomListInCurrentTabView");
    return {};
}

bool JobInfo::isOnTabView() const
{
    notBuilt("JobInfo::isOnTabView");
    return {};
}

OperateList *JobInfo::getOperateList() const
{
    notBuilt("JobInfo::getOperateList");
    return {};
}

const OrderAtom *JobInfo::getCheckAtomList() const
{
    notBuilt("JobInfo::getCheckAtomList");
    return {};
}

// The result is 0, whatever the arguments are.
int JobInfo::DBIO(bool, int, CAtom *, CAtom *)
{
    notBuilt("JobInfo::DBIO");
    return {};
}

// Both overloads report the same name, so the report does not tell which of them was called.
int JobInfo::processEvent(int, int, const CObArray *)
{
    notBuilt("JobInfo::processEvent");
    return {};
}

int JobInfo::processEvent(int, int)
{
    notBuilt("JobInfo::processEvent");
    return {};
}

void JobInfo::executeParentScriptEvent(CAtom *, int)
{
    notBuilt("JobInfo::executeParentScriptEvent");
}

// The info object stays as the caller passed it, and the result is false.
bool JobInfo::fillDocInfo(CDocInfo &)
{
    notBuilt("JobInfo::fillDocInfo");
    return {};
}

CMapStringToStringX *JobInfo::pmVariable()
{
    notBuilt("JobInfo::pmVariable");
    return {};
}

void JobInfo::onButtonAction(int)
{
    notBuilt("JobInfo::onButtonAction");
}

// The result is false, so a caller that goes on only after a passed review stops here.
bool JobInfo::review()
{
    notBuilt("JobInfo::review");
    return {};
}

VudirERer *JobInfo::document() const
{
    notBuilt("JobInfo::document");
    return {};
}
