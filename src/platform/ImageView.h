#pragma once

#include "platform/Picture.h"
#include "platform/View.h"

namespace plat {

// Takes no touches until switched on.
class ImageView : public View
{
public:
    enum Mode { Stretch, Fit, Fill, Centre, TopLeft };
    explicit ImageView(const QRectF &frame = {}, const Picture &picture = {});
    void setPicture(const Picture &picture);
    Picture picture() const;
    void setMode(Mode mode);
    void play(const QList<QImage> &images, double seconds,
              int runs = 0); // 0: endless; shows the picture again afterwards
    void stopPlaying();
};

} // namespace plat
