#include "platform/media/PicturePost.h"

#include "platform/core/Clock.h"

namespace plat {

PicturePost::PicturePost(const Seen &seen) : m_pBox(std::make_shared<Box>())
{
    m_pBox->seen = seen;
}

void PicturePost::put(const QImage &picture, double at) const
{
    const std::lock_guard lock(m_pBox->mutex);
    m_pBox->picture = picture;
    m_pBox->at = at;
    if (std::exchange(m_pBox->isWaiting, true))
        return;
    Clock::post([box = m_pBox] {
        QImage newest;
        double time = 0;
        {
            const std::lock_guard taking(box->mutex);
            newest = std::exchange(box->picture, {});
            time = box->at;
            box->isWaiting = false;
        }
        if (const Seen seen = box->seen)
            seen(newest, time);
    });
}

void PicturePost::close()
{
    m_pBox->seen = {};
}

} // namespace plat
