#pragma once

#include "foundation/archive/CObjectX.h"

// How the explanation of a widget on a book page is delivered. It is only read and kept.
class EBookExplainInfo : public CObjectX
{
    STORED_CLASS(EBookExplainInfo, CObjectX)
public:
    void serialize(CArchiveX &archive) override;

    int m_nExplainDeliveryType = 0;
    int m_nExplainFiguretype = 0;
};
