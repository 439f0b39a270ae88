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

    CObjectX *leftInfo() const { return m_LeftInfo.get(); }
    CObjectX *rightInfo() const { return m_RightInfo.get(); } // only when there is no operator
    const QString &oper() const { return m_strOper; }

private:
    std::shared_ptr<CObjectX> m_LeftInfo;
    std::shared_ptr<CObjectX> m_RightInfo;
    QString m_strOper = "";
};
