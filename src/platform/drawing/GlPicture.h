#pragma once

#include <QImage>

#include <functional>

namespace plat {

// What `draw` draws with OpenGL, seen from above left as all pictures. OpenGL is that of desktops with its fixed pipeline,
// so glBegin(), matrices and GLU work; each picture begins with its usual state, the whole size as viewport. Null, and
// `draw` was not called: this machine has no OpenGL, or none for so large a picture.
QImage glPicture(QSize pixels, const std::function<void()> &draw);

} // namespace plat
