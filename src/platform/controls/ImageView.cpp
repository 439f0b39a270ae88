#include "platform/controls/ImageView.h"

#include "platform/core/Device.h"

#include <QPainter>

namespace plat {

ImageView::ImageView(const QRectF &frame, const Picture &picture) : View(frame), m_picture(picture)
{
    takesTouches = false;
}

void ImageView::setPicture(const Picture &picture)
{
    m_picture = picture;
    redraw();
}

void ImageView::setMode(Mode mode)
{
    m_mode = mode;
    redraw();
}

void ImageView::play(const QList<QImage> &images, double seconds, int runs)
{
    stopPlaying();
    if (images.isEmpty())
        return;
    m_images = images;
    m_nShown = 0;
    const double usual = 1 / 30.; // seconds for each picture when none are given
    m_calls.every(seconds > 0 ? seconds / images.size() : usual, [this, runs] {
        ++m_nShown;
        if (runs > 0 && m_nShown >= runs * m_images.size())
            stopPlaying();
        redraw();
    });
}

void ImageView::stopPlaying()
{
    m_calls.cancelAll();
    m_images.clear();
    redraw();
}

void ImageView::paint(QPainter &painter)
{
    const Picture &picture = m_images.isEmpty() ? m_picture : Picture(m_images[m_nShown % m_images.size()]);
    if (picture.image.isNull() || bounds().isEmpty())
        return;
    const QRectF area = place(picture.image.deviceIndependentSize());
    painter.save();
    painter.setClipRect(bounds(), Qt::IntersectClip);
    if (picture.left || picture.top)
        picture.paint(painter, area);
    else
        Picture(scaled(picture.image, area.size())).paint(painter, area);
    painter.restore();
}

QRectF ImageView::place(QSizeF size) const
{
    const QRectF area = bounds();
    if (m_mode == Stretch)
        return area;
    if (m_mode == Fit)
        size.scale(area.size(), Qt::KeepAspectRatio);
    else if (m_mode == Fill)
        size.scale(area.size(), Qt::KeepAspectRatioByExpanding);
    QRectF place(area.topLeft(), size);
    if (m_mode != TopLeft)
        place.moveCenter(area.center());
    return place;
}

// Painters leave out pixels when they make a picture much smaller, so that is done once and well.
const QImage &ImageView::scaled(const QImage &image, QSizeF size)
{
    const QSize pixels = (size * Device::current().scale).toSize();
    if (image.width() <= 2 * pixels.width() && image.height() <= 2 * pixels.height())
        return image;
    if (m_nScaledFrom != image.cacheKey() || m_scaled.size() != pixels) {
        m_scaled = image.scaled(pixels.expandedTo({1, 1}), Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
        m_nScaledFrom = image.cacheKey();
    }
    return m_scaled;
}

} // namespace plat
