#include "engine/document/PMInfoScriptFunc.h"

#include "platform/NotBuilt.h"

VariantX PMInfoScriptFunc::execute(VudirERer &)
{
    notBuilt("PMInfoScriptFunc::execute");
    return {};
}

void PMInfoScriptFunc::setCondInfo(const CArrayX &)
{
    notBuilt("PMInfoScriptFunc::setCondInfo");
}
