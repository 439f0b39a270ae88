#include "engine/document/PMOutFuncConnInstance.h"

#include "platform/NotBuilt.h"

VariantX PMOutFuncConnInstance::execute(VudirERer &)
{
    notBuilt("PMOutFuncConnInstance::execute");
    return {};
}
