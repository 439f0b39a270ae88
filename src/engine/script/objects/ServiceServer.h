#pragma once

#include "engine/script/ScriptServer.h"

// The script container of a service script. Forms that hold it start and stop the service through it.
class ServiceServer : public ScriptServer
{
public:
    // Gives the script itself as the symbol behind those of every script.
    void InitServiceSymbol(const std::shared_ptr<ServiceServer> &self);
    void dropServiceSymbol(); // keeps the script from owning itself for ever

    ScriptResult action(int objectIndex, int propertyId, const CVarArrayX &args, VariantX &value) override;
};
