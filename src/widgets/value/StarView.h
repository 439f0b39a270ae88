#pragma once

#include "platform/view/View.h"

#include <QImage>

#include <optional>

// A row of stars. They follow a finger in whole stars.
class StarView : public plat::View
{
public:
    explicit StarView(int count);

    std::function<void(double)> onChange; // when the finger is lifted
    void setValue(double value);          // ignores a value below 0 or above the count
    void setColours(const QColor &tint, const QColor &border);
    void setImages(const QImage &filled, const QImage &empty); // in place of the painted stars, if both are there

    void paint(QPainter &painter) override;
    void touchBegan(const plat::Fingers &fingers) override;
    void touchMoved(const plat::Fingers &fingers) override;
    void touchEnded(const plat::Fingers &fingers) override;
    void touchCancelled(const plat::Fingers &fingers) override;

private:
    void paintStar(QPainter &painter, const QRectF &cell, bool isFilled) const;
    double starAt(const plat::Fingers &fingers) const;

    int m_nCount;
    double m_dValue = 0;
    std::optional<double> m_touched; // shown while a finger is down
    QColor m_tint, m_border;
    QImage m_filled, m_empty;
};
