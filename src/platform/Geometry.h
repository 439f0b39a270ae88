#pragma once

#include "platform/View.h"

#include <QTransform>

namespace plat {

// Where views lie, as shown now.
QTransform toParent(const View &view);
QTransform toWindow(const View &view);
QRectF extent(const View &view);                     // own coordinates; with all that sticks out
QRectF placeInWindow(const View &view, QRectF part); // what clipping views leave of it; empty when hidden
std::vector<View *> inDrawingOrder(const View &view);
bool isOnScreen(const View &view); // in the tree, hidden or not

} // namespace plat
