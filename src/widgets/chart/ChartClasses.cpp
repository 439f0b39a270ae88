#include "widgets/chart/ChartClasses.h"

#include "engine/widget/RecordClasses.h"
#include "foundation/archive/RuntimeClasses.h"
#include "widgets/chart/ChartAtom.h"
#include "widgets/chart/ChartAttrib.h"

void registerChartClasses()
{
    // In the order of their numbers.
    RuntimeClasses::add<ChartAtom>(42);
    RecordClasses::add<ChartAttrib>(80);
}
