#include "engine/document/processing/PMSQLInstance.h"

#include "engine/document/VudirERer.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/values/CVarArrayX.h"

void PMSQLInstance::serialize(CArchiveX &archive)
{
    PMInfo::serialize(archive);
    if (archive.getVersion("__PMInfo") >= 100)
        m_strSQLName = archive.toStringX();
}

VariantX PMSQLInstance::execute(VudirERer &document)
{
    VariantX value;
    document.action(-1, 763, CVarArrayX::arguments({m_strSQLName, QString("")}), value); // run a query, and commit it
    setOutputValue(document, value);
    return value;
}
