#include "engine/script/objects/CDataColServer.h"

#include "foundation/values/CVarArrayX.h"

QString CDataColServer::toString() const
{
    return firstCell();
}

ScriptResult CDataColServer::get_Value(int, const CVarArrayX &args, VariantX &value)
{
    if (args.argCount() == 1 && args[1].type() == VariantX::Integer)
        readCell(getRealIndex(args[1].toInt()), 0, value);
    return ScriptResult::Done;
}
