#pragma once

#include "engine/script/objects/CDataTableServer.h"

// The script object of one row of a query result.
class CDataRowServer : public CDataTableServer
{
public:
    using CDataTableServer::CDataTableServer;

    QString toString() const override; // the first cell
    ScriptResult getPropertyWithPropertyId(int propertyId, VariantX &value) override;

protected:
    ScriptResult get_Value(int propertyId, const CVarArrayX &args, VariantX &value) override;
    ScriptResult raw_ArrayFunc(int propertyId, const CVarArrayX &args, VariantX &value) override;
};
