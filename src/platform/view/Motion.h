#pragma once

#include <QColor>
#include <QPainterPath>
#include <QRectF>
#include <QTransform>

#include <functional>
#include <optional>

namespace plat {

// Scale first, then the turns about x, y and z in radians, then the move: kept apart, so that each can be animated.
struct Pose
{
    double scaleX = 1, scaleY = 1, turnX = 0, turnY = 0, turnZ = 0, x = 0, y = 0, z = 0;
};

// All of a view that can be animated.
struct State
{
    QRectF bounds;            // own coordinates; the origin scrolls the content
    QPointF position;         // of the anchor, in the parent's coordinates
    QPointF anchor{0.5, 0.5}; // the point that scaling and turning leave in place, as a share of the size
    Pose pose;
    double depth = 0; // order among siblings, before the order of adding
    double alpha = 1;
    QColor background = Qt::transparent;

    QTransform plane() const; // from own coordinates to the parent's, without perspective
    QRectF frame() const;     // the box around the view in its parent
};

enum class Key {
    Nothing,
    Alpha,
    Background,
    Position,
    PositionX,
    PositionY,
    Depth,
    Bounds,
    Pose,
    Move,
    Scale,
    ScaleX,
    ScaleY,
    TurnX,
    TurnY,
    TurnZ
};

enum class Curve { Linear, Ease, EaseIn, EaseOut, EaseInOut };

enum class Keep { Nothing, End, StartAndEnd }; // StartAndEnd also shows the first value during the delay

// A number, point, rectangle, colour or pose.
struct Value
{
    Value(double number) : part{number} {}
    Value(QPointF p) : part{p.x(), p.y()} {}
    Value(const QRectF &r) : part{r.x(), r.y(), r.width(), r.height()} {}
    Value(const QColor &c) : part{c.redF(), c.greenF(), c.blueF(), c.alphaF()} {}
    Value(const Pose &p) : part{p.scaleX, p.scaleY, p.turnX, p.turnY, p.turnZ, p.x, p.y, p.z} {}
    double part[8] = {};
};

struct Animation
{
    Key key = Key::Nothing;        // Nothing: only time passes
    std::optional<Value> from, to; // a missing one is the value that the view has of its own
    QPainterPath path;             // for Position, in place of from and to; each line or curve takes the same time
    bool turnsAlongPath = false;
    double duration = 0.25, delay = 0; // seconds
    double count = 1;                  // runs; 0: endless
    bool reverses = false;             // each run goes forth and back and takes twice the duration
    Curve curve = Curve::Linear;
    Keep keep = Keep::Nothing;
    std::function<void()> onStart, onEnd;
};

// Every change that `changes` makes to views runs from what is shown now to the new value.
// `done` is called once: true at the end, false when a later change took over.
struct Block
{
    double duration = 0.25, delay = 0;
    Curve curve = Curve::EaseInOut;
};

void animate(const Block &block, const std::function<void()> &changes, std::function<void(bool)> done = {});
void withoutAnimation(const std::function<void()> &changes);

} // namespace plat
