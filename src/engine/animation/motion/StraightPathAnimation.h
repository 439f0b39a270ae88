#pragma once

#include "engine/animation/motion/PathAnimation.h"
#include "engine/animation/motion/StraightPathAnimationAttrib.h"

// A widget moves along a straight line. Its own place stays, so it is back there when the animation is stopped.
class StraightPathAnimation : public PathAnimation
{
public:
    explicit StraightPathAnimation(std::shared_ptr<StraightPathAnimationAttrib> attrib);

protected:
    void makeMotion(plat::Animation &motion, plat::View &view) override;
    void animationDidRun() override;
    void animationDidStart() override;
    void jumpToEnd(plat::View &view) override;
};
