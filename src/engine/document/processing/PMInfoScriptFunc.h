#pragma once

#include "engine/document/processing/PMInfo.h"
#include "foundation/containers/CArrayX.h"

// Calls a function of the form's script.
class PMInfoScriptFunc : public PMInfo
{
    STORED_CLASS(PMInfoScriptFunc, PMInfo)
public:
    void serialize(CArchiveX &archive) override;
    VariantX execute(VudirERer &document) override;
    bool leavesRecords() const override { return false; }

protected:
    void setCondInfo(const CArrayX &record) override;

private:
    QString m_strFuncName = "";
    std::shared_ptr<CArrayX> m_oaParam;
};
