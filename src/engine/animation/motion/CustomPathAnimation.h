#pragma once

#include "engine/animation/motion/CustomPathAnimationAttrib.h"
#include "engine/animation/motion/PathAnimation.h"

// A widget moves along a drawn line, in twice the time that its record names, and stays where the line has led it.
class CustomPathAnimation : public PathAnimation
{
public:
    explicit CustomPathAnimation(std::shared_ptr<CustomPathAnimationAttrib> attrib);

protected:
    void makeMotion(plat::Animation &motion, plat::View &view) override;
    void animationDidRun() override;
    void takeOver(plat::View &view) override;
    void jumpToEnd(plat::View &view) override;
    void playSound() override;
    void targetsDidEnd() override;
};
