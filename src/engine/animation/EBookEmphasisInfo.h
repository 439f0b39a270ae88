#pragma once

#include "foundation/archive/CObjectX.h"

// The attention effect that a widget of a book page has of its own.
class EBookEmphasisInfo : public CObjectX
{
    STORED_CLASS(EBookEmphasisInfo, CObjectX)
public:
    void serialize(CArchiveX &archive) override;

    int m_nEmphasisTrigger = 0; // 10: when the page opens
    int m_nEmphasisType = 0;    // 1 flicker, 4 size, 5 rotate, 13 shake, 14 uprise; else none
    int m_nEmphasisSubType = 0; // how much
    double m_fEmphasisDelay = 0;
    int m_nEmphasisSpeed = 2000; // milliseconds
    int m_nEmphasisRepeat = 0;   // 0: without end
};
