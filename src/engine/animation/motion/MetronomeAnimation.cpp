/*
 * Swings a view from a start angle through a sweep and back, about one of nine pivots.
 */
#include "engine/animation/motion/MetronomeAnimation.h"

#include <QtMath>

namespace {

// Moves the pivot, and leaves the view where it is drawn.
void setPivot(plat::View &view, QPointF anchor)
{
    plat::State moved = view.state();
    moved.anchor = anchor;
    // A new anchor alone would move the drawn frame, so the shift is measured on a copy and taken
    // off the position.
    const QPointF shift = moved.frame().topLeft() - view.frame().topLeft();
    view.setAnchor(anchor);
    view.setPosition(moved.position - shift);
}

} // namespace

MetronomeAnimation::MetronomeAnimation(std::shared_ptr<MetronomeAnimationAttrib> attrib)
    : LayerAnimation(std::move(attrib), "MetronomeAnimation", "Metronome")
{}

void MetronomeAnimation::makeMotion(plat::Animation &motion, plat::View &view)
{
    const auto &swing = record<MetronomeAnimationAttrib>();
    const double from = swing.m_FromAngle, sweep = swing.m_ToAngle;
    // From 30 with a sweep of 90 it swings to -60 backward, else to 120.
    const bool isBackward = swing.m_ClockDirection != 0 && from >= 0;
    motion.key = plat::Key::TurnZ;
    motion.from = qDegreesToRadians(from);
    motion.to = qDegreesToRadians(isBackward ? from - sweep : from + sweep);
    motion.reverses = true;
    motion.keep = plat::Keep::StartAndEnd;
    // The remainder gives the column, the quotient the row: 5 becomes (1, 0.5), the middle of the
    // right edge.
    if (swing.m_Direction >= 0 && swing.m_Direction <= 8)
        setPivot(view, {swing.m_Direction % 3 * 0.5, swing.m_Direction / 3 * 0.5});
}
