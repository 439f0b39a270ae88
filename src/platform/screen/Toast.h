#pragma once

#include <QString>

#include <functional>

namespace plat {

enum class Spot { Middle, Bottom };

// A short message above everything, which goes by itself. One that is shown during another waits its turn.
void toast(const QString &text, double seconds = 1, Spot spot = Spot::Bottom, const QString &action = {},
           std::function<void()> onAction = {});

} // namespace plat
