#pragma once

#include "platform/touch/Pan.h"

namespace plat {

class ScrollView;

// The fingers on a scroll view: they drag its content, and two of them may scale it.
class ScrollDrag : public Pan
{
public:
    explicit ScrollDrag(ScrollView &scroll) : m_scroll(scroll) {}
    QPointF way() const { return m_way; }       // of the last move, in the window
    double growth() const { return m_nGrowth; } // of the distance between two fingers by the last move

protected:
    bool wants(QPointF moved) override;
    double holdsBack() const override;
    void fingerDown(const Finger &finger) override;
    void fingerMoved(const Finger &finger) override;
    void reset() override;

private:
    double growthBy(const Finger &finger) const;

    ScrollView &m_scroll;
    QPointF m_way;
    double m_nGrowth = 1;
    double m_nSpread = 1; // growth since the second finger came
};

} // namespace plat
