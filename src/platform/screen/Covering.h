#pragma once

namespace plat {

class View;

// Whether the user can get at the middle of that view: on the screen, not clipped, and neither behind an opaque
// view nor behind a tinted one that takes the finger, as the backdrop of a dialog does.
bool isInSight(const View &view);

} // namespace plat
