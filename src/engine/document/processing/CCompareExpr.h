#pragma once

#include "engine/document/processing/CBaseExpr.h"

#include <QString>

#include <memory>

// A stored comparison of two operands.
class CCompareExpr : public CBaseExpr
{
    STORED_CLASS(CCompareExpr, CBaseExpr)
public:
    void serialize(CArchiveX &archive) override;

private:
    std::shared_ptr<CObjectX> m_LeftInfo;
    std::shared_ptr<CObjectX> m_RightInfo;
    QString m_strOper = "";
};
