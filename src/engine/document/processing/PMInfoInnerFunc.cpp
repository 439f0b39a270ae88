#include "engine/document/processing/PMInfoInnerFunc.h"

#include "engine/document/VudirERer.h"
#include "engine/script/objects/FuncServer.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/io/VxLog.h"
#include "foundation/values/CVarArrayX.h"

void PMInfoInnerFunc::serialize(CArchiveX &archive)
{
    PMInfo::serialize(archive);
    if (archive.getVersion("__PMInfo") < 100)
        return;
    m_nFuncName = archive.toInt();
    m_oaParam = archive.readObject<CArrayX>();
}

VariantX PMInfoInnerFunc::execute(VudirERer &document)
{
    VxLog::debug("execute :: PMInfo");
    FuncServer functions;
    functions.setDocument(&document);
    VariantX value;
    functions.action(-1, m_nFuncName, makeArguments(m_oaParam.get(), document), value);
    setOutputValue(document, value);
    return value;
}
