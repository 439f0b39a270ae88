#pragma once

#include <QImage>
#include <QUrl>

#include <functional>

namespace plat {

// A camera that runs as long as this exists. It hands on what it sees on the main thread.
struct Lens
{
    using Seen = std::function<void(const QImage &frame)>;
    virtual ~Lens() = default;
    virtual void setTorch(bool on) = 0;
};

// One film or sound file, with a thread of its own: an address that answers late stops nobody. The calls come in on the
// main thread.
struct Film
{
    struct Hears
    {
        std::function<void(double length, bool hasPicture)> opened;
        std::function<void(const QImage &picture, double at)> picture;
        std::function<void()> ended; // after play(); not every kind of file tells
        std::function<void(const QString &error)> failed;
    };
    virtual ~Film() = default;
    virtual void play(double from) = 0; // seconds; in real time
    virtual void show(double at) = 0;   // one picture
    virtual void stop() = 0;
};

// The functions of the library "media", by name.
using HasLens = bool (*)();                                     // "hasLens"
using MakeLens = Lens *(*)(bool front, const Lens::Seen &seen); // "makeLens"; nullptr: no camera
using MakeFilm = Film *(*)(const QUrl &address, bool silent, const Film::Hears &hears); // "makeFilm"

} // namespace plat
