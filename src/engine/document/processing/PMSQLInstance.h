#pragma once

#include "engine/document/processing/PMInfo.h"

// Runs a query of the form by its name.
class PMSQLInstance : public PMInfo
{
    STORED_CLASS(PMSQLInstance, PMInfo)
public:
    void serialize(CArchiveX &archive) override;
    VariantX execute(VudirERer &document) override;

private:
    QString m_strSQLName = "";
};
