/*
 * Puts a motion on the view of each target that has one, and turns their reports into a single
 * start and a single end. runAnimation() fills in times and runs, makeMotion() adds what happens,
 * and the reports move m_phase from Waiting over Running to Ended. stop() takes the motions off
 * and keeps the pose they had reached. A helper gets the same times and is stopped along with its
 * owner.
 */
#include "engine/animation/LayerAnimation.h"

#include "foundation/io/VxLog.h"

LayerAnimation::LayerAnimation(std::shared_ptr<AnimationBaseAttrib> attrib, const char *name, const char *logPrefix,
                               Reach reach)
    : TargetAnimation(std::move(attrib)), m_strName(name), m_strLogPrefix(logPrefix), m_reach(reach)
{}

void LayerAnimation::stop()
{
    // Comes first, since it changes the play number: reports that arrive while the motions are
    // taken off then do nothing.
    TargetAnimation::stop();
    if (m_pHelper)
        m_pHelper->stop();
    // The member is emptied before the loop, so a second stop() takes nothing over.
    for (plat::View *view : std::exchange(m_animatedViews, {})) {
        if (view)
            takeOver(*view);
    }
    resume(); // in a paused view nothing would ever move again
}

void LayerAnimation::pause()
{
    for (plat::View *view : targetViews())
        view->pause();
}

void LayerAnimation::resume()
{
    for (plat::View *view : targetViews())
        view->resume();
}

// Takes over only what this motion changes: other motions on the view go on adding their part.
void LayerAnimation::takeOver(plat::View &view)
{
    // A motion that shows scaleX 1.5 over an own 1 gives 1.5 with and 1 without, so 1.5 becomes
    // the view's own. If another motion holds x at 40, both are 40 and the own x stays.
    const plat::Pose with = view.shown().pose;
    view.stop(key());
    const plat::Pose without = view.shown().pose;
    plat::Pose own = view.state().pose;
    using Part = double plat::Pose::*;
    for (const Part part :
         {Part(&plat::Pose::scaleX), Part(&plat::Pose::scaleY), Part(&plat::Pose::turnX), Part(&plat::Pose::turnY),
          Part(&plat::Pose::turnZ), Part(&plat::Pose::x), Part(&plat::Pose::y), Part(&plat::Pose::z)}) {
        if (with.*part != without.*part)
            own.*part = with.*part;
    }
    view.setPose(own);
}

QString LayerAnimation::zeroSpeedLogLine() const
{
    return m_strLogPrefix + " : runZeroSpeedAnimation";
}

void LayerAnimation::runAnimation()
{
    initAnimationArray();
    m_animatedViews.clear();
    // Views left paused by pause() would hold the new motion still.
    resume();
    m_phase = Phase::Waiting;
    VxLog::info(m_strLogPrefix + " : makeAnimationUnit");
    for (plat::View *view : targetViews()) {
        plat::Animation motion;
        motion.duration = attrib().nAnimationSpeed / 1000;
        motion.delay = beginTime();
        motion.count = runCount();
        motion.reverses = attrib().bReverse;
        motion.keep = plat::Keep::End;
        motion.onStart = duringThisPlay([this] { motionStarted(); });
        motion.onEnd = duringThisPlay([this] { motionEnded(); });
        makeMotion(motion, *view);
        // animatedView() may give another view than the target's, so stop() needs the one that got
        // the motion.
        m_animatedViews.append(&animatedView(*view));
        m_animatedViews.last()->animate(key(), std::move(motion));
    }
    animationDidRun();
    VxLog::info(m_strLogPrefix + " : runAnimation");
}

void LayerAnimation::runZeroSpeedAnimation()
{
    initAnimationArray();
    if (!attrib().bReverse) { // forth and back leads nowhere
        for (plat::View *view : targetViews())
            jumpToEnd(*view);
    }
    animationEndProcess();
    VxLog::info(zeroSpeedLogLine());
}

void LayerAnimation::removeFrom(plat::View &view)
{
    view.stop(key());
    if (m_pHelper)
        m_pHelper->removeFrom(view);
}

QList<CAtom *> LayerAnimation::targets() const
{
    if (m_reach == Reach::OneWidget)
        return TargetAnimation::targets();
    QList<CAtom *> atoms;
    for (CAtom *atom : arrayAnimationTragets()) {
        if (atom)
            atoms.append(atom);
    }
    return atoms;
}

// Animations at different places of the list don't replace each other on a view.
QString LayerAnimation::key() const
{
    // Starting, taking over and removing must agree on the key, so the index may not change while
    // a motion is on a view.
    return m_strName + QString::number(attrib().nIndex);
}

QList<plat::View *> LayerAnimation::targetViews() const
{
    QList<plat::View *> views;
    for (const CAtom *atom : targets()) {
        if (plat::View *view = atom->getOwnView())
            views.append(view);
    }
    return views;
}

plat::View *LayerAnimation::primaryView() const
{
    return attrib().pTargetAtom ? attrib().pTargetAtom->getOwnView() : nullptr;
}

void LayerAnimation::adopt(const std::shared_ptr<LayerAnimation> &helper)
{
    m_pHelper = helper;
    adoptHelper(helper);
    AnimationBaseAttrib &record = helper->attrib();
    // playHelper() calls prepare() after this, so a kind can still change these values.
    record.nAnimationSpeed = attrib().nAnimationSpeed;
    record.nBeginTime = attrib().nBeginTime;
    record.nPlayCount = attrib().nPlayCount;
    record.bReverse = attrib().bReverse;
}

// Each member of a group reports its start and its end. The first report counts for all.

void LayerAnimation::motionStarted()
{
    // With three widgets the first report shows them all and the other two return here. If
    // isMakeFromAnimationUnit() holds, the phase stays Waiting, so motionEnded() does nothing
    // either.
    if (m_phase != Phase::Waiting || isMakeFromAnimationUnit())
        return;
    m_phase = Phase::Running;
    showTargets();
    animationDidStart();
}

void LayerAnimation::motionEnded()
{
    if (m_phase != Phase::Running || targetViews().isEmpty())
        return;
    m_phase = Phase::Ended;
    animationEndProcess();
}
