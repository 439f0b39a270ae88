#pragma once

#include "engine/animation/TargetAnimation.h"
#include "engine/roles/TextEffects.h"

// The kinds that leave the work to the widget that holds the text. On other widgets they never start, and they cannot
// be paused.
class TextAnimation : public TargetAnimation
{
public:
    void play() override;
    void stop() override;

protected:
    TextAnimation(std::shared_ptr<AnimationBaseAttrib> attrib, const char *logPrefix);

    virtual void playEffect(TextEffects &text, const TextEffects::Run &run) const = 0;
    virtual void stopEffect(TextEffects &text) const = 0;

    void runAnimation() override;

private:
    TextEffects *holder() const;

    const QString m_strLogPrefix;
    bool m_bPlayed = false;
    bool m_bAnimate = false; // the holder has started and not reported its end
};
