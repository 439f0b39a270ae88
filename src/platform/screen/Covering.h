#pragma once

#include <QSet>

namespace plat {

class View;

// The views of the screen that wait for a refresh and lie, with all that sticks out, behind one opaque view that stands
// still. Nothing in `spared` counts as covered.
QSet<const View *> coveredViews(const View *spared = nullptr);

} // namespace plat
