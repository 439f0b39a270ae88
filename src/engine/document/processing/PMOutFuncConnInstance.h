#pragma once

#include "engine/document/processing/PMInfo.h"

// Runs a structured-data query of the form by its name.
class PMOutFuncConnInstance : public PMInfo
{
    STORED_CLASS(PMOutFuncConnInstance, PMInfo)
public:
    void serialize(CArchiveX &archive) override;
    VariantX execute(VudirERer &document) override;

private:
    QString m_strOutFuncConnName = "";
};
