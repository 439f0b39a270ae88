/*
 * The playback methods each pass their own name to notBuilt(), and the return in position() and
 * length() gives 0.
 */
#include "platform/VideoView.h"

#include "platform/NotBuilt.h"

namespace plat {

VideoView::VideoView(const QRectF &, bool) {}

void VideoView::open(const QUrl &)
{
    notBuilt("VideoView::open");
}

void VideoView::play()
{
    notBuilt("VideoView::play");
}

void VideoView::pause()
{
    notBuilt("VideoView::pause");
}

void VideoView::seek(double)
{
    notBuilt("VideoView::seek");
}

double VideoView::position() const
{
    notBuilt("VideoView::position");
    return {};
}

double VideoView::length() const
{
    notBuilt("VideoView::length");
    // Callers must not divide by this unchecked: 0 also stands for a length not known yet.
    return {};
}

} // namespace plat
