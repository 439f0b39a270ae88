#include "widgets/container/ContainerClasses.h"

#include "foundation/archive/RuntimeClasses.h"
#include "widgets/container/AccordionView.h"
#include "widgets/container/AccordionViewAttrib.h"
#include "widgets/container/ExpandView.h"
#include "widgets/container/ExpandViewAttrib.h"
#include "widgets/container/GridTableAtom.h"
#include "widgets/container/GridTableAttrib.h"
#include "widgets/container/ScrollViewAtom.h"
#include "widgets/container/ScrollViewAtomAttrib.h"
#include "widgets/container/SlidingView.h"
#include "widgets/container/SlidingViewAttrib.h"
#include "widgets/container/TabView.h"
#include "widgets/container/TabViewAttrib.h"
#include "widgets/container/WebQuickLink.h"
#include "widgets/container/WebQuickLinkAtrib.h"

void registerContainerClasses()
{
    RuntimeClasses::add<AccordionView>(734);
    RuntimeClasses::add<AccordionViewAttrib>(735);
    RuntimeClasses::add<ExpandView>(688);
    RuntimeClasses::add<ExpandViewAttrib>(689);
    RuntimeClasses::add<GridTableAtom>(504);
    RuntimeClasses::add<GridTableAttrib>(505);
    RuntimeClasses::add<ScrollViewAtom>(698);
    RuntimeClasses::add<ScrollViewAtomAttrib>(699);
    RuntimeClasses::add<SlidingView>(700);
    RuntimeClasses::add<SlidingViewAttrib>(701);
    RuntimeClasses::add<TabView>(50);
    RuntimeClasses::add<TabViewAttrib>(101);
    RuntimeClasses::add<WebQuickLink>(312);
    RuntimeClasses::add<WebQuickLinkAtrib>(342);
}
