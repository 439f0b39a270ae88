#pragma once

#include "engine/document/processing/PMInfo.h"
#include "foundation/containers/CArrayX.h"

// Reads or writes a property of a widget, or calls one of its actions.
class PMInfoAtomFunc : public PMInfo
{
    STORED_CLASS(PMInfoAtomFunc, PMInfo)
public:
    void serialize(CArchiveX &archive) override;
    VariantX execute(VudirERer &document) override;
    bool leavesRecords() const override { return m_bIsProperty; }

private:
    VariantX inputValue(VudirERer &document) const;

    QString m_strAtomName = "";
    int m_nProperty = -1;
    std::shared_ptr<CArrayX> m_oaParam;
    bool m_bIsProperty = false;
    std::shared_ptr<CArrayX> m_saInputValue;
};
