/*
 * Works out what a run makes of a view's state at a given time. apply() asks share() how much of
 * the way is done, bends that with eased(), and then either finds a place on the animation's path
 * or blends the first and last values. Values of all keys travel as a row of numbers: valueOf()
 * reads them from a state and setValue() writes them back, so the two have to agree on each key.
 */
#include "platform/view/Run.h"

#include "platform/core/Timeline.h"

#include <QEasingCurve>

#include <algorithm>
#include <array>
#include <cmath>

namespace plat {

namespace {

// Touches just the part of the state that the key names, so runs with different keys can work on
// the same state one after another.
void setValue(State &state, Key key, const Value &value)
{
    const double *part = value.part;
    Pose &pose = state.pose;
    switch (key) {
    case Key::Nothing:
        break;
    case Key::Alpha:
        state.alpha = part[0];
        break;
    case Key::Background:
        state.background = QColor::fromRgbF(part[0], part[1], part[2], part[3]);
        break;
    case Key::Position:
        state.position = {part[0], part[1]};
        break;
    case Key::PositionX:
        state.position.setX(part[0]);
        break;
    case Key::PositionY:
        state.position.setY(part[0]);
        break;
    case Key::Depth:
        state.depth = part[0];
        break;
    case Key::Bounds:
        state.bounds = {part[0], part[1], part[2], part[3]};
        break;
    case Key::Pose:
        pose = {part[0], part[1], part[2], part[3], part[4], part[5], part[6], part[7]};
        break;
    case Key::Move:
        pose.x = part[0];
        pose.y = part[1];
        break;
    case Key::Scale:
        pose.scaleX = pose.scaleY = part[0];
        break;
    case Key::ScaleX:
        pose.scaleX = part[0];
        break;
    case Key::ScaleY:
        pose.scaleY = part[0];
        break;
    case Key::TurnX:
        pose.turnX = part[0];
        break;
    case Key::TurnY:
        pose.turnY = part[0];
        break;
    case Key::TurnZ:
        pose.turnZ = part[0];
        break;
    }
}

double eased(Curve curve, double share)
{
    const auto bezier = [](QPointF first, QPointF second) {
        QEasingCurve easing(QEasingCurve::BezierSpline);
        easing.addCubicBezierSegment(first, second, {1, 1});
        return easing;
    };
    // The curve's number is the index, so the order here has to be that of Curve. The control
    // points stay within 0 to 1 in height, so these curves do not overshoot.
    static const std::array<QEasingCurve, 5> curves = {
        QEasingCurve(QEasingCurve::Linear), bezier({0.25, 0.1}, {0.25, 1}), bezier({0.42, 0}, {1, 1}),
        bezier({0, 0}, {0.58, 1}),          bezier({0.42, 0}, {0.58, 1}),
    };
    return curves[size_t(curve)].valueForProgress(share);
}

// One line or curve of a path; a line has its control points at its ends.
struct Piece
{
    QPointF from, control1, control2, to;
    bool isLine;

