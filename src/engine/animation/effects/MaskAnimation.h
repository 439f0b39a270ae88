#pragma once

#include "engine/animation/LayerAnimation.h"

// The kinds that uncover or cover a widget. Their motion is that of a mask, which at rest lets the whole widget show.
class MaskAnimation : public LayerAnimation
{
public:
    void stop() override;

protected:
    using LayerAnimation::LayerAnimation;

    plat::View &animatedView(plat::View &view) override;
    void targetsDidEnd() override;
    void removeFrom(plat::View &view) override;

private:
    void uncover();
};
