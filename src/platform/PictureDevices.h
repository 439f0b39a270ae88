#pragma once

#include <QImage>

#include <functional>

namespace plat {

// A camera that runs as long as this exists. It hands on what it sees on the main thread.
struct Lens
{
    using Seen = std::function<void(const QImage &frame)>;
    virtual ~Lens() = default;
    virtual void setTorch(bool on) = 0;
};

// The functions of the library "media", by name.
using HasLens = bool (*)();                                     // "hasLens"
using MakeLens = Lens *(*)(bool front, const Lens::Seen &seen); // "makeLens"; nullptr: no camera

} // namespace plat
