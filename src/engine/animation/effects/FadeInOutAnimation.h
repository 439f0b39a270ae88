#pragma once

#include "engine/animation/LayerAnimation.h"
#include "engine/animation/effects/FadeInOutAnimationAttrib.h"

// A widget fades in or out. The animation ends when its sound has ended too.
class FadeInOutAnimation : public LayerAnimation
{
public:
    explicit FadeInOutAnimation(std::shared_ptr<FadeInOutAnimationAttrib> attrib);

protected:
    void makeMotion(plat::Animation &motion, plat::View &view) override;
    void removeFrom(plat::View &view) override;
    QString zeroSpeedLogLine() const override;
    void animationEndProcess() override;
    void targetsDidEnd() override;
};
