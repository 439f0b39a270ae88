#pragma once

#include "platform/core/Service.h"

#include <QImage>

#include <functional>

namespace plat {

// Camera, picture library, music.
struct Cameras : Service
{
    enum Source { Camera, Library, Music, Films }; // Films: the library without its pictures
    struct Taken
    {
        QImage image; // upright; null for films and music
        QString file; // empty for a new photo
        QString name; // of the file, without folder
        bool video = false;
    };
    virtual bool hasCamera() = 0;
    // The camera takes pictures alone; music brings films too, for their sound. nullptr: nothing was chosen.
    virtual void pick(Source source, bool videosToo, std::function<void(const Taken *)> done) = 0;
    virtual bool start(std::function<void(const QImage &)> frame, bool front = false) = 0; // false: no camera
    virtual void stop() = 0;
    virtual void setTorch(bool on) = 0;         // until the camera stops
    virtual bool keep(const QImage &image) = 0; // into the library
    static bool checkCamera();                  // tells the user when there is none
    static std::unique_ptr<Cameras> make();
};

} // namespace plat
