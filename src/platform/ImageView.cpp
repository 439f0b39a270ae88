/*
 * Its methods log their name and change nothing: picture() answers a default Picture, and play()
 * shows no images and returns at once. The constructor logs nothing.
 */
#include "platform/ImageView.h"

#include "platform/NotBuilt.h"

namespace plat {

ImageView::ImageView(const QRectF &, const Picture &) {}

void ImageView::setPicture(const Picture &)
{
    notBuilt("ImageView::setPicture");
}

Picture ImageView::picture() const
{
    notBuilt("ImageView::picture");
    return {};
}

void ImageView::setMode(Mode)
{
    notBuilt("ImageView::setMode");
}

void ImageView::play(const QList<QImage> &, double, int)
{
    notBuilt("ImageView::play");
}

void ImageView::stopPlaying()
{
    notBuilt("ImageView::stopPlaying");
}

} // namespace plat
