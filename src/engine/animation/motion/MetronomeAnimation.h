#pragma once

#include "engine/animation/LayerAnimation.h"
#include "engine/animation/motion/MetronomeAnimationAttrib.h"

// A widget swings to and fro about a pivot. Later animations turn it about that pivot too.
class MetronomeAnimation : public LayerAnimation
{
public:
    explicit MetronomeAnimation(std::shared_ptr<MetronomeAnimationAttrib> attrib);

protected:
    void makeMotion(plat::Animation &motion, plat::View &view) override;
};
