#include "engine/widget/BoundsStatusManager.h"

#include "platform/NotBuilt.h"

void BoundsStatusManager::changeBoundStatus(CAtom *, const CObArray &, double)
{
    notBuilt("BoundsStatusManager::changeBoundStatus");
}

void BoundsStatusManager::changeBoundStatus(CAtom *, const BoundsStatus &, double)
{
    notBuilt("BoundsStatusManager::changeBoundStatus");
}

double BoundsStatusManager::changeBoundStatus(CAtom *, const CObArray &, double, bool)
{
    notBuilt("BoundsStatusManager::changeBoundStatus");
    return {};
}

double BoundsStatusManager::changeBoundStatus(CAtom *, const BoundsStatus &, double, bool)
{
    notBuilt("BoundsStatusManager::changeBoundStatus");
    return {};
}
