#include "engine/widget/WidgetClasses.h"

#include "platform/NotBuilt.h"

void registerWidgetClasses()
{
    notBuilt("registerWidgetClasses");
}
