/*
 * Turns a view's state into the flat matrix that leads to its parent, and hands animation blocks
 * on to Motions.
 */
#include "platform/view/Motion.h"

#include "platform/view/Motions.h"

#include <cmath>

namespace plat {

QTransform State::plane() const
{
    const QPointF place(position.x() + pose.x, position.y() + pose.y);
    const double left = bounds.x() + anchor.x() * bounds.width(), top = bounds.y() + anchor.y() * bounds.height();
    // The anchor must land on `place`: with a width of 100 from 0, an anchor of 0.5, a scale of 2
    // and a place of 200, the shift is 200 - 50 * 2 = 100.
    if (!pose.turnX && !pose.turnY && !pose.turnZ)
        return {pose.scaleX, 0, 0, pose.scaleY, place.x() - left * pose.scaleX, place.y() - top * pose.scaleY};

    const double cx = std::cos(pose.turnX), sx = std::sin(pose.turnX);
    const double cy = std::cos(pose.turnY), sy = std::sin(pose.turnY);
    const double cz = std::cos(pose.turnZ), sz = std::sin(pose.turnZ);
    // The turns about x, y and z multiplied out, with the z part dropped.
    const QTransform turned(cz * cy * pose.scaleX, sz * cy * pose.scaleX, (cz * sy * sx - sz * cx) * pose.scaleY,
                            (sz * sy * sx + cz * cx) * pose.scaleY, place.x(), place.y());
    return QTransform::fromTranslate(-left, -top) * turned;
}

QRectF State::frame() const
{
    return plane().mapRect(bounds);
}

void animate(const Block &block, const std::function<void()> &changes, std::function<void(bool)> done)
{
    Motions::runBlock(block, changes, std::move(done));
}

void withoutAnimation(const std::function<void()> &changes)
{
    Motions::runStill(changes);
}

} // namespace plat
