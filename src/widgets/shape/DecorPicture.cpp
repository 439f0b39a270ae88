/*
 * Decodes a record's picture in the constructor and keeps it with the key and path it came from,
 * so that isOf() can tell when the record names another. showIn() passes the full picture or its
 * frames to a view, while reduced() makes and keeps a smaller one for painting.
 */
#include "widgets/shape/DecorPicture.h"

#include "foundation/graphics/ObjectImage.h"
#include "platform/controls/ImageView.h"
#include "platform/core/Device.h"
#include "widgets/shape/DecorImgAttrib.h"

#include <QFile>
#include <QFileInfo>

#include <numeric>

DecorPicture::DecorPicture(const DecorImgAttrib &attrib) : m_nKey(attrib.imageKey()), m_strPath(attrib.imagePath())
{
    // Key 0 together with an empty path means that there is no picture, and image() stays null.
    if (m_nKey == 0 && m_strPath.isEmpty())
        return;
    const ObjectImage *entry = attrib.getImage(m_nKey);
    if (entry && !entry->imageData().isEmpty()) {
        // Both the name and the first bytes must say GIF. If no frames come out, isAnimated() is
        // false and the entry's still image is taken.
        if (m_strPath.endsWith(u".gif", Qt::CaseInsensitive) && entry->imageData().startsWith("GIF"))
            m_frames = plat::frames(entry->imageData());
        m_image = isAnimated() ? m_frames.images.first() : entry->getImage();
    } else if (QFile file(attrib.file()); QFileInfo(file).isFile() && file.open(QIODevice::ReadOnly)) {
        m_image = plat::decoded(file.readAll());
    }
}

bool DecorPicture::isOf(const DecorImgAttrib &attrib) const
{
    return m_nKey == attrib.imageKey() && m_strPath == attrib.imagePath();
}

// Painters leave out pixels when they make a picture much smaller, so that is done once and well.
const QImage &DecorPicture::reduced(QSizeF area)
{
    // An area of 100 by 40 at scale 2 gives a side of 200. A picture of 1000 by 800 is then
    // reduced to 250 by 200, which covers 200 by 200 and so fills the area in either direction;
    // one whose shorter side is at most 400 is returned as it is.
    const double side = std::max({area.width(), area.height(), 1.0}) * plat::Device::current().scale;
    if (std::min(m_image.width(), m_image.height()) <= 2 * side)
        return m_image;
    const QSize pixels = m_image.size().scaled(qCeil(side), qCeil(side), Qt::KeepAspectRatioByExpanding);
    // The size is enough to recognise the kept copy, since m_image does not change after the
    // constructor.
    if (m_reduced.size() != pixels)
        m_reduced = m_image.scaled(pixels, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    return m_reduced;
}

void DecorPicture::showIn(plat::ImageView &view) const
{
    view.setPicture(m_image);
    // A single frame is shown as a still picture. The 0.0 makes the sum a double; an integer 0
    // would cut the fractions of a second off.
    if (m_frames.images.size() > 1)
        view.play(m_frames.images, std::accumulate(m_frames.seconds.begin(), m_frames.seconds.end(), 0.0));
    else
        view.stopPlaying();
}
