#include "engine/document/CScriptDoc.h"

#include "engine/data/DBMaster.h"
#include "engine/script/CDataTableServer.h"
#include "engine/script/FormExe.h"
#include "engine/script/ScriptServer.h"
#include "engine/script/Symbol.h"
#include "foundation/CVarArrayX.h"
#include "foundation/VxDataTable.h"
#include "platform/Bundle.h"

CScriptDoc::CScriptDoc() : m_pScriptServer(std::make_shared<ScriptServer>()) {}

CScriptDoc::~CScriptDoc()
{
    m_pScriptServer->setDocument(nullptr); // a running script may keep the server a little longer
}

bool CScriptDoc::serializeScript(CArchiveX &archive)
{
    m_pScriptServer->setDocument(this);
    m_pScriptServer->serialize(archive);
    if (!archive.isStored())
        m_pScriptServer->setOpen(true);
    return true;
}
