#include "engine/widget/WidgetClasses.h"

#include "engine/widget/BoundsStatus.h"
#include "engine/widget/RecordClasses.h"
#include "engine/widget/action/Action.h"
#include "engine/widget/action/ActionJobs.h"
#include "engine/widget/bases/InputScndAttrib.h"
#include "engine/widget/bases/LookAttrib.h"
#include "engine/widget/formula/Token.h"
#include "foundation/archive/RuntimeClasses.h"

void registerWidgetClasses()
{
    RuntimeClasses::add<Visual>(32);
    RuntimeClasses::add<Action>(46);
    RecordClasses::add<Attrib>(70);
    RecordClasses::add<DecorAttrib>(72);
    RecordClasses::add<LookAttrib>(74);
    RecordClasses::add<ActionAttrib>(85);
    RecordClasses::add<InputScndAttrib>(87);
    RuntimeClasses::add<Token>(122);
    RuntimeClasses::add<BoundsStatus>(362);
    ActionJobs::registerAll();
}
