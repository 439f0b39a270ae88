#include "engine/document/QorDoc.h"

#include "engine/data/database/DataSourceInfo.h"
#include "foundation/archive/CArchiveX.h"

std::shared_ptr<AppSetting> QorDoc::sharedAppSetting() const
{
    // The documents of an app's own scripts belong to its settings and hold no share in them.
    const std::shared_ptr<AppSetting> share = m_appSetting ? m_appSetting->weak_from_this().lock() : nullptr;
    return share ? share : m_appSetting;
}

void QorDoc::serialize(CArchiveX &archive)
{
    const int version = archive.getVersion("__TDoc");
    if (version < 100)
        return;
    m_nDocumentMode = archive.toInt();
    if (version > 100)
        m_strOriginalDocumentSerialNumber = archive.toStringX();
}

void QorDoc::onNewDocument()
{
    initDbIndexToKeyArray();
}

void QorDoc::initDbIndexToKeyArray()
{
    m_saDBIndexToKey.clear();
    if (!m_appSetting)
        return;
    for (const auto &source : m_appSetting->getDataSourceInfoList())
        m_saDBIndexToKey.append(source ? source->getModuleKeyRaw() : "");
}

QString QorDoc::getDbOwner(int dbIndex) const
{
    if (!m_appSetting || dbIndex < 0 || dbIndex >= m_saDBIndexToKey.size())
        return "";
    const QString &key = m_saDBIndexToKey.at(dbIndex);
    if (const DataSourceInfo *source = m_appSetting->getDataSourceInfo(key))
        return source->owner();

    const DataSourceInfo *common = m_appSetting->getDataSourceInfo("QOR_COMM");
    if (!common)
        return "";
    const QString userId = m_appSetting->loggedinUserData().userId;
    switch (common->getDbKind()) {
    case DataSourceInfo::MsSql:
        return userId + ".dbo.";
    case 1:
    case DataSourceInfo::MySql:
        return userId + '.';
    case 4:
        return "dbo.";
    default:
        return "";
    }
}
