#include "widgets/container/ContainerClasses.h"

#include "foundation/archive/RuntimeClasses.h"
#include "widgets/container/TabView.h"
#include "widgets/container/TabViewAttrib.h"

void registerContainerClasses()
{
    RuntimeClasses::add<TabView>(50);
    RuntimeClasses::add<TabViewAttrib>(101);
}
