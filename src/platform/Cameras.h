/*
 * An abstract service for pictures: pick() answers through a callback with a Taken or nullptr,
 * start() hands frames to the given function, and make() passes ownership to the caller.
 */
#pragma once

#include "platform/Service.h"

#include <QImage>

#include <functional>

namespace plat {

// Camera, picture library, music.
struct Cameras : Service
{
    enum Source { Camera, Library, Music };
    // A fresh one holds a null image and empty strings and does not count as a video.
    struct Taken
    {
        QImage image;
        QString file, name;
        bool video = false;
    };
    virtual bool hasCamera() = 0;
    virtual void pick(Source source, bool videosToo, std::function<void(const Taken *)> done) = 0; // nullptr: cancelled
    virtual bool start(std::function<void(const QImage &)> frame, bool front = false) = 0;
    virtual void stop() = 0;
    virtual void setTorch(bool on) = 0;
    virtual bool keep(const QImage &image) = 0; // into the library
    static std::unique_ptr<Cameras> make();
};

} // namespace plat
