/*
 * Logs the name of each called method and keeps no state. Pointers come back as nullptr and
 * isLoaded() as false, and the done functions of present() and dismiss() are not called.
 */
#include "platform/Controller.h"

#include "platform/NotBuilt.h"

namespace plat {

Controller::~Controller() {}

View *Controller::view()
{
    notBuilt("Controller::view");
    return {};
}

bool Controller::isLoaded() const
{
    notBuilt("Controller::isLoaded");
    return {};
}

void Controller::loadView()
{
    notBuilt("Controller::loadView");
}

void Controller::present(std::shared_ptr<Controller>, bool, std::function<void()>)
{
    notBuilt("Controller::present");
}

void Controller::dismiss(bool, std::function<void()>)
{
    notBuilt("Controller::dismiss");
}

Controller *Controller::presented() const
{
    notBuilt("Controller::presented");
    return {};
}

Controller *Controller::presenter() const
{
    notBuilt("Controller::presenter");
    return {};
}

// The shared pointer is let go at the end, so the controller lives on only while someone else
// holds it.
void Controller::setRoot(std::shared_ptr<Controller>)
{
    notBuilt("Controller::setRoot");
}

Controller *Controller::root()
{
    notBuilt("Controller::root");
    return {};
}

Controller *Controller::top()
{
    notBuilt("Controller::top");
    return {};
}

// Takes ownership, so the view is destroyed with the parameter.
void Controller::setView(std::unique_ptr<View>)
{
    notBuilt("Controller::setView");
}

} // namespace plat
