#include "engine/script/objects/ServiceServer.h"

#include "engine/document/CScriptDoc.h"
#include "engine/script/machine/FormExe.h"

namespace {

constexpr int ThisService = 4;

} // namespace

void ServiceServer::InitServiceSymbol(const std::shared_ptr<ServiceServer> &self)
{
    if (Symbol *symbol = getFormExe() ? getFormExe()->getSymbol(ThisService) : nullptr)
        symbol->setValueWithCObjectX(self);
}

void ServiceServer::dropServiceSymbol()
{
    Symbol *symbol = getFormExe() ? getFormExe()->getSymbol(ThisService) : nullptr;
    if (symbol && symbol->pObjVal().get() == this)
        symbol->clear();
}

ScriptResult ServiceServer::action(int objectIndex, int propertyId, const CVarArrayX &args, VariantX &value)
{
    CScriptDoc *document = getDocument();
    return document ? document->action(objectIndex, propertyId, args, value)
                    : ScriptServer::action(objectIndex, propertyId, args, value);
}
