#pragma once

#include "engine/animation/AnimationManager.h"

// The short attention effects that widgets of book pages have of their own. On a form that is no book page it runs the
// form's animations that start when it opens. It leaves out what hidden widgets would start.
class EmphasisAnimationManager : public AnimationManager
{
public:
    using AnimationManager::AnimationManager;

    void initMakeAnimation(); // from the records of the form's widgets

    void playWithTriggerAtom(CAtom *atom); // whatever the trigger detail
    void playWithTriggerAtom(CAtom *atom, int triggerDetail) override;
    void playWithTriggerDetailType(int triggerDetail) override;
    void stopAnimation(CAtom *targetAtom, bool pause = true);
};
