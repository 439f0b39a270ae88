#include "engine/widget/Compiler.h"

#include "platform/NotBuilt.h"

CObArray Compiler::preParsing(const QString &)
{
    notBuilt("Compiler::preParsing");
    return {};
}

QStringList Compiler::makeTokenArray(const QString &)
{
    notBuilt("Compiler::makeTokenArray");
    return {};
}

bool Compiler::isFuncName(const QString &)
{
    notBuilt("Compiler::isFuncName");
    return {};
}
