#pragma once

#include "engine/animation/LayerAnimation.h"
#include "engine/animation/motion/SizeAnimationAttrib.h"

// A widget grows or shrinks, each time from the size that the run before left.
class SizeAnimation : public LayerAnimation
{
public:
    explicit SizeAnimation(std::shared_ptr<SizeAnimationAttrib> attrib);

    enum Direction { Width, Height, Both };

protected:
    void makeMotion(plat::Animation &motion, plat::View &view) override;
    void jumpToEnd(plat::View &view) override;
    void animationEndProcess() override;

private:
    double shownScale(const plat::View &view) const;
};
