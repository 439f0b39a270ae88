#include "engine/script/ScriptServer.h"

#include "engine/script/machine/FormExe.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/values/CVarArrayX.h"

ScriptServer::ScriptServer() = default;

ScriptServer::~ScriptServer()
{
    setDocument(nullptr);
}

void ScriptServer::serialize(CArchiveX &archive)
{
    const int version = archive.toInt();
    archive.setScriptVersion(version);
    m_dwOption = int(unsigned(archive.toInt()) << 16);
    if (hasScriptExe()) {
        m_pFormExe = std::make_shared<FormExe>();
        m_pFormExe->serialize(archive);
    }
    archive.toInt();
    if (hasScriptSource())
        version >= 9 ? archive.toStringEX() : archive.toStringX();
    if (hasIndexSource() && version <= 2)
        archive.toStringX();
}

void ScriptServer::setDocument(CScriptDoc *document)
{
    if (document == getDocument())
        return;
    if (m_pDoc.m_target)
        *m_pDoc.m_target = nullptr;
    m_pDoc.m_target = document ? std::make_shared<CScriptDoc *>(document) : nullptr;
}

void ScriptServer::setOption(int mask, bool value)
{
    m_dwOption = value ? m_dwOption | mask : m_dwOption & ~mask;
}

bool ScriptServer::prepare(CScriptDoc *document)
{
    setDocument(document);
    if (!m_pFormExe || !m_pFormExe->initServerSymbol(document))
        return false;
    m_pFormExe->setUseEBLSource(isEBLScriptSource());
    return true;
}

bool ScriptServer::initScript(CScriptDoc *document)
{
    if (!prepare(document))
        return false;
    m_pFormExe->makeFunctionMap();
    return true;
}

bool ScriptServer::executeScript(CScriptDoc *document)
{
    if (!prepare(document))
        return false;
    const std::shared_ptr<FormExe> script = m_pFormExe; // kept here, since the script may close its own document
    script->execute();
    return true;
}

bool ScriptServer::callMsgHandler(const QString &name, const CVarArrayX &args, VariantX &value)
{
    const std::shared_ptr<FormExe> script = m_pFormExe;
    return isValidServer() && script->callMsgHandler(name, args, value);
}

bool ScriptServer::callFunction(const QString &name, const CVarArrayX &args, VariantX &value)
{
    const std::shared_ptr<FormExe> script = m_pFormExe;
    return isValidServer() && script->callFunction(name, args, value);
}

bool ScriptServer::isValidServer()
{
    return isOpen() && m_pFormExe;
}

ScriptResult ScriptServer::action(int, int, const CVarArrayX &, VariantX &)
{
    return ScriptResult::Done;
}

ScriptResult ScriptServer::actionWithObjName(const QString &name, int, const CVarArrayX &args, VariantX &value)
{
    // The "@" lets the function run while a handler does.
    return callMsgHandler(name.contains('@') ? name : '@' + name, args, value) ? ScriptResult::Done
                                                                               : ScriptResult::NotServed;
}
