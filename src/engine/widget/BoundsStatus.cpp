#include "engine/widget/BoundsStatus.h"

#include "platform/NotBuilt.h"

void BoundsStatus::serialize(CArchiveX &)
{
    notBuilt("BoundsStatus::serialize");
}
