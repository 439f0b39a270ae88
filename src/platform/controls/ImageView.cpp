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
    play(images, QList<double>(images.size(), seconds / qMax(1, images.size())), runs);
}

void ImageView::play(const QList<QImage> &images, const QList<double> &seconds, int runs)
{
    stopPlaying();
    if (images.isEmpty())
        return;
    m_images = images;
    m_seconds = seconds;
    m_nShown = 0;
    waitForNext(runs);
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

double ImageView::shownSeconds() const
{
    const double usual = 1 / 30.; // for a picture without a time
    const double seconds = m_seconds.value(m_nShown % m_images.size());
    return seconds > 0 ? seconds : usual;
}

// Uses a repeating call, since nobody should wait for the end of pictures that play: see Clock::isWaiting().
void ImageView::waitForNext(int runs)
{
    const double seconds = shownSeconds();
    m_calls.cancelAll();
    m_calls.every(seconds, [this, runs, seconds] {
        ++m_nShown;
        if (runs > 0 && m_nShown >= runs * m_images.size())
            stopPlaying();
        else if (shownSeconds() != seconds)
            waitForNext(runs);
        redraw();
    });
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
