#pragma once

#include "platform/view/View.h"

// One picture as a whole, or the first of several in a large cell with up to three small ones below or beside it.
class PictureGrid : public plat::View
{
public:
    PictureGrid(const QRectF &frame, const QByteArrayList &pictures);

    std::function<void(int index)> onTap;

private:
    QImage decoded(const QByteArray &bytes) const;
    plat::View *addCell(int index, const QImage &image, const QRectF &place, bool isAlone);
};
