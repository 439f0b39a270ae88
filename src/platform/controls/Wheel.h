#pragma once

#include "platform/core/Calls.h"
#include "platform/scroll/ScrollView.h"

namespace plat {

class Picker;

// One wheel of a picker: rows around a cylinder, which comes to rest with one of them in front.
class Wheel : public ScrollView, private ScrollOwner
{
public:
    static constexpr double rowHeight = 36;
    Wheel(const Picker &picker, int index);
    int row() const { return m_nRow; }
    void select(int row, bool animated);
    void reload(); // rows, titles and size have changed

    void paint(QPainter &painter) override;
    void touchBegan(const Fingers &) override {}
    void touchMoved(const Fingers &) override {}
    void touchEnded(const Fingers &fingers) override;
    void touchCancelled(const Fingers &fingers) override;
    void wheelTurned(QPointF at, QPointF by, bool zooms) override;

private:
    void scrolled(ScrollView &) override;
    void dragBegan(ScrollView &) override;
    void chooseTarget(ScrollView &, QPointF speed, QPointF &target) override;
    void dragEnded(ScrollView &, bool rollsOn) override;
    void rollingEnded(ScrollView &) override { rest(); }
    int rowAt(double offset) const; // the nearest one
    void turnTo(int row);
    void rest();

    const Picker &m_picker;
    int m_nIndex;
    int m_nCount = 0;
    int m_nRow = -1;
    int m_nTold = -1;         // the row that the owner knows of
    bool m_bByFinger = false; // the wheel turns because of a finger
    Calls m_calls;
};

} // namespace plat
