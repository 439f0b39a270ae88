#pragma once

#include "platform/drawing/Drawing.h"
#include "platform/view/View.h"

// The views of a kind that show inside another, from back to front.
template <class Kind> QList<Kind *> shown(const plat::View &parent)
{
    QList<Kind *> all;
    for (plat::View *view : parent.views()) {
        if (view->isHidden())
            continue;
        if (auto *found = dynamic_cast<Kind *>(view))
            all << found;
        else
            all << shown<Kind>(*view);
    }
    return all;
}

inline QByteArray plainPicture(const QColor &colour, QSize size = {40, 30})
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(colour);
    return plat::png(image);
}
