#include "engine/widget/WidgetClasses.h"

#include "engine/widget/Action.h"
#include "engine/widget/ActionJobs.h"
#include "engine/widget/BoundsStatus.h"
#include "engine/widget/InputScndAttrib.h"
#include "engine/widget/LookAttrib.h"
#include "engine/widget/Token.h"
#include "foundation/RuntimeClasses.h"

void registerWidgetClasses()
{
    RuntimeClasses::add<Visual>(32);
    RuntimeClasses::add<Action>(46);
    RuntimeClasses::add<Attrib>(70);
    RuntimeClasses::add<DecorAttrib>(72);
    RuntimeClasses::add<LookAttrib>(74);
    RuntimeClasses::add<ActionAttrib>(85);
    RuntimeClasses::add<InputScndAttrib>(87);
    RuntimeClasses::add<Token>(122);
    RuntimeClasses::add<BoundsStatus>(362);
    ActionJobs::registerAll();
}
