#pragma once

#include "engine/animation/EBookEmphasisInfo.h"
#include "engine/widget/EBookExplainInfo.h"
#include "engine/widget/EBookLinkInfo.h"
#include "widgets/ebook/base/EBookRecords.h"

// What the records of media and charts end with. Unlike those of texts and pictures, these are only kept.
struct EBookExtraInfos
{
    void serialize(CArchiveX &archive)
    {
        if (EBookRecords::version(archive) < 104)
            return;
        ExplainInfo.serialize(archive);
        LinkInfo.serialize(archive);
        EmphasisInfo.serialize(archive);
    }

    EBookExplainInfo ExplainInfo;
    EBookLinkInfo LinkInfo;
    EBookEmphasisInfo EmphasisInfo;
};
