#pragma once

#include "platform/view/View.h"

#include <QTransform>

namespace plat {

// Where views lie, as shown now.
QTransform toParent(const View &view);
QTransform toParent(const View &view, const State &state); // as if it were in that state
QTransform toWindow(const View &view);
QRectF extent(const View &view);                     // own coordinates; with all that sticks out
QRectF contentExtent(const View &view);              // the extent without the view's own shadow
double shadowReach(const View &view);                // how far the shadow runs beyond the shape
QRectF placeInParent(const View &view);              // what the view covers in its parent, with all that sticks out
void placesChanged();                                // some view may lie elsewhere or reach further than before
QRectF placeInWindow(const View &view, QRectF part); // what clipping views leave of it; empty when hidden
std::vector<View *> inDrawingOrder(const View &view);
bool isOnScreen(const View &view);        // in the tree, hidden or not
bool isHiddenSomewhere(const View &view); // itself, or with a view above

} // namespace plat
