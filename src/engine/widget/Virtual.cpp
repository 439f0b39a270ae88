#include "engine/widget/Virtual.h"

#include "platform/NotBuilt.h"

void Virtual::entWineBindatom(bool)
{
    notBuilt("Virtual::entWineBindatom");
}
