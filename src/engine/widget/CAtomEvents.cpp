#include "engine/widget/CAtom.h"

#include "platform/NotBuilt.h"

bool CAtom::hitTestBegan(const plat::Fingers &)
{
    notBuilt("CAtom::hitTestBegan");
    return {};
}

bool CAtom::hitTestEnded(const plat::Fingers &)
{
    notBuilt("CAtom::hitTestEnded");
    return {};
}

void CAtom::longPressGesture(plat::Gesture &)
{
    notBuilt("CAtom::longPressGesture");
}

void CAtom::onCheckTap()
{
    notBuilt("CAtom::onCheckTap");
}

void CAtom::clickEffect(const plat::Finger &, plat::View *) const
{
    notBuilt("CAtom::clickEffect");
}

void CAtom::clickEffect(const plat::Finger &, plat::View *, int, double, double)
{
    notBuilt("CAtom::clickEffect");
}

void CAtom::raiseEvent(int)
{
    notBuilt("CAtom::raiseEvent");
}

void CAtom::raiseEvent(int, const CVarArrayX &, const std::function<void()> &)
{
    notBuilt("CAtom::raiseEvent");
}

void CAtom::raiseNestedEvent(int)
{
    notBuilt("CAtom::raiseNestedEvent");
}

void CAtom::raiseNestedEvent(int, const CVarArrayX &)
{
    notBuilt("CAtom::raiseNestedEvent");
}

int CAtom::processEvent(int, int)
{
    notBuilt("CAtom::processEvent");
    return {};
}

int CAtom::onCallMsgHandler(int, const CVarArrayX &)
{
    notBuilt("CAtom::onCallMsgHandler");
    return {};
}

const CObArray *CAtom::getCurrentInfo(int, int) const
{
    notBuilt("CAtom::getCurrentInfo");
    return {};
}

int CAtom::getScrIndexOfGroupAtomList() const
{
    notBuilt("CAtom::getScrIndexOfGroupAtomList");
    return {};
}

void CAtom::playAnimation(int)
{
    notBuilt("CAtom::playAnimation");
}

void CAtom::playEmphasisAnimation()
{
    notBuilt("CAtom::playEmphasisAnimation");
}

void CAtom::stopEmphasisAnimation(bool)
{
    notBuilt("CAtom::stopEmphasisAnimation");
}

void CAtom::atomExecuteComplte()
{
    notBuilt("CAtom::atomExecuteComplte");
}

void CAtom::autoDisableMediaAtom(const CAtom *)
{
    notBuilt("CAtom::autoDisableMediaAtom");
}

bool CAtom::courseStudyVisible(CAtom *, bool)
{
    notBuilt("CAtom::courseStudyVisible");
    return {};
}

bool CAtom::courseStudyExecute(CAtom *)
{
    notBuilt("CAtom::courseStudyExecute");
    return {};
}

bool CAtom::courseStudyNext(CAtom *)
{
    notBuilt("CAtom::courseStudyNext");
    return {};
}
