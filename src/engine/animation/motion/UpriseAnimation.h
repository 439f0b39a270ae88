#pragma once

#include "engine/animation/LayerAnimation.h"

// A widget rises to its place from far below the page.
class UpriseAnimation : public LayerAnimation
{
public:
    explicit UpriseAnimation(std::shared_ptr<AnimationBaseAttrib> attrib);

protected:
    void makeMotion(plat::Animation &motion, plat::View &view) override;
};
