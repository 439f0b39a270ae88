#pragma once

#include <functional>

namespace plat {

class View;

// Whether the view, or one around it, was removed in the present event. Such a view calls no handler and no owner any
// more, since they may have ended with the widget that removed it.
bool isRemoved(const View &view);

// Calls a handler if one is set. It is a copy that runs, since a handler may set another one in its own place.
template <class... Parameters, class... Values>
void notify(std::function<void(Parameters...)> handler, Values &&...values)
{
    if (handler)
        handler(std::forward<Values>(values)...);
}

} // namespace plat
