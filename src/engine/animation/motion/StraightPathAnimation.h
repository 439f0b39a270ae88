#pragma once

#include "engine/animation/motion/PathAnimation.h"
#include "engine/animation/motion/StraightPathAnimationAttrib.h"

// A widget moves along a straight line. When the animation is stopped, it is back where it stood before, also after the
// end.
class StraightPathAnimation : public PathAnimation
{
public:
    explicit StraightPathAnimation(std::shared_ptr<StraightPathAnimationAttrib> attrib);

    void stop() override;

protected:
    void makeMotion(plat::Animation &motion, plat::View &view) override;
    void animationDidRun() override;
    void animationDidStart() override;
    void jumpToEnd(plat::View &view) override;
    void targetsDidEnd() override;

private:
    void goBack();
    QPointF shift() const; // from where the form places the widget to where it stands

    QPointF m_way, m_shift; // by which the last run has led it, and its shift there
};
