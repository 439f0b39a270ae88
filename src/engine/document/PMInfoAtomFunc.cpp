#include "engine/document/PMInfoAtomFunc.h"

#include "platform/NotBuilt.h"

VariantX PMInfoAtomFunc::execute(VudirERer &)
{
    notBuilt("PMInfoAtomFunc::execute");
    return {};
}

VariantX PMInfoAtomFunc::inputValue(VudirERer &) const
{
    notBuilt("PMInfoAtomFunc::inputValue");
    return {};
}
