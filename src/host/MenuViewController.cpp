#include "host/MenuViewController.h"

#include "platform/NotBuilt.h"

std::shared_ptr<MenuViewController> MenuViewController::open(const QString &, AppViewController &)
{
    notBuilt("MenuViewController::open");
    return nullptr;
}
