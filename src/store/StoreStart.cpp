#include "store/StoreStart.h"

#include "launcher/LauncherParts.h"
#include "store/tab/LauncherStore.h"

void startStore()
{
    LauncherParts &parts = LauncherParts::instance();
    parts.openStore = [](VeltraViewController &home) { LauncherStore::of(home).openStore(); };
    parts.openMembership = [](VeltraViewController &home) { LauncherStore::of(home).openMembership(); };
}
