#include "engine/animation/motion/ShakeAnimation.h"

namespace {

double offsetFor(int strength)
{
    switch (strength) {
    case 25:
        return 1;
    case 50:
        return 1.5;
    case 150:
        return 2.5;
    case 400:
        return 3;
    default:
        return 2;
    }
}

} // namespace

ShakeAnimation::ShakeAnimation(std::shared_ptr<ShakeAnimationAttrib> attrib)
    : LayerAnimation(std::move(attrib), "ShakeAnimation", "ShakeAnimation", Reach::OneWidget)
{}

void ShakeAnimation::makeMotion(plat::Animation &motion, plat::View &view)
{
    view.stop(key());
    const QPointF place = view.shown().position; // a path may have led the widget there
    const double way = offsetFor(record<ShakeAnimationAttrib>().ScalePercent);
    motion.key = plat::Key::Position;
    motion.duration /= 5;
    motion.keep = plat::Keep::Nothing; // held at its place, the widget could not be moved any more
    motion.path.moveTo(place);
    for (const QPointF corner : {QPointF(-1, -1), QPointF(1, 1), QPointF(1, -1), QPointF(-1, 1)}) {
        motion.path.lineTo(place + corner * way);
        motion.path.lineTo(place);
    }
}
