#include "engine/animation/effects/MaskAnimation.h"

void MaskAnimation::stop()
{
    LayerAnimation::stop();
    uncover();
}

plat::View &MaskAnimation::animatedView(plat::View &view)
{
    auto mask = std::make_unique<plat::View>(QRectF({0, 0}, view.bounds().size()));
    mask->setBackground(Qt::white);
    mask->tag = attrib().nIndex;
    view.setMask(std::move(mask));
    return *view.mask();
}

void MaskAnimation::targetsDidEnd()
{
    if (attrib().animationMajorType == Appears && !attrib().bReverse)
        uncover();
}

// The mask keeps its size, and would cut off a widget that grows later.
void MaskAnimation::removeFrom(plat::View &view)
{
    LayerAnimation::removeFrom(view);
    if (view.mask() && view.mask()->tag == attrib().nIndex) // the mask may be another animation's
        view.setMask(nullptr);
}

void MaskAnimation::uncover()
{
    for (plat::View *view : targetViews())
        removeFrom(*view);
}
