#pragma once

#include "platform/core/Calls.h"
#include "platform/drawing/Picture.h"
#include "platform/view/View.h"

namespace plat {

// A picture, or several that follow each other. It takes no touches until switched on.
class ImageView : public View
{
public:
    enum Mode { Stretch, Fit, Fill, Centre, TopLeft }; // how the picture fills the view; at first Stretch
    explicit ImageView(const QRectF &frame = {}, const Picture &picture = {});
    void setPicture(const Picture &picture);
    Picture picture() const { return m_picture; }
    void setMode(Mode mode);
    void play(const QList<QImage> &images, double seconds,
              int runs = 0); // seconds for all; runs 0: endless; shows the picture again afterwards
    void play(const QList<QImage> &images, const QList<double> &seconds, int runs = 0); // seconds for each
    void stopPlaying();

    void paint(QPainter &painter) override;

private:
    double shownSeconds() const;
    void waitForNext(int runs);
    QRectF place(QSizeF size) const; // of a picture of that size, in the view
    const QImage &scaled(const QImage &image, QSizeF size);

    Picture m_picture;
    Mode m_mode = Stretch;
    QList<QImage> m_images; // while they play
    QList<double> m_seconds;
    int m_nShown = 0; // counts on through all runs
    Calls m_calls;
    QImage m_scaled; // a large picture in the size that was painted last
    qint64 m_nScaledFrom = 0;
};

} // namespace plat
