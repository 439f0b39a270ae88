#pragma once

#include "foundation/archive/CObjectX.h"

// The builder's paragraph settings of a text or a figure. All but the last are only read and kept.
class EBookParagraphInfo : public CObjectX
{
    STORED_CLASS(EBookParagraphInfo, CObjectX)
public:
    void serialize(CArchiveX &archive) override;

    bool movesBoundWidgets() const { return m_nBoundeStyle == 1; }

    int m_nFontSpace = 0;
    int m_nFontStretch = 50;
    double m_dIndentLeft = 0;
    double m_dIndentRight = 0;
    int m_nLineSapceType = 0;
    int m_nLineSpaceValue = 0;
    int m_nBoundeStyle = 0;
};
