#pragma once

#include "foundation/archive/CObjectX.h"

// An expression of a stored comparison.
class CBaseExpr : public CObjectX
{
    STORED_CLASS(CBaseExpr, CObjectX)
public:
    void serialize(CArchiveX &archive) override;

    int CJKind() const { return m_nCJKind; }
    void setCJKind(int kind) { m_nCJKind = kind; }

private:
    int m_nCJKind = -1;
};
