#include "engine/script/objects/RSetServer.h"

#include "engine/script/objects/RSetMasterX.h"
#include "foundation/values/CVarArrayX.h"

RSetServer::RSetServer() = default;

RSetServer::~RSetServer() = default;

bool RSetServer::openX(DataSourceInfo *dataSource, const QString &query, int pageSize, AppSetting *appSetting)
{
    m_pRSetX = std::make_unique<RSetMasterX>();
    return m_pRSetX->openX(dataSource, query, pageSize, appSetting);
}

bool RSetServer::isValidServer()
{
    return m_pRSetX != nullptr;
}

ScriptResult RSetServer::getPropertyWithPropertyId(int propertyId, VariantX &value)
{
    if (propertyId == 1)
        value = m_pRSetX ? m_pRSetX->getRowCount() : 0;
    return ScriptResult::Done;
}

// A cell by its row, which may be left out, and its column. Both count from 1 in all scripts.
ScriptResult RSetServer::actionWithPropertyId(int propertyId, const CVarArrayX &args, VariantX &value)
{
    if (propertyId != 0)
        return ScriptResult::NotServed;
    const int count = args.argCount();
    if (count < 1)
        return ScriptResult::BadArguments;
    value.clear();
    const bool hasRow = count == 2 && args[2].type() == VariantX::Integer;
    if (m_pRSetX && args[1].type() == VariantX::Integer)
        m_pRSetX->getFieldValueX(value, hasRow ? args[1].toInt() : 1, args[count].toInt());
    return ScriptResult::Done;
}
