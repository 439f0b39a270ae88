/*
 * Reads the parts that book records share, as far as the file's version has them. Version 103
 * stops after the base, 105 has the three infos, and 107 adds the condition.
 */
#include "widgets/ebook/base/EBookAtomExAttrib.h"

#include "foundation/archive/CArchiveX.h"
#include "widgets/ebook/base/EBookRecords.h"

void EBookAtomExAttrib::serialize(CArchiveX &archive)
{
    LookAttrib::serialize(archive);
    const int version = EBookRecords::version(archive);
    if (version < 104)
        return;
    m_ExplainInfo.serialize(archive);
    m_LinkInfo.serialize(archive);
    m_EmphasisInfo.serialize(archive);
    if (version < 107)
        return;
    m_strConditionOperate = archive.toStringX();
    m_oaConditionOperate.serialize(archive);
}
