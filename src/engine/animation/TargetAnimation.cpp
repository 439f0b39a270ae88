/*
 * Carries a play from its sound to the end process that hides or shows the targets. play() runs
 * the motion of the derived kind, or with a speed of 0 goes to the end once the begin time is
 * over. m_nPlay numbers the plays; calls wrapped by duringThisPlay() compare it, so play() and
 * stop() make earlier ones idle.
 */
#include "engine/animation/TargetAnimation.h"

#include "engine/widget/Growth.h"
#include "platform/view/View.h"

void TargetAnimation::play()
{
    ++m_nPlay;
    m_calls.cancelAll();
    playSound();
    if (isAnimationExit())
        return;
    if (attrib().nAnimationSpeed > 0)
        runAnimation();
    else if (attrib().nBeginTime > 0)
        after(beginTime(), [this] { runZeroSpeedAnimation(); });
    else
        runZeroSpeedAnimation();
}

void TargetAnimation::stop()
{
    ++m_nPlay;
    m_calls.cancelAll();
    AnimationBase::stop();
}

int TargetAnimation::runCount() const
{
    // A count of -1 gives 1, while 0 passes through and 3 stays 3.
    return attrib().nPlayCount < 0 ? 1 : attrib().nPlayCount;
}

QList<CAtom *> TargetAnimation::targets() const
{
    if (!attrib().pTargetAtom)
        return {};
    return {attrib().pTargetAtom};
}

bool TargetAnimation::endsHidden() const
{
    return attrib().animationMajorType == Disappears || attrib().bEndHide;
}

void TargetAnimation::showTargets()
{
    for (const CAtom *atom : targets())
        setHidden(*atom, false);
}

void TargetAnimation::setHidden(const CAtom &atom, bool hidden) const
{
    if (Attrib *record = atom.getAttrib())
        record->setHidden(hidden);
    if (plat::View *view = atom.getOwnView()) {
        view->redraw();
        view->setHidden(hidden);
    }
    if (!hidden)
        fitPane(atom);
}

void TargetAnimation::animationEndProcess()
{
    if (isMakeFromAnimationUnit())
        return;
    for (const CAtom *atom : targets()) {
        setHidden(*atom, endsHidden());
        plat::View *view = atom->getOwnView();
        if (view && attrib().animationMajorType == Disappears)
            removeFrom(*view); // the last picture would keep the widget out of sight when something else shows it
    }
    targetsDidEnd();
    // Stays last, since it starts what follows: the targets must have their final state by then.
    finishAndChain();
}

std::function<void()> TargetAnimation::duringThisPlay(std::function<void()> call)
{
    return [this, self = weak_from_this(), play = m_nPlay, call = std::move(call)] {
        // Locked before m_nPlay is read, and held so that the animation outlives the call. A call
        // wrapped in play 4 finds 5 after stop() and does nothing.
        const auto stay = self.lock();
        if (stay && play == m_nPlay && !isAnimationExit())
            call();
    };
}

void TargetAnimation::after(double seconds, std::function<void()> call)
{
    m_calls.after(seconds, duringThisPlay(std::move(call)));
}
