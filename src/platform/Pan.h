#pragma once

#include "platform/Gesture.h"

namespace plat {

class Pan : public Gesture
{
public:
    QPointF moved(const View *in) const; // since the beginning, or since setMoved()
    void setMoved(QPointF point, const View *in);
    QPointF speed(const View *in) const; // points a second
protected:
    virtual bool wants(QPointF moved); // false: this way is left to others
    void fingersChanged(const Fingers &fingers) override;
    QPointF m_from;
    Fingers m_trail;
};

} // namespace plat
