#pragma once

#include <QString>

#include <functional>
#include <memory>

class Action;
class CAtom;

namespace plat {
class Controller;
class View;
} // namespace plat

// What other libraries put on screens of this one. Each sets its function at the program's start; without it the screen
// does not open.
struct ScreenParts
{
    // The chart that the button describes, of the rows of the list.
    std::function<void(plat::View &place, CAtom &list, Action &button)> drawChart;
    std::function<void(plat::View &place, const QString &address)> drawMap; // with a pin at the address
    std::function<std::shared_ptr<plat::Controller>()> makeStore;

    static ScreenParts &instance();
    static void showMarketView(plat::Controller &from); // `from` turns over, and the store comes up
    static void flipAndPresent(plat::Controller &from, std::shared_ptr<plat::Controller> next);
};
