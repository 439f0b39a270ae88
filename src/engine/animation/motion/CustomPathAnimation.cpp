#include "engine/animation/motion/CustomPathAnimation.h"

#include <QPointer>

#include <cmath>

namespace {

// What paths have turned a widget that has left them.
struct LeftTurn
{
    QPointer<plat::View> view;
    double angle;
};
QList<LeftTurn> g_leftTurns;

// Or it would be added to the angle of the next path.
void undoTurns(plat::View &view)
{
    plat::Pose pose = view.state().pose;
    for (const LeftTurn &left : std::as_const(g_leftTurns)) {
        if (left.view == &view)
            pose.turnZ -= left.angle;
    }
    g_leftTurns.removeIf([&](const LeftTurn &left) { return !left.view || left.view == &view; });
    view.setPose(pose);
}

// A curve takes three points; those that are left over are joined by lines.
QPainterPath lineThrough(const QList<QPoint> &points, bool isSmooth)
{
    QPainterPath line(points.first());
    for (qsizetype i = 1; i < points.size(); ++i) {
        if (isSmooth && i + 2 < points.size()) {
            line.cubicTo(points[i], points[i + 1], points[i + 2]);
            i += 2;
        } else {
            line.lineTo(points[i]);
        }
    }
    return line;
}

double lastDirection(const QList<QPoint> &points)
{
    if (points.size() < 2)
        return 0;
    const QPointF way = QPointF(points.last()) - points[points.size() - 2];
    return std::atan2(way.y(), way.x());
}

} // namespace

CustomPathAnimation::CustomPathAnimation(std::shared_ptr<CustomPathAnimationAttrib> attrib)
    : PathAnimation(std::move(attrib), "CustomPathAnimation", "CustomPath")
{}

void CustomPathAnimation::makeMotion(plat::Animation &motion, plat::View &view)
{
    const auto &path = record<CustomPathAnimationAttrib>();
    motion.duration *= 2;
    motion.curve = plat::Curve::EaseInOut;
    if (path.pointCollection.isEmpty())
        return; // only the time passes
    motion.key = plat::Key::Position;
    motion.path = lineThrough(path.pointCollection, path.bSmoothMove).translated(offsetInGroup(view));
    if (motion.path.isEmpty()) {
        motion.from = motion.to = path.pointCollection.first() + offsetInGroup(view);
    } else if (path.bRotate) {
        motion.turnsAlongPath = true;
        undoTurns(view);
    }
}

void CustomPathAnimation::animationDidRun()
{
    fade(record<CustomPathAnimationAttrib>());
    playPerception(record<CustomPathAnimationAttrib>(), 2 * attrib().nAnimationSpeed);
}

void CustomPathAnimation::takeOver(plat::View &view)
{
    const double own = view.state().pose.turnZ;
    PathAnimation::takeOver(view);
    if (const double angle = view.state().pose.turnZ - own; angle != 0)
        g_leftTurns.append({&view, angle});
}

void CustomPathAnimation::jumpToEnd(plat::View &view)
{
    const auto &path = record<CustomPathAnimationAttrib>();
    undoTurns(view);
    view.setPose({.turnZ = path.bRotate ? lastDirection(path.pointCollection) : 0});
    g_leftTurns.append({&view, view.state().pose.turnZ});
    takeEndLook(view, path);
}

void CustomPathAnimation::playSound()
{
    after(attrib().nSoundBeginTime, [this] { PathAnimation::playSound(); });
}

// A group moves with its members, which keep their places in it.
void CustomPathAnimation::targetsDidEnd()
{
    const auto &path = record<CustomPathAnimationAttrib>();
    const QList<QPoint> &points = path.pointCollection;
    if (points.isEmpty())
        return;
    const QPoint end = path.bReverse ? points.first() : points.last();
    for (plat::View *view : targetViews()) {
        takeOver(*view);
        moveTo(*view, end + offsetInGroup(*view));
    }
    if (plat::View *view = primaryView())
        moveTo(*view, end);
}
