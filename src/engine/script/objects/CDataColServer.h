#pragma once

#include "engine/script/objects/CDataTableServer.h"

// The script object of one column of a query result.
class CDataColServer : public CDataTableServer
{
public:
    using CDataTableServer::CDataTableServer;

    QString toString() const override; // the first cell

protected:
    ScriptResult get_Value(int propertyId, const CVarArrayX &args, VariantX &value) override;
};
