#pragma once

#include "engine/animation/AnimationBase.h"
#include "engine/animation/sound/SoundTTSSynthesizer.h"

#include <optional>

// Speaks the text of its target. It also speaks the text that is attached to an animation of another kind.
class SoundTTSAnimation : public AnimationBase
{
public:
    using AnimationBase::AnimationBase;
    ~SoundTTSAnimation() override;
    static std::shared_ptr<SoundTTSAnimation> companionOf(const AnimationBaseAttrib &owner); // for its attached text

    void didFinishSpeechUtterance(); // one run has been spoken

    void play() override;
    void playTTS() override;
    void stop() override;

private:
    void makeAnimationUnit();
    void makeTTSAnimationUnit();
    void makeUtterance(const QString &text);
    int storedRuns() const;
    int runsOr(int stored) const;
    void runAnimation();

    std::shared_ptr<SoundTTSSynthesizer> m_pSynthesizer = SoundTTSSynthesizer::sharedTTS();
    std::optional<plat::Speech::Words> m_utterance; // made once: later changes of text and settings don't count
    int m_nReplayCnt = 0;                           // runs still to speak; 0: without end
};
