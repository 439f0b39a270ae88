#include "store/StoreStart.h"

void startStore()
{
    // One line for each of the LauncherParts.
}
