#include "launcher/UpdateManager.h"

#include "engine/app/AppManager.h"
#include "foundation/io/SqliteLib.h"
#include "platform/core/Device.h"

bool UpdateManager::updateAppUpdateCheckDate(const QString &appId)
{
    SqliteLib db;
    return db.open(AppManager::getRegistryDatabasePath()) &&
           db.execute("CREATE TABLE IF NOT EXISTS appupdatecheck (id TEXT PRIMARY KEY, updatecheckdate TEXT)") &&
           db.execute("INSERT OR REPLACE INTO appupdatecheck VALUES (?, ?)",
                      {appId, plat::Device::now().toString("yyyyMMdd")});
}
