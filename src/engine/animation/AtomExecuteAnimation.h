#pragma once

#include "engine/animation/AnimationBase.h"

class AtomExecuteAnimationAttrib;

// Has widgets do their own job, each when the one before has reported its end. It has no sound effect, and no other
// animation follows it. A series that has begun runs on after stop(), until the form stops its animations for good.
class AtomExecuteAnimation : public AnimationBase
{
public:
    explicit AtomExecuteAnimation(std::shared_ptr<AtomExecuteAnimationAttrib> attrib);

    void play() override;

private:
    void playAtomExecute(); // from the first widget
    void beginPass();
    void actionAtomExecute(); // the next widget, the next pass or the end
    void execute(CAtom *atom);

    const AtomExecuteAnimationAttrib &m_record;
    QList<WeakPointer<CAtom>> m_listExecuteAtom; // still to run in this pass
    int m_nRepeatCount = 0;                      // passes still to begin
    int m_nStep = 0;                             // tells the awaited report from those of earlier starts
    bool m_bAwaitsReport = false;
    bool m_bAdvancing = false;
};
