/*
 * Animates the mask's bounds between an empty rectangle and the full size of the view: growing
 * when the widget appears, shrinking for any other major type.
 */
#include "engine/animation/effects/RectangleAnimation.h"

RectangleAnimation::RectangleAnimation(std::shared_ptr<RectangleAnimationAttrib> attrib)
    : MaskAnimation(std::move(attrib), "RectangleAnimation", "Rectangle")
{}

void RectangleAnimation::makeMotion(plat::Animation &motion, plat::View &view)
{
    const QRectF open({0, 0}, view.bounds().size()), closed;
    const bool opens = attrib().animationMajorType == Appears;
    motion.key = plat::Key::Bounds;
    motion.from = opens ? closed : open;
    motion.to = opens ? open : closed;
}
