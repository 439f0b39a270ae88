/*
 * Moves a view between its own place and a point away from it, which offset() works out from the
 * record's direction and position. An appearing widget comes from that point, any other flies to
 * it. If the record asks for a fade, a FlickerAnimation helper is played as well, and endsHidden()
 * takes that fade into account.
 */
#include "engine/animation/motion/FlyAnimation.h"

#include "engine/animation/effects/FlickerAnimation.h"
#include "engine/document/FrameAttrib.h"
#include "engine/document/VudirERer.h"

namespace {

// Below, left, right, above, and the corners.
constexpr QPointF directions[] = {{0, 1}, {-1, 0}, {1, 0}, {0, -1}, {-1, 1}, {1, 1}, {-1, -1}, {1, -1}};

VxSize pageSize(const CAtom *atom)
{
    // An absent atom, document or frame leads to a default size.
    const VudirERer *document = atom ? atom->getDocument() : nullptr;
    const FrameAttrib *frame = document ? document->getFrameAttrib() : nullptr;
    return frame ? frame->getFrameSize() : VxSize();
}

// The way along one axis, until the widget is just beyond the edge of the page.
double wayOut(double direction, double firstEdge, double lastEdge, double pageLength)
{
    if (direction == 0)
        return 0;
    // On a page 800 wide, a widget that reaches from 100 to 300 moves by -300 to leave on the
    // left, or by 700 to leave on the right.
    return direction < 0 ? -lastEdge : pageLength - firstEdge;
}

} // namespace

FlyAnimation::FlyAnimation(std::shared_ptr<FlyAnimationAttrib> attrib)
    : LayerAnimation(std::move(attrib), "FlyAnimation", "Fly")
{}

void FlyAnimation::makeMotion(plat::Animation &motion, plat::View &view)
{
    const bool isComing = attrib().animationMajorType == Appears;
    const QPointF away = offset(view);
    motion.key = plat::Key::Move;
    motion.curve = plat::Curve::EaseInOut;
    // A leaving widget starts from the shift it has now, so it does not jump back first.
    motion.from = isComing ? away : QPointF(view.state().pose.x, view.state().pose.y);
    motion.to = isComing ? QPointF() : away;
}

void FlyAnimation::animationDidStart()
{
    if (!record<FlyAnimationAttrib>().bFadeInOut)
        return;
    playHelper<FlickerAnimation, AnimationBaseAttrib>([this](FlickerAnimation &fadeInOut, AnimationBaseAttrib &record) {
        record.nBeginTime = 0;
        fadeInOut.setAppearance(attrib().animationMajorType == Appears);
    });
}

bool FlyAnimation::endsHidden() const
{
    // A fade out counts as hiding only with a speed value above 0; otherwise the base class
    // decides.
    const bool fadesOut = record<FlyAnimationAttrib>().bFadeInOut && attrib().animationMajorType != Appears &&
                          attrib().nAnimationSpeed > 0;
    return fadesOut || LayerAnimation::endsHidden();
}

QPointF FlyAnimation::offset(const plat::View &view) const
{
    const auto &fly = record<FlyAnimationAttrib>();
    // A direction that is not in the table gives no offset at all.
    if (fly.nFlyDirection < 0 || fly.nFlyDirection >= int(std::size(directions)))
        return {};
    const QPointF direction = directions[fly.nFlyDirection];
    // Any other position is itself the distance: direction 4 with position 50 gives (-50, 50).
    // Along a diagonal both axes get the full distance.
    if (fly.nFlyPosition != FlyAnimationAttrib::Outside && fly.nFlyPosition != FlyAnimationAttrib::HalfWay)
        return direction * fly.nFlyPosition;

    // The flight begins at the widget's own place, even if an earlier one was stopped on the way.
    const QRectF frame = view.frame().translated(-view.state().pose.x, -view.state().pose.y);
    const VxSize page = pageSize(fly.pTargetAtom);
    const QPointF outside(wayOut(direction.x(), frame.left(), frame.right(), page.Width()),
                          wayOut(direction.y(), frame.top(), frame.bottom(), page.Height()));
    // Half way shortens both axes alike, so (-300, 0) becomes (-150, 0).
    return fly.nFlyPosition == FlyAnimationAttrib::HalfWay ? outside / 2 : outside;
}
