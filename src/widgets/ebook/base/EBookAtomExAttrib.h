#pragma once

#include "engine/animation/EBookEmphasisInfo.h"
#include "engine/widget/EBookExplainInfo.h"
#include "engine/widget/EBookLinkInfo.h"
#include "engine/widget/bases/LookAttrib.h"

// The base of the records of texts, figures and pictures on book pages: they have an emphasis and a condition.
class EBookAtomExAttrib : public LookAttrib
{
    STORED_CLASS(EBookAtomExAttrib, LookAttrib)
public:
    void serialize(CArchiveX &archive) override;
    EBookEmphasisInfo *getEmphasisInfo() const override { return &m_EmphasisInfo; }

private:
    EBookExplainInfo m_ExplainInfo;
    EBookLinkInfo m_LinkInfo;
    mutable EBookEmphasisInfo m_EmphasisInfo;
};
