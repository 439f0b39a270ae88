#pragma once

#include "platform/drawing/Drawing.h"

class DecorImgAttrib;

namespace plat {
class ImageView;
}

// The picture that a record names, decoded once: from the form's drawing resources, else from a file.
class DecorPicture
{
public:
    explicit DecorPicture(const DecorImgAttrib &attrib);

    bool isOf(const DecorImgAttrib &attrib) const;  // the record still names this picture
    const QImage &image() const { return m_image; } // null: there is none; of a moving picture the first frame
    bool isAnimated() const { return !m_frames.images.isEmpty(); }
    const QImage &reduced(QSizeF area); // with enough pixels to fill that area, whichever way it is turned
    void showIn(plat::ImageView &view) const;

private:
    int m_nKey;
    QString m_strPath;
    QImage m_image;
    QImage m_reduced;
    plat::Frames m_frames;
};
