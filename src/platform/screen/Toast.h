#pragma once

#include "platform/screen/Screen.h"

#include <QString>

#include <functional>

namespace plat {

enum class Spot { Middle, Bottom };

// A short message above everything, which goes by itself. One that is shown during another waits its turn.
// In another `place`, which fills the screen, it lies below alerts and what covers that view, and goes with it.
void toast(const QString &text, double seconds = 1, Spot spot = Spot::Bottom, const QString &action = {},
           std::function<void()> onAction = {}, View &place = Screen::root());

} // namespace plat
