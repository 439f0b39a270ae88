#include "platform/touch/Pan.h"

#include "platform/core/Clock.h"
#include "platform/touch/Touches.h"
#include "platform/view/Geometry.h"

namespace plat {

namespace {

constexpr double kSpeedTime = 0.1; // seconds over which the speed is taken

} // namespace

QPointF wayIn(const View *view, QPointF way)
{
    if (!view)
        return way;
    const QTransform transform = toWindow(*view).inverted();
    return transform.map(way) - transform.map(QPointF());
}

QPointF Pan::moved(const View *in) const
{
    return wayIn(in, m_moved);
}

void Pan::setMoved(QPointF point, const View *in)
{
    const QPointF before = m_moved;
    m_moved = in ? in->map(point, nullptr) - in->map({}, nullptr) : point;
    for (Step &step : m_steps)
        step.moved += m_moved - before;
}

QPointF Pan::speed(const View *in) const
{
    const double now = Clock::now();
    for (const Step &step : m_steps)
        if (now - step.time <= kSpeedTime + 1e-6)
            return now > step.time ? wayIn(in, m_moved - step.moved) / std::max(now - step.time, 0.01) : QPointF();
    return {}; // the finger has come to rest
}

bool Pan::wants(QPointF)
{
    return true;
}

void Pan::fingerDown(const Finger &finger)
{
    if (m_fingers.size() == 1)
        m_steps = {{finger.time, m_moved}};
}

void Pan::fingerMoved(const Finger &finger)
{
    if (finger.id != m_fingers.first().id)
        return;
    m_moved += finger.at - finger.before;
    m_steps << Step{finger.time, m_moved};
    while (finger.time - m_steps.first().time > kSpeedTime + 1e-6)
        m_steps.removeFirst();
    if (phase != Possible)
        turn(Changed);
    else if (!Touches::isNear({}, m_moved, Touches::slack) && wants(m_moved))
        turn(Began);
}

void Pan::fingerUp(const Finger &)
{
    if (m_fingers.size() == 1)
        turn(phase == Possible ? Failed : Ended);
}

void Pan::reset()
{
    m_moved = {};
    m_steps.clear();
}

} // namespace plat
