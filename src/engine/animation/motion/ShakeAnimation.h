/*
 * Declares a shake that goes from the widget's shown place to four corners, and back after each.
 */
#pragma once

#include "engine/animation/LayerAnimation.h"
#include "engine/animation/motion/ShakeAnimationAttrib.h"

// A widget jitters about its place.
class ShakeAnimation : public LayerAnimation
{
public:
    explicit ShakeAnimation(std::shared_ptr<ShakeAnimationAttrib> attrib);

protected:
    void makeMotion(plat::Animation &motion, plat::View &view) override;
};
