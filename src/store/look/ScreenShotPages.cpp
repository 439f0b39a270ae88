/*
 * Lays pictures out in a row of pages as wide as the frame and reports the nearest page as the row
 * is scrolled.
 */
#include "store/look/ScreenShotPages.h"

#include "platform/controls/ImageView.h"
#include "platform/core/Handler.h"

ScreenShotPages::ScreenShotPages(const QRectF &frame, const QList<QImage> &images) : ScrollView(frame)
{
    pages = true;
    horizontalBar = false;
    const QSizeF box = frame.size() - QSizeF(20, 20);
    double x = 0;
    for (const QImage &image : images) {
        // A null picture leaves its page blank but still takes up the width, so page numbers stay
        // equal to list indexes.
        if (!image.isNull()) {
            QRectF place({}, QSizeF(image.size()).scaled(box, Qt::KeepAspectRatio));
            place.moveCenter({x + frame.width() / 2, frame.height() / 2});
            add<plat::ImageView>(place, image)->setBackground(Qt::white);
        }
        x += frame.width();
    }
    setContent({x, 0});
    owner = this;
}

void ScreenShotPages::scrolled(plat::ScrollView &)
{
    // With pages 320 wide, an offset of 150 still counts as page 0, and 170 as page 1.
    plat::notify(onPage, qRound(inside(offset()).x() / frame().width()));
}
