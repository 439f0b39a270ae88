#include "widgets/container/ContainerClasses.h"

#include "engine/widget/RecordClasses.h"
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
    RecordClasses::add<AccordionViewAttrib>(735);
    RuntimeClasses::add<ExpandView>(688);
    RecordClasses::add<ExpandViewAttrib>(689);
    RuntimeClasses::add<GridTableAtom>(504);
    RecordClasses::add<GridTableAttrib>(505);
    RuntimeClasses::add<ScrollViewAtom>(698);
    RecordClasses::add<ScrollViewAtomAttrib>(699);
    RuntimeClasses::add<SlidingView>(700);
    RecordClasses::add<SlidingViewAttrib>(701);
    RuntimeClasses::add<TabView>(50);
    RecordClasses::add<TabViewAttrib>(101);
    RuntimeClasses::add<WebQuickLink>(312);
    RecordClasses::add<WebQuickLinkAtrib>(342);
}
