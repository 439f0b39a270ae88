#include "engine/animation/effects/MaskAnimation.h"

plat::View &MaskAnimation::animatedView(plat::View &view)
{
    auto mask = std::make_unique<plat::View>(QRectF({0, 0}, view.bounds().size()));
    mask->setBackground(Qt::white);
    view.setMask(std::move(mask));
    return *view.mask();
}
