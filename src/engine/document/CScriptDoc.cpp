#include "engine/document/CScriptDoc.h"

#include "engine/data/DBMaster.h"
#include "engine/script/ScriptServer.h"
#include "engine/script/machine/FormExe.h"
#include "engine/script/machine/Symbol.h"
#include "engine/script/objects/CDataTableServer.h"
#include "engine/widget/Events.h"
#include "foundation/archive/CArchiveX.h"
#include "foundation/values/CVarArrayX.h"
#include "foundation/values/VxDataTable.h"
#include "platform/core/Turn.h"
#include "platform/io/Bundle.h"

CScriptDoc::CScriptDoc() : CScriptDoc(std::make_shared<ScriptServer>()) {}

CScriptDoc::CScriptDoc(std::shared_ptr<ScriptServer> server) : m_pScriptServer(std::move(server)) {}

CScriptDoc::~CScriptDoc()
{
    m_pScriptServer->setDocument(nullptr); // a running script may keep the server a little longer
}

void CScriptDoc::letGo(CScriptDoc *document)
{
    plat::Turn::discard(std::shared_ptr<CScriptDoc>(document));
}

bool CScriptDoc::serializeScript(CArchiveX &archive)
{
    m_pScriptServer->setDocument(this);
    m_pScriptServer->serialize(archive);
    m_pScriptServer->setOpen(true);
    return true;
}

bool CScriptDoc::setParentDoc(std::shared_ptr<CScriptDoc> parent)
{
    m_pParentDoc = std::move(parent);
    if (FormExe *script = m_pScriptServer->getFormExe())
        script->setParentForm(m_pParentDoc.get());
    return true;
}

bool CScriptDoc::isEblSource() const
{
    return m_pScriptServer->isEBLScriptSource();
}

bool CScriptDoc::initScript()
{
    return m_pScriptServer->initScript(this);
}

bool CScriptDoc::executeScript(std::shared_ptr<CScriptDoc> parent)
{
    return runScript(std::move(parent), FormEvent::Open);
}

bool CScriptDoc::executeReadEnd(std::shared_ptr<CScriptDoc> parent)
{
    return runScript(std::move(parent), FormEvent::ReadEnded);
}

// Runs the script's global statements, then the event that goes with this moment of the form's start.
bool CScriptDoc::runScript(std::shared_ptr<CScriptDoc> parent, int eventId)
{
    const bool ran = m_pScriptServer->executeScript(this);
    if (parent)
        setParentDoc(std::move(parent));
    processEvent(Processing::Before, eventId); // cannot cancel: the form is open already
    if (ran && callMsgHandlerWithEventId(eventId, {}))
        processEvent(Processing::After, eventId);
    return ran;
}

bool CScriptDoc::callMsgHandler(const QString &name, const CVarArrayX &args, VariantX &value)
{
    return m_pScriptServer->callMsgHandler(name, args, value);
}

bool CScriptDoc::callFunction(const QString &name, const CVarArrayX &args, VariantX &value)
{
    return m_pScriptServer->callFunction(name, args, value);
}

bool CScriptDoc::callMsgHandlerWithEventId(int eventId, const CVarArrayX &args, VariantX *value)
{
    setQueryInfo("", eventId);
    VariantX unused;
    callMsgHandler("IM" + QString::number(eventId), args, value ? *value : unused);
    return !value || value->toInt() != -1;
}

int CScriptDoc::processEvent(int, int)
{
    return Processing::Cancelled;
}

int CScriptDoc::getSymbolType(int symbolId) const
{
    const Symbol *symbol = findSymbol(symbolId);
    return symbol ? symbol->type() : VariantX::String;
}

QString CScriptDoc::getSymbolValue(int symbolId) const
{
    const Symbol *symbol = findSymbol(symbolId);
    return symbol ? symbol->toStringX() : "";
}

void CScriptDoc::setSymbolValue(const VariantX &value, int symbolId)
{
    if (Symbol *symbol = findSymbol(symbolId))
        symbol->setValueWithVariantX(value);
}

Symbol *CScriptDoc::findSymbol(int symbolId) const
{
    FormExe *script = m_pScriptServer->getFormExe();
    return script ? script->getSymbol(symbolId) : nullptr;
}

void CScriptDoc::addQueryResult(int key, std::shared_ptr<CDataTableServer> table)
{
    if (table)
        m_mapQueryResult[key] = std::move(table);
}

CDataTableServer *CScriptDoc::findQueryResult(const QString &columnName) const
{
    for (const auto &[key, result] : m_mapQueryResult) {
        const VxDataTable *table = result->dataTable();
        if (table && table->getColumnIndexOfColumnName(columnName) != -1) // files of the device answer in small letters
            return result.get();
    }
    return nullptr;
}

void CScriptDoc::setQueryInfo(const QString &properVar, int eventId)
{
    if (eventId <= FormEvent::Dropped && appSetting())
        appSetting()->setQueryInfo(m_strExeFormName, properVar, getScriptMsgString(eventId));
}

QString CScriptDoc::getScriptMsgString(int eventId)
{
    static const QHash<int, QString> keys = {
        // event id, and the end of the key of its name among the texts
        {28, "23"},     {30, "20"},     {31, "21"},     {32, "22"},     {33, "19"}, {34, "1"},  {35, "2"},
        {36, "1812_1"}, {37, "4"},      {38, "5"},      {39, "6"},      {40, "7"},  {41, "8"},  {42, "9"},
        {43, "10"},     {44, "1808_1"}, {45, "1808_2"}, {46, "1812_2"}, {86, "14"}, {87, "27"}, {88, "28"},
        {89, "17"},     {90, "18"},     {92, "24"},     {93, "25"},     {94, "26"}};
    const QString key = keys.value(eventId);
    return key.isEmpty() ? "" : plat::Bundle::text("Script_ScriptDoc_" + key, "");
}

ScriptResult CScriptDoc::getProperty(int, int, VariantX &)
{
    return ScriptResult::Done;
}

ScriptResult CScriptDoc::getPropertyWithObjName(const QString &, int, VariantX &)
{
    return ScriptResult::Done;
}

ScriptResult CScriptDoc::setProperty(int, int, const CVarArrayX &, const VariantX &)
{
    return ScriptResult::Done;
}

ScriptResult CScriptDoc::setPropertyWithObjName(const QString &, int, const CVarArrayX &, const VariantX &)
{
    return ScriptResult::Done;
}

ScriptResult CScriptDoc::action(int, int, const CVarArrayX &, VariantX &)
{
    return ScriptResult::Done;
}

ScriptResult CScriptDoc::actionWithString(const QString &, int, const CVarArrayX &, VariantX &)
{
    return ScriptResult::Done;
}
