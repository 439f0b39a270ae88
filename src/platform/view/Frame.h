#pragma once

#include <QtGlobal>

namespace plat {

class View;

// The layouts and refreshes that are due. Each view is placed and refreshed once a frame at most.
class Frame
{
public:
    static void run();                // does nothing from inside itself
    static void runInside(View &top); // for a picture of it: also when it is covered, or not on the screen
    static void add(View &view);      // it has something due
    static void addAll(View &top);    // it came onto the screen
    static void rearranged();         // some view may cover others than before, or reach further
    static quint64 arrangement();     // another number after each such change
};

} // namespace plat
