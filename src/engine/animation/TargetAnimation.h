#pragma once

#include "engine/animation/AnimationBase.h"

#include <QList>

// An animation that is seen on widgets: it shows them when it starts, and leaves them shown or hidden at its end. With a
// speed of 0 it goes straight to that end.
class TargetAnimation : public AnimationBase
{
public:
    using AnimationBase::AnimationBase;

    void play() override;
    void stop() override;

protected:
    static constexpr int Appears = 0, Disappears = 2; // major types

    template <class Record> const Record &record() const { return static_cast<const Record &>(attrib()); }
    double beginTime() const { return qMax(0, attrib().nBeginTime); } // seconds
    int runCount() const;                                             // 0: without end

    virtual void playSound() { AnimationBase::play(); }
    virtual void runAnimation() = 0;
    virtual void runZeroSpeedAnimation() { animationEndProcess(); }
    virtual QList<CAtom *> targets() const; // without widgets that have gone
    virtual bool endsHidden() const;

    void showTargets();                      // when it starts
    virtual void animationEndProcess();      // hides or shows the targets, raises the events, starts what follows
    virtual void targetsDidEnd() {}          // called before the events
    virtual void removeFrom(plat::View &) {} // takes away the last picture that stays

    // Wraps a call for others to keep: it does nothing once the animation was stopped or played anew, or has gone.
    std::function<void()> duringThisPlay(std::function<void()> call);
    void after(double seconds, std::function<void()> call); // within this play only

private:
    void setHidden(const CAtom &atom, bool hidden) const;

    unsigned m_nPlay = 0;
};