    QPointF at(double t) const
    {
        const double u = 1 - t;
        // As a cubic with its control points at its ends, a line would be passed at uneven speed:
        // at t = 0.25 only about 0.16 of it would be done.
        if (isLine)
            return from * u + to * t;
        return u * u * u * from + 3 * u * u * t * control1 + 3 * u * t * t * control2 + t * t * t * to;
    }
    double angleAt(double t) const
    {
        // The derivative of the curve without its factor 3, which does not alter the direction.
        // The angle is in radians.
        const double u = 1 - t;
        const QPointF way =
            isLine ? to - from
                   : u * u * (control1 - from) + 2 * u * t * (control2 - control1) + t * t * (to - control2);
        return std::atan2(way.y(), way.x());
    }
};

std::vector<Piece> piecesOf(const QPainterPath &path)
{
    std::vector<Piece> pieces;
    QPointF at;
    // A move only sets the point where the next piece begins. A curve takes three elements, its
    // first control point and two more, so a move, a line and a curve are five elements but two
    // pieces.
    for (int i = 0; i < path.elementCount(); ++i) {
        const QPointF next = path.elementAt(i);
        if (path.elementAt(i).isLineTo()) {
            pieces.push_back({at, at, next, next, true});
        } else if (path.elementAt(i).isCurveTo()) {
            const QPointF end = path.elementAt(i + 2);
            pieces.push_back({at, next, path.elementAt(i + 1), end, false});
            i += 2;
            at = end;
            continue;
        }
        at = next;
    }
    return pieces;
}

} // namespace

Value valueOf(const State &state, Key key)
{
    const Pose &pose = state.pose;
    switch (key) {
    case Key::Nothing:
        break;
    case Key::Alpha:
        return state.alpha;
    case Key::Background:
        return state.background;
    case Key::Position:
        return state.position;
    case Key::PositionX:
        return state.position.x();
    case Key::PositionY:
        return state.position.y();
    case Key::Depth:
        return state.depth;
    case Key::Bounds:
        return state.bounds;
    case Key::Pose:
        return pose;
    case Key::Move:
        return QPointF(pose.x, pose.y);
    case Key::Scale:
        // One number has to stand for both scales: 1 and 2 give 1.5.
        return (pose.scaleX + pose.scaleY) / 2;
    case Key::ScaleX:
        return pose.scaleX;
    case Key::ScaleY:
        return pose.scaleY;
    case Key::TurnX:
        return pose.turnX;
    case Key::TurnY:
        return pose.turnY;
    case Key::TurnZ:
        return pose.turnZ;
    }
    return 0.0;
}

qint64 Run::end() const
{
    // No positive count means that the run goes on until it is stopped.
    if (animation.count <= 0)
        return never;
    // Going back takes as long as going forth: a count of 2 with 0.5 seconds and `reverses` lasts
    // 2 seconds.
    return begin + Timeline::micros(animation.count * animation.duration * (animation.reverses ? 2 : 1));
}

double Run::share(qint64 now) const
{
    // How often the way has been gone, forth or back.
    const double runs = animation.count * (animation.reverses ? 2 : 1);
    const bool isOver = ended || now >= end();
    // Before the beginning this is 0, and after the end it stays at the full number of ways. The
    // lower limit for the duration avoids a division by zero.
    const double gone = isOver ? runs : std::max(0.0, (now - begin) / 1e6 / std::max(animation.duration, 1e-6));
    double whole = std::floor(gone);
    if (isOver && whole == gone)
        --whole; // the end of the last run, not the beginning of another
    const double part = gone - whole;
    // Every second way leads back. With `reverses` and a duration of 1 second, 1.25 seconds give
    // whole = 1 and part = 0.25, so the share is 0.75. At the end of a count of 1, gone is 2,
    // whole becomes 1 and part 1, so the share is 0, back at the start.
    return animation.reverses && std::fmod(whole, 2) == 1 ? 1 - part : part;
}

void Run::apply(State &shown, const State &own, qint64 now) const
{
    if (animation.key == Key::Nothing)
        return;
    // A delayed run leaves the state alone until it starts, unless it is to show its first value
    // during the delay.
    if (!started && now < begin && animation.delay > 0 && animation.keep != Keep::StartAndEnd)
        return;
    const double x = eased(animation.curve, share(now));
    if (!animation.path.isEmpty()) {
        const std::vector<Piece> pieces = piecesOf(animation.path);
        if (pieces.empty())
            return;
        // Each piece gets the same share of the way, however long it is. With 4 pieces, x = 0.625
        // gives place 2.5, the middle of the third. At x = 1 the index is held at 3, which gives
        // the end of the last piece.
        const double place = std::clamp(x, 0.0, 1.0) * pieces.size();
        const size_t index = std::min(size_t(place), pieces.size() - 1);
        shown.position = pieces[index].at(place - index);
        if (animation.turnsAlongPath)
            shown.pose.turnZ = own.pose.turnZ + pieces[index].angleAt(place - index);
        return;
    }
    if (!animation.from && !animation.to)
        return;
    // An end that is not given comes from the view's own state, not from what earlier runs have
    // made of `shown`.
    const Value mine = valueOf(own, animation.key);
    const Value from = animation.from.value_or(mine), to = animation.to.value_or(mine);
    Value value = from;
    for (int i = 0; i < 8; ++i)
        value.part[i] = from.part[i] + (to.part[i] - from.part[i]) * x;
    setValue(shown, animation.key, value);
}

} // namespace plat
