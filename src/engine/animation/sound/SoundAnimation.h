#pragma once

#include "engine/animation/AnimationBase.h"
#include "engine/roles/AnimationVoice.h"

// Plays the recording of the voice widget that is its target, or reads aloud the text that this widget names.
class SoundAnimation : public AnimationBase
{
public:
    explicit SoundAnimation(std::shared_ptr<AnimationBaseAttrib> attrib);
    ~SoundAnimation() override;

    void play() override;
    void stop() override;
    void pause() override;
    void resume() override;

private:
    void readAloud(const QString &atomName); // reports no end
    void makeAnimationUnit(const AnimationVoice::Source &source);

    std::unique_ptr<plat::Sound> m_pPlayer;
    std::shared_ptr<AnimationBase> m_pTts;
};
