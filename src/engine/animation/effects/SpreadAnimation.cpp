/*
 * Wipes a widget by sliding its mask, along X for left and right, along Y for top and bottom. An
 * appearing widget ends with the mask at its middle; otherwise the mask starts there and slides
 * off.
 */
#include "engine/animation/effects/SpreadAnimation.h"

#include <cmath>

namespace {

enum Edge { Left, Top, Right, Bottom };

} // namespace

SpreadAnimation::SpreadAnimation(std::shared_ptr<SpreadAnimationAttrib> attrib)
    : MaskAnimation(std::move(attrib), "SpreadAnimation", "Spread")
{}

void SpreadAnimation::makeMotion(plat::Animation &motion, plat::View &view)
{
    const int edge = record<SpreadAnimationAttrib>().nSpreadDirection;
    if (edge < Left || edge > Bottom)
        return; // only the time passes
    const bool isAcross = edge == Left || edge == Right;
    const double length = isAcross ? view.bounds().width() : view.bounds().height();
    // For a length of 100 the mask's middle is at 50 when it covers the view, at -50 just before
    // it and at 150 just beyond it.
    const double middle = std::trunc(length / 2), before = -middle, beyond = std::trunc(3 * length / 2);
    const bool isForward = edge == Left || edge == Top;
    motion.key = isAcross ? plat::Key::PositionX : plat::Key::PositionY;
    if (attrib().animationMajorType == Appears) {
        motion.from = isForward ? before : beyond;
        motion.to = middle;
    } else {
        motion.from = middle;
        motion.to = isForward ? beyond : before;
    }
}
