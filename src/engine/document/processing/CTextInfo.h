#pragma once

#include "foundation/archive/CObjectX.h"

#include <QString>

// A text operand of a stored comparison.
class CTextInfo : public CObjectX
{
    STORED_CLASS(CTextInfo, CObjectX)
public:
    void serialize(CArchiveX &archive) override;

    int TKind() const { return m_nKind; }
    void setTKind(int kind) { m_nKind = kind; }

private:
    int m_nKind = 0;
    QString m_strData = "";
};
