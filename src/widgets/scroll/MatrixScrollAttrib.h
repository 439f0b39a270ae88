#pragma once

#include "widgets/scroll/ScrollAttrib.h"

// The record of a matrix scroll.
class MatrixScrollAttrib : public ScrollAttrib
{
    STORED_CLASS(MatrixScrollAttrib, ScrollAttrib)
public:
    void serialize(CArchiveX &archive) override;

    int rowCount() const { return m_nRowCount; } // despite its name: the items in a line

private:
    int m_nRowCount = 0;
};
