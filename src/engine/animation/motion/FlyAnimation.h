#pragma once

#include "engine/animation/LayerAnimation.h"
#include "engine/animation/motion/FlyAnimationAttrib.h"

// A widget flies in from one of eight directions, or out towards one, and may fade on its way.
class FlyAnimation : public LayerAnimation
{
public:
    explicit FlyAnimation(std::shared_ptr<FlyAnimationAttrib> attrib);

protected:
    void makeMotion(plat::Animation &motion, plat::View &view) override;
    void animationDidStart() override;
    bool endsHidden() const override;

private:
    QPointF offset(const plat::View &view) const; // from its place to the far end of the flight
};
