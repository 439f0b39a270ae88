#include "engine/animation/TargetAnimation.h"

#include "engine/animation/AnimationManager.h"
#include "engine/widget/Growth.h"
#include "platform/view/View.h"

namespace {

quint64 g_starts = 0;

} // namespace

void TargetAnimation::play()
{
    ++m_nPlay;
    m_nStart = 0;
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
    m_nStart = ++g_starts;
    for (const CAtom *atom : targets())
        setHidden(*atom, false);
}

void TargetAnimation::setHidden(const CAtom &atom, bool hidden) const
{
    if (Attrib *record = atom.getAttrib())
        record->setHidden(hidden);
    if (plat::View *view = atom.getOwnView()) {
        if (view->isHidden() && !hidden)
            clearDepartures(*view);
        view->redraw();
        view->setHidden(hidden);
    }
    if (!hidden)
        fitPane(atom);
}

// One that has faded or flown away would else stay out of sight when it comes back in another way.
void TargetAnimation::clearDepartures(plat::View &view) const
{
    if (!animationManager())
        return;
    for (const auto &other : animationManager()->aniList()) {
        if (other.get() != this && other->attrib().animationMajorType == Disappears)
            other->clearDeparture(view);
    }
}

bool TargetAnimation::cameBack(const CAtom &atom) const
{
    return animationManager() && std::ranges::any_of(animationManager()->aniList(), [&](const auto &other) {
               const auto *later = dynamic_cast<const TargetAnimation *>(other.get());
               return later && later->m_nStart > m_nStart && later->attrib().animationMajorType == Appears &&
                      later->targets().contains(&atom);
           });
}

void TargetAnimation::animationEndProcess()
{
    if (isMakeFromAnimationUnit())
        return;
    const bool hasStarted = m_nStart != 0; // without speed it starts only now
    if (!hasStarted)
        m_nStart = ++g_starts;
    for (const CAtom *atom : targets()) {
        // What a script has hidden meanwhile stays so, and what another animation has brought back stays there.
        const bool isHidden = hasStarted && atom->getAttrib() && atom->getAttrib()->isHidden();
        const bool isBack = cameBack(*atom);
        if (isBack && attrib().animationMajorType == Disappears && atom->getOwnView())
            clearDeparture(*atom->getOwnView());
        setHidden(*atom, isHidden || (endsHidden() && !isBack));
    }
    if (endsHidden())
        m_nStart = 0; // it has brought nothing back
    targetsDidEnd();
    finishAndChain();
}

std::function<void()> TargetAnimation::duringThisPlay(std::function<void()> call)
{
    return [this, self = weak_from_this(), play = m_nPlay, call = std::move(call)] {
        const auto stay = self.lock();
        if (stay && play == m_nPlay && !isAnimationExit())
            call();
    };
}

void TargetAnimation::after(double seconds, std::function<void()> call)
{
    m_calls.after(seconds, duringThisPlay(std::move(call)));
}
