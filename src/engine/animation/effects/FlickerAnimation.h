#pragma once

#include "engine/animation/LayerAnimation.h"

// A widget fades in with each run, so that it flickers when there are several.
class FlickerAnimation : public LayerAnimation
{
public:
    explicit FlickerAnimation(std::shared_ptr<AnimationBaseAttrib> attrib);

    void setAppearance(bool appears) { m_bAppearance = appears; } // false: fades out

protected:
    void makeMotion(plat::Animation &motion, plat::View &view) override;

private:
    bool m_bAppearance = true;
};
