/*
 * Answers null for every number, which FuncServer turns into NotServed.
 */
#include "engine/script/BuiltIns.h"

#include "platform/NotBuilt.h"

BuiltIns::BuiltIns(std::initializer_list<BuiltIn>) {}

const BuiltIn *BuiltIns::find(int)
{
    notBuilt("BuiltIns::find");
    return {};
}
