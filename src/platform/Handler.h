#pragma once

#include <functional>

namespace plat {

// Calls a handler if one is set. It is a copy that runs, since a handler may set another one in its own place.
template <class... Parameters, class... Values>
void notify(std::function<void(Parameters...)> handler, Values &&...values)
{
    if (handler)
        handler(std::forward<Values>(values)...);
}

} // namespace plat
