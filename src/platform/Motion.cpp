/*
 * State::frame() finds the upright box around the transformed bounds; the animation functions log
 * their name and do not run the functions they are given.
 */
#include "platform/Motion.h"

#include "platform/NotBuilt.h"

#include <QTransform>

namespace plat {

QRectF State::frame() const
{
    // QTransform applies the last call first: the anchor moves to the origin, then come scale,
    // turns and position. Bounds of 100 x 50 with the anchor at 0.5, 0.5, scale 2 and position
    // 200, 100 give 200 x 100 at 100, 50.
    QTransform plane;
    plane.translate(position.x() + pose.x, position.y() + pose.y);
    plane.rotateRadians(pose.turnZ, Qt::ZAxis);
    plane.rotateRadians(pose.turnY, Qt::YAxis);
    plane.rotateRadians(pose.turnX, Qt::XAxis);
    plane.scale(pose.scaleX, pose.scaleY);
    plane.translate(-bounds.x() - anchor.x() * bounds.width(), -bounds.y() - anchor.y() * bounds.height());
    return plane.mapRect(bounds);
}

void animate(const Block &, const std::function<void()> &, std::function<void(bool)>)
{
    notBuilt("animate");
}

void withoutAnimation(const std::function<void()> &)
{
    notBuilt("withoutAnimation");
}

} // namespace plat
