#pragma once

#include "platform/screen/Screen.h"

#include <QString>

#include <functional>

namespace plat {

enum class Spot { Middle, Bottom };

// A short message above everything, which goes by itself. One that is shown during another waits its turn.
// With the view of an app as its `owner` it covers neither alerts nor private screens, and does not come once that view
// has gone.
void toast(const QString &text, double seconds = 1, Spot spot = Spot::Bottom, const QString &action = {},
           std::function<void()> onAction = {}, View &owner = Screen::root());

} // namespace plat
