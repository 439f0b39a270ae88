#pragma once

#include "engine/document/CScriptDoc.h"

// The document of one service script, which goes on when the form that started it has closed.
class ServiceDoc : public CScriptDoc
{
    STORED_CLASS(ServiceDoc, CScriptDoc)
public:
    ServiceDoc();

    ScriptResult action(int index, int propertyId, const CVarArrayX &args, VariantX &value) override;

private:
    ScriptResult raw_InitSensor(const CVarArrayX &args);
};
