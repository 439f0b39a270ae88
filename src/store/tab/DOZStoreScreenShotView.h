#pragma once

#include "platform/screen/Keys.h"
#include "platform/view/View.h"

#include <QImage>

// The screenshots of an app over the whole dimmed screen, one on each page. A tap anywhere closes it.
class DOZStoreScreenShotView : public plat::View, public plat::BackKeyTaker
{
public:
    explicit DOZStoreScreenShotView(const QList<QImage> &images);

    void touchEnded(const plat::Fingers &) override { remove(); }
    void backKeyPressed() override { remove(); }
};
