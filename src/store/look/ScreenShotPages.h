#pragma once

#include "platform/scroll/ScrollView.h"

#include <QImage>

// Pictures side by side, each fitted into a page of its own.
class ScreenShotPages : public plat::ScrollView, private plat::ScrollOwner
{
public:
    ScreenShotPages(const QRectF &frame, const QList<QImage> &images);

    std::function<void(int page)> onPage; // while it moves: the nearest one

private:
    void scrolled(plat::ScrollView &) override;
};
