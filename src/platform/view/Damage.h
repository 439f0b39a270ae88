#pragma once

#include <QRegion>

namespace plat {

class View;

// What changes have spoilt: the kept pictures of views, and the part of the window that must be painted again.
class Damage
{
public:
    static void placed(View &view);                         // before its place, its alpha or its being there changes
    static void drawn(View &view, const QRectF &part = {}); // what it shows has changed; empty: all of it
    static void watch();                                    // from now on the damage to the window is recorded
    static QRegion take();                                  // since the last call, in points of the screen
};

} // namespace plat
