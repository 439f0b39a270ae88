#pragma once

#include "platform/Controller.h"

#include <memory>

class AppViewController;

// Shows an app's menu file and opens the form of the chosen item.
class MenuViewController : public plat::Controller
{
public:
    // nullptr: the file cannot be read
    static std::shared_ptr<MenuViewController> open(const QString &menuPath, AppViewController &host);
};
