#pragma once

#include <functional>
#include <memory>

class VeltraViewController;

namespace plat {
class Controller;
}

// What other libraries add to the launcher. Each sets its function at the program's start; a tab without one cannot be
// chosen.
struct LauncherParts
{
    std::function<void(VeltraViewController &home)> openStore, openMembership; // both end with home.showTab()
    std::function<std::shared_ptr<plat::Controller>()> makeBookSettings;

    static LauncherParts &instance();
};
