#include "engine/document/PMInfoInnerFunc.h"

#include "platform/NotBuilt.h"

VariantX PMInfoInnerFunc::execute(VudirERer &)
{
    notBuilt("PMInfoInnerFunc::execute");
    return {};
}
