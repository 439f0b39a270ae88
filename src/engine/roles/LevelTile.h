#pragma once

namespace plat {
class View;
}

// A widget that can show how loud it is: the view inside it takes the colour of the level.
class LevelTile
{
public:
    virtual ~LevelTile() = default;
    virtual plat::View *SubView() const = 0; // nullptr: the tile is not on the screen
};
