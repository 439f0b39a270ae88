#include "engine/animation/motion/UpriseAnimation.h"

UpriseAnimation::UpriseAnimation(std::shared_ptr<AnimationBaseAttrib> attrib)
    : LayerAnimation(std::move(attrib), "UpriseAnimation", "UpriseAnimation", Reach::OneWidget)
{}

void UpriseAnimation::makeMotion(plat::Animation &motion, plat::View &view)
{
    const plat::View *page = attrib().pTargetAtom->getMainView();
    view.stop(key());
    const QPointF place = view.shown().position; // a path may have led the widget there
    motion.key = plat::Key::Position;
    motion.from = QPointF(place.x(), page ? 2.5 * page->frame().height() : 0);
    motion.to = place;
    motion.keep = plat::Keep::Nothing; // held at its place, the widget could not be moved any more
}
