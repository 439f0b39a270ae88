/*
 * Answers a document's requests to its compiled script: symbols are null and both set-up steps
 * return false, which callers must take as a script that cannot run.
 */
#include "engine/script/FormExe.h"

#include "platform/NotBuilt.h"

FormExe::FormExe() {}

FormExe::~FormExe() {}

void FormExe::serialize(CArchiveX &)
{
    notBuilt("FormExe::serialize");
}

bool FormExe::initServerSymbol(CScriptDoc *)
{
    notBuilt("FormExe::initServerSymbol");
    return {};
}

bool FormExe::setParentForm(CScriptDoc *)
{
    notBuilt("FormExe::setParentForm");
    return {};
}

Symbol *FormExe::getSymbol(int)
{
    notBuilt("FormExe::getSymbol");
    return {};
}
