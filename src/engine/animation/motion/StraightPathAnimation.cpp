#include "engine/animation/motion/StraightPathAnimation.h"

StraightPathAnimation::StraightPathAnimation(std::shared_ptr<StraightPathAnimationAttrib> attrib)
    : PathAnimation(std::move(attrib), "StraightPathAnimation", "StraightPath")
{}

void StraightPathAnimation::stop()
{
    PathAnimation::stop();
    goBack();
}

void StraightPathAnimation::makeMotion(plat::Animation &motion, plat::View &view)
{
    goBack();
    const auto &path = record<StraightPathAnimationAttrib>();
    motion.key = plat::Key::Position;
    motion.from = path.startPoint + offsetInGroup(view);
    motion.to = path.endPoint + offsetInGroup(view);
}

void StraightPathAnimation::animationDidRun()
{
    fade(record<StraightPathAnimationAttrib>());
}

void StraightPathAnimation::animationDidStart()
{
    playPerception(record<StraightPathAnimationAttrib>(), attrib().nAnimationSpeed);
}

void StraightPathAnimation::jumpToEnd(plat::View &view)
{
    takeEndLook(view, record<StraightPathAnimationAttrib>());
    moveTo(record<StraightPathAnimationAttrib>().endPoint);
}

void StraightPathAnimation::targetsDidEnd()
{
    const auto &path = record<StraightPathAnimationAttrib>();
    if (path.nAnimationSpeed == 0 || !primaryView())
        return;
    const QPointF before = shift();
    moveTo(path.bReverse ? path.startPoint : path.endPoint);
    m_shift = shift();
    m_way = m_shift - before;
}

// Unless a script or another path has led it elsewhere since.
void StraightPathAnimation::goBack()
{
    if (!m_way.isNull() && primaryView() && shift() == m_shift)
        moveTo(primaryView()->state().position - std::exchange(m_way, {}));
}

QPointF StraightPathAnimation::shift() const
{
    return primaryView()->state().position - attrib().pTargetAtom->getOriginalRectangle().getRect().center();
}
