#pragma once

#include "platform/view/View.h"

namespace plat {

// A bar that fills from the left, as wide as the view and 4 points high.
class Progress : public View
{
public:
    explicit Progress(const QRectF &frame = {});
    void setValue(double share); // 0 to 1
    double value() const { return m_dShare; }
    void setTint(const QColor &colour);

    void paint(QPainter &painter) override;

private:
    double m_dShare = 0;
    QColor m_tint;
};

} // namespace plat
