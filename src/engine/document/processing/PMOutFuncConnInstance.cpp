#include "engine/document/processing/PMOutFuncConnInstance.h"

#include "engine/document/VudirERer.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/values/CVarArrayX.h"

void PMOutFuncConnInstance::serialize(CArchiveX &archive)
{
    PMInfo::serialize(archive);
    if (archive.getVersion("__PMInfo") >= 100)
        m_strOutFuncConnName = archive.toStringX();
}

VariantX PMOutFuncConnInstance::execute(VudirERer &document)
{
    VariantX value;
    document.action(-1, 69, CVarArrayX::arguments({m_strOutFuncConnName, QString("")}), value); // 69: structured data
    setOutputValue(document, value);
    return value;
}
