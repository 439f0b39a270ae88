#pragma once

#include <QImage>

#include <functional>
#include <memory>
#include <mutex>

namespace plat {

// Brings pictures from the thread of a device to the main thread. Those that come faster than they are taken are left
// out. A copy posts to the same place; nothing arrives any more when close() was called.
class PicturePost
{
public:
    using Seen = std::function<void(const QImage &picture, double at)>;
    explicit PicturePost(const Seen &seen);
    void put(const QImage &picture, double at = 0) const; // from any thread
    void close();                                         // on the main thread

private:
    struct Box
    {
        Seen seen;
        std::mutex mutex; // for what follows
        QImage picture;
        double at = 0;
        bool isWaiting = false;
    };
    std::shared_ptr<Box> m_pBox;
};

} // namespace plat
