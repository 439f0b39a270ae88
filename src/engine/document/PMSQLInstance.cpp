#include "engine/document/PMSQLInstance.h"

#include "platform/NotBuilt.h"

VariantX PMSQLInstance::execute(VudirERer &)
{
    notBuilt("PMSQLInstance::execute");
    return {};
}
