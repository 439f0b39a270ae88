#pragma once

#include "engine/script/objects/ExeServer.h"
#include "foundation/values/VariantX.h"

#include <map>

// The script's map from texts to values.
class MapServer : public ExeServer
{
public:
    MapServer();
    ~MapServer() override;

    void removeAll();

    void dropServer() override;
    bool isValidServer() override;
    ScriptResult getPropertyWithPropertyId(int propertyId, VariantX &value) override;
    ScriptResult setPropertyWith(int propertyId, const CVarArrayX &args, const VariantX &value) override;
    ScriptResult actionWithPropertyId(int propertyId, const CVarArrayX &args, VariantX &value) override;

private:
    void put(const QString &key, const VariantX &value);

    std::unique_ptr<std::map<QString, VariantX>> m_mapBuffer; // null once dropped
};
