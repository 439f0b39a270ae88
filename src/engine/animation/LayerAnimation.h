#pragma once

#include "engine/animation/TargetAnimation.h"
#include "platform/view/View.h"

// The life of all kinds that move, turn, scale, wipe or fade the views of widgets. A kind says in makeMotion() what
// happens to one view. The last picture of a motion stays until the animation is stopped or played again, unless the
// widget has left; the view's own look is not changed by it, and its own place only by a drawn path.
class LayerAnimation : public TargetAnimation
{
public:
    void stop() override; // size, angle and flight stay as they are at this moment
    void pause() override;
    void resume() override;

protected:
    enum class Reach { GroupMembers, OneWidget }; // what moves when the target is a group of widgets

    LayerAnimation(std::shared_ptr<AnimationBaseAttrib> attrib, const char *name, const char *logPrefix,
                   Reach reach = Reach::GroupMembers);

    // The motion comes with the record's times and runs, and keeps its end.
    virtual void makeMotion(plat::Animation &motion, plat::View &view) = 0;
    virtual plat::View &animatedView(plat::View &view) { return view; }
    virtual void animationDidRun() {}        // the motions are on their views and wait for the begin time
    virtual void animationDidStart() {}      // the begin time is over
    virtual void jumpToEnd(plat::View &) {}  // in place of the motion when the speed is 0
    virtual void takeOver(plat::View &view); // a motion stops: the view keeps its size, angle and flight
    virtual QString zeroSpeedLogLine() const;

    void runAnimation() override;
    void runZeroSpeedAnimation() override;
    void removeFrom(plat::View &view) override;
    QList<CAtom *> targets() const override;

    QString key() const; // of the motion on its view
    QList<plat::View *> targetViews() const;
    plat::View *primaryView() const; // of the record's target, be it a group; nullptr: it has none
    // Plays a second motion on the same widgets, with the times of this record. It has no sound and no end of its own,
    // and stops with this one.
    template <class Kind, class Record> void playHelper(const std::function<void(Kind &, Record &)> &prepare)
    {
        const auto record = std::make_shared<Record>();
        const auto helper = std::make_shared<Kind>(record);
        adopt(helper);
        prepare(*helper, *record);
        helper->play();
    }

private:
    enum class Phase { Waiting, Running, Ended };

    void adopt(const std::shared_ptr<LayerAnimation> &helper);
    void motionStarted();
    void motionEnded();

    const QString m_strName;
    const QString m_strLogPrefix;
    const Reach m_reach;
    QList<QPointer<plat::View>> m_animatedViews; // the views of the targets, or their masks
    Phase m_phase = Phase::Ended;
    std::shared_ptr<LayerAnimation> m_pHelper;
};
