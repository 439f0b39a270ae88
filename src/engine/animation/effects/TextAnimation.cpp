/*
 * Hands the play over to the target atom if that atom offers TextEffects, and ends the animation
 * when the effect reports its stop. Subclasses choose which effect is started and stopped.
 */
#include "engine/animation/effects/TextAnimation.h"

#include "foundation/io/VxLog.h"

TextAnimation::TextAnimation(std::shared_ptr<AnimationBaseAttrib> attrib, const char *logPrefix)
    : TargetAnimation(std::move(attrib)), m_strLogPrefix(logPrefix)
{}

void TextAnimation::play()
{
    VxLog::info(m_strLogPrefix + " : play");
    TargetAnimation::play();
}

void TextAnimation::stop()
{
    TargetAnimation::stop();
    if (m_bPlayed && holder()) // the effect that runs there may be another animation's
        stopEffect(*holder());
}

void TextAnimation::runAnimation()
{
    TextEffects *text = holder();
    if (!text)
        return;
    // The flag is still set if an earlier effect has started and not reported its end.
    if (m_bAnimate)
        stopEffect(*text);
    m_bPlayed = true;
    TextEffects::Run run;
    // Where the letters are labels, this is the wait between two typed letters, or the time in
    // which one letter of a wave rises.
    run.speed = attrib().nAnimationSpeed / 5 / 1000;
    run.delayTime = beginTime();
    run.runCount = runCount();
    run.animationWillStart = duringThisPlay([this] {
        showTargets();
        m_bAnimate = true;
    });
    run.animationWillStop = duringThisPlay([this] {
        m_bAnimate = false;
        animationEndProcess();
    });
    playEffect(*text, run);
}

TextEffects *TextAnimation::holder() const
{
    return dynamic_cast<TextEffects *>(attrib().pTargetAtom);
}
