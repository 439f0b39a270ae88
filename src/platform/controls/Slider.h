#pragma once

#include "platform/view/View.h"

namespace plat {

// A number on a line, set by pulling its thumb or by touching the line.
class Slider : public View
{
public:
    explicit Slider(const QRectF &frame = {});
    std::function<void(Slider &)> onChange;   // at each move
    void setRange(double least, double most); // clamps the value
    void setValue(double value);
    double value() const { return m_dValue; }
    void setTints(const QColor &before, const QColor &after, const QColor &thumb);

    void layout() override;
    void paint(QPainter &painter) override;
    void touchBegan(const Fingers &fingers) override;
    void touchMoved(const Fingers &fingers) override;
    void touchEnded(const Fingers &fingers) override;
    void touchCancelled(const Fingers &fingers) override;

private:
    double thumbX() const; // of its middle
    void follow(double x);

    double m_dLeast = 0, m_dMost = 1, m_dValue = 0;
    double m_dGrip = 0; // from the thumb's middle to the finger
    QColor m_before, m_after;
    View *m_pThumb; // belongs to this view
};

} // namespace plat
