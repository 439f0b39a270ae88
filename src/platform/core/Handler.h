#pragma once

#include <functional>

namespace plat {

class View;

// It, or a view around it, was removed in the present event. It calls no handler and no owner any more, since they may
// have ended with the widget that removed it.
bool isRemoved(const View &view);

// Calls a handler if one is set. It is a copy that runs, since a handler may set another one in its own place.
template <class... Parameters, class... Values>
void notify(std::function<void(Parameters...)> handler, Values &&...values)
{
    if (handler)
        handler(std::forward<Values>(values)...);
}

} // namespace plat
