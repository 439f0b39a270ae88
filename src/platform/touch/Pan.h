#pragma once

#include "platform/touch/Gesture.h"

namespace plat {

// A way in the window as a way in a view, which may be scaled or turned; nullptr: the window.
QPointF wayIn(const View *view, QPointF way);

// A finger that drags. With several the first one counts; when it goes, the next one goes on.
class Pan : public Gesture
{
public:
    QPointF moved(const View *in) const; // since the beginning, or since setMoved()
    void setMoved(QPointF point, const View *in);
    QPointF speed(const View *in) const; // points a second

protected:
    virtual bool wants(QPointF moved); // false: this way is left to others
    void fingerDown(const Finger &finger) override;
    void fingerMoved(const Finger &finger) override;
    void fingerUp(const Finger &finger) override;
    void reset() override;

private:
    struct Step
    {
        double time;
        QPointF moved;
    };
    QPointF m_moved;     // in the window
    QList<Step> m_steps; // the last ones
};

} // namespace plat
