/*
 * Builds a path from the record's points and moves a view along it, turning the view too if the
 * record says so. The angle that paths have added is kept as a property of the view: takeOver()
 * adds to it, jumpToEnd() sets it, and makeMotion() takes it off before the next turning path. At
 * the end the views are put at the last point, or at the first if the record is reversed.
 */
#include "engine/animation/motion/CustomPathAnimation.h"

#include <cmath>

namespace {

// The angle by which paths have turned a view is noted at the view: the next path begins without it.
constexpr char turnedByPath[] = "turnedByPath";

// A curve takes three points; those that are left over are joined by lines.
QPainterPath lineThrough(const QList<QPoint> &points, bool isSmooth)
{
    // There must be at least one point; makeMotion() returns early on an empty list.
    QPainterPath line(points.first());
    for (qsizetype i = 1; i < points.size(); ++i) {
        // Of six smooth points, the first is the start, the next three make a curve, and the last
        // two are joined by lines.
        if (isSmooth && i + 2 < points.size()) {
            line.cubicTo(points[i], points[i + 1], points[i + 2]);
            i += 2;
        } else {
            line.lineTo(points[i]);
        }
    }
    return line;
}

// The angle of the last stretch in radians: from (10, 0) to (10, 10) it is half of pi.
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
    // Qt counts a path that has only its starting point as empty, so a single point holds the view
    // in place instead.
    if (motion.path.isEmpty()) {
        motion.from = motion.to = path.pointCollection.first() + offsetInGroup(view);
    } else if (path.bRotate) {
        motion.turnsAlongPath = true;
        plat::Pose pose = view.state().pose;
        // Only the angle noted from paths is taken off; a turn that the view has for another
        // reason stays.
        pose.turnZ -= view.property(turnedByPath).toDouble();
        view.setPose(pose);
        view.setProperty(turnedByPath, 0.0);
    }
}

void CustomPathAnimation::animationDidRun()
{
    fade(record<CustomPathAnimationAttrib>());
    // Twice the speed value, to match the duration that makeMotion() doubles.
    playPerception(record<CustomPathAnimationAttrib>(), 2 * attrib().nAnimationSpeed);
}

void CustomPathAnimation::takeOver(plat::View &view)
{
    // The difference is what the base class has added: a turn of 0.5 before and 2.0 after adds 1.5
    // to the note.
    const double before = view.state().pose.turnZ;
    PathAnimation::takeOver(view);
    view.setProperty(turnedByPath, view.property(turnedByPath).toDouble() + view.state().pose.turnZ - before);
}

void CustomPathAnimation::jumpToEnd(plat::View &view)
{
    const auto &path = record<CustomPathAnimationAttrib>();
    const double angle = path.bRotate ? lastDirection(path.pointCollection) : 0;
    view.setPose({.turnZ = angle});
    // The pose was replaced, not added to, so the note is replaced as well.
    view.setProperty(turnedByPath, angle);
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
    if (path.pointCollection.isEmpty())
        return;
    const QPoint end = path.bReverse ? path.pointCollection.first() : path.pointCollection.last();
    for (plat::View *view : targetViews()) {
        takeOver(*view);
        moveTo(*view, end + offsetInGroup(*view));
    }
    if (plat::View *view = primaryView())
        moveTo(*view, end);
}
