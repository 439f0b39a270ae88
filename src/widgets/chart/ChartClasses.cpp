#include "widgets/chart/ChartClasses.h"

#include "foundation/archive/RuntimeClasses.h"

void registerChartClasses()
{
    // In the order of their numbers.
}
