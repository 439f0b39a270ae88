#include "engine/document/processing/PMInfoScriptFunc.h"

#include "engine/document/VudirERer.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/values/CVarArrayX.h"

void PMInfoScriptFunc::serialize(CArchiveX &archive)
{
    PMInfo::serialize(archive);
    if (archive.getVersion("__PMInfo") < 100)
        return;
    m_strFuncName = archive.toStringX();
    m_oaParam = archive.readObject<CArrayX>();
}

void PMInfoScriptFunc::setCondInfo(const CArrayX &record)
{
    PMInfo::setCondInfo(record);
    m_strFuncName = textAt(record, 3);
    m_oaParam = shared(record.at<CArrayX>(4));
}

VariantX PMInfoScriptFunc::execute(VudirERer &document)
{
    VariantX value = 0;
    if (!m_strFuncName.isEmpty())
        document.callFunction(m_strFuncName, makeArguments(m_oaParam.get(), document, BecomesNumber), value);
    return value;
}
