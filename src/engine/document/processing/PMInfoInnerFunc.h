#pragma once

#include "engine/document/processing/PMInfo.h"
#include "foundation/containers/CArrayX.h"

// Calls a built-in function.
class PMInfoInnerFunc : public PMInfo
{
    STORED_CLASS(PMInfoInnerFunc, PMInfo)
public:
    void serialize(CArchiveX &archive) override;
    VariantX execute(VudirERer &document) override;

private:
    int m_nFuncName = -1;
    std::shared_ptr<CArrayX> m_oaParam;
};
