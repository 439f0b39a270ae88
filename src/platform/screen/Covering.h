#pragma once

#include <QSet>

namespace plat {

class View;

// The views of the screen that wait for a refresh and lie, with all that sticks out, behind one opaque view that stands
// still. Nothing in `spared` counts as covered.
QSet<const View *> coveredViews(const View *spared = nullptr);

// Whether the user can get at the middle of that view: on the screen, not clipped, and neither behind an opaque
// view nor behind a tinted one that takes the finger, as the backdrop of a dialog does.
bool isInSight(const View &view);

} // namespace plat
