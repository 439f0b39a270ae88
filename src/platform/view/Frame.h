#pragma once

namespace plat {

class View;

// The layouts and refreshes that are due. Each view is placed and refreshed once a frame at most.
class Frame
{
public:
    static void run();                // does nothing from inside itself
    static void runInside(View &top); // for a picture of a view that is not on the screen
    static void add(View &view);      // the view has something due
    static void addAll(View &top);    // the view came onto the screen
};

} // namespace plat
