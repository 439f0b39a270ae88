/*
 * Passes each query to notBuilt, then gives no pattern and no entries.
 */
#include "foundation/DashStyle.h"

#include "platform/NotBuilt.h"

const double *DashStyle::getPattern(int, int)
{
    notBuilt("DashStyle::getPattern");
    return {};
}

int DashStyle::getCount(int)
{
    notBuilt("DashStyle::getCount");
    // 0 agrees with the null pattern above.
    return {};
}
