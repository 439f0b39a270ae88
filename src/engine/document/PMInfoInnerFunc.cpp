#include "engine/document/PMInfoInnerFunc.h"

#include "engine/document/VudirERer.h"
#include "engine/script/FuncServer.h"
#include "engine/script/ScriptError.h"
#include "foundation/CArchiveX.h"
#include "foundation/CVarArrayX.h"
#include "foundation/VxLog.h"

void PMInfoInnerFunc::serialize(CArchiveX &archive)
{
    PMInfo::serialize(archive);
    if (archive.isStored() || archive.getVersion("__PMInfo") < 100)
        return;
    m_nFuncName = archive.toInt();
    m_oaParam = archive.readObject<CArrayX>();
}

VariantX PMInfoInnerFunc::execute(VudirERer &document)
{
    FuncServer functions;
    functions.setDocument(&document);
    VariantX value;
    try {
        functions.action(-1, m_nFuncName, makeArguments(m_oaParam.get(), document), value);
    } catch (const ScriptError &error) { // no script runs here that it could end
        VxLog::error(QStringLiteral("Built-in function %1 - %2").arg(m_nFuncName).arg(error.name()));
    } catch (const std::bad_alloc &) {
        VxLog::error(QStringLiteral("Built-in function %1 - out of memory").arg(m_nFuncName));
    }
    setOutputValue(document, value);
    return value;
}
