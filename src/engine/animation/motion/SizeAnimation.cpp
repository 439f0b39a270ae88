/*
 * Scales a view by a percentage in width, height or both. The scale from which a run starts is
 * noted in a property of the view under the animation's key, and the end of a run renews that
 * note.
 */
#include "engine/animation/motion/SizeAnimation.h"

SizeAnimation::SizeAnimation(std::shared_ptr<SizeAnimationAttrib> attrib)
    : LayerAnimation(std::move(attrib), "SizeAnimation", "SizeAnimation")
{}

// Where the next run starts is noted at the view, which may be one of several rows. A helper starts from what is shown.
void SizeAnimation::makeMotion(plat::Animation &motion, plat::View &view)
{
    const QByteArray note = key().toLatin1();
    // A property that was never set reads as 0, so 0 stands for "no note yet".
    double scale = isMakeFromAnimationUnit() ? 0 : view.property(note).toDouble();
    if (scale == 0)
        scale = shownScale(view);
    if (scale == 0)
        scale = 1;
    // Until animationEndProcess() renews the note, another run starts from this same scale.
    view.setProperty(note, scale);
    const auto &size = record<SizeAnimationAttrib>();
    motion.key = size.nApplyDirection == Width    ? plat::Key::ScaleX
                 : size.nApplyDirection == Height ? plat::Key::ScaleY
                                                  : plat::Key::Scale;
    motion.from = scale;
    // At 150 percent the first run goes from 1 to 1.5 and the next from 1.5 to 2.25.
    motion.to = scale * size.nScalePercent / 100;
    motion.keep = plat::Keep::StartAndEnd;
}

void SizeAnimation::jumpToEnd(plat::View &view)
{
    const auto &size = record<SizeAnimationAttrib>();
    const double scale = size.nScalePercent / 100.0;
    // The jump counts from 1, not from the note, and an axis that is left out gets 1.
    if (scale > 0)
        view.setPose({.scaleX = size.nApplyDirection == Height ? 1 : scale,
                      .scaleY = size.nApplyDirection == Width ? 1 : scale});
}

void SizeAnimation::animationEndProcess()
{
    LayerAnimation::animationEndProcess();
    for (plat::View *view : targetViews())
        view->setProperty(key().toLatin1(), shownScale(*view));
}

double SizeAnimation::shownScale(const plat::View &view) const
{
    const plat::Pose pose = view.shown().pose;
    switch (record<SizeAnimationAttrib>().nApplyDirection) {
    case Width:
        return pose.scaleX;
    case Height:
        return pose.scaleY;
    default:
        return (pose.scaleX + pose.scaleY) / 2;
    }
}
