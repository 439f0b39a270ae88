#pragma once

#include "engine/animation/motion/CustomPathAnimationAttrib.h"
#include "engine/animation/motion/PathAnimation.h"

#include <QHash>
#include <QPointer>

// A widget moves along a drawn line, in twice the time that its record names, and stays at the last point.
class CustomPathAnimation : public PathAnimation
{
public:
    explicit CustomPathAnimation(std::shared_ptr<CustomPathAnimationAttrib> attrib);

    void stop() override;

protected:
    void makeMotion(plat::Animation &motion, plat::View &view) override;
    void animationDidRun() override;
    void jumpToEnd(plat::View &view) override;
    void playSound() override;
    void targetsDidEnd() override;

private:
    struct LeftTurn
    {
        QPointer<const plat::View> view;
        double angle = 0;
    };
    double &leftTurn(const plat::View *view); // the angle that stopped runs have left

    QHash<const plat::View *, LeftTurn> m_leftTurns;
};
