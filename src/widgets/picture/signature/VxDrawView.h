#pragma once

#include "platform/view/View.h"

#include <QImage>

// Paints the smoothed strokes of a finger into a clear picture of one pixel a point.
class VxDrawView : public plat::View
{
public:
    explicit VxDrawView(const QRectF &frame);

    // Both pictures are null while nothing is drawn.
    QImage getImage() const { return m_drawImage; }
    QImage getCropImage() const; // the strokes with a margin of 5
    void deleteImage();

    QColor lineColor() const { return m_lineColor; }
    void setLineColor(const QColor &colour) { m_lineColor = colour; }
    double lineWidth() const { return m_lineWidth; }
    void setLineWidth(double width) { m_lineWidth = width; }

    void paint(QPainter &painter) override;
    void touchBegan(const plat::Fingers &fingers) override;
    void touchMoved(const plat::Fingers &fingers) override;
    void touchEnded(const plat::Fingers &fingers) override;
    void touchCancelled(const plat::Fingers &fingers) override;

private:
    void addPiece(const QPainterPath &piece);
    void widenExtent(QPointF point);

    QImage m_drawImage;
    QColor m_lineColor = Qt::black;
    double m_lineWidth = 5;
    std::optional<int> m_finger; // the finger that draws
    QPointF m_lastPoint;
    bool m_mouseSwiped = false;
    QPointF m_minPoint, m_maxPoint;
};
