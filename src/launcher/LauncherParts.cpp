#include "launcher/LauncherParts.h"

LauncherParts &LauncherParts::instance()
{
    static LauncherParts parts;
    return parts;
}
