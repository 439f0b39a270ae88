/*
 * Paints a car from the side on a road under a plain sky and returns it as a JPEG. The car is
 * drawn in units of its own, and the painter is moved and scaled to fit them to the picture.
 */
#include "samples/carhire/CarPhoto.h"

#include <QBuffer>
#include <QImage>
#include <QPainter>

namespace sample {

namespace {

// 200 wide, with the middle of its sill at the origin.
void drawCar(QPainter &painter, const QColor &paint)
{
    painter.setPen(QPen(QColor(40, 40, 45), 1.5));
    painter.setBrush(paint);
    painter.drawPolygon(QPolygonF{
        {-100, 0}, {-98, -26}, {-74, -31}, {-52, -58}, {22, -58}, {52, -32}, {94, -24}, {100, -12}, {100, 0}});
    painter.setBrush(QColor(215, 235, 245));
    painter.drawPolygon(QPolygonF{{-64, -33}, {-48, -52}, {-18, -52}, {-18, -33}});
    painter.drawPolygon(QPolygonF{{-12, -33}, {-12, -52}, {19, -52}, {41, -33}});
    // The wheels are centred on the sill, so they reach 18 below the origin, onto the road.
    for (const double x : {-60, 60}) {
        painter.setBrush(QColor(40, 40, 45));
        painter.drawEllipse(QPointF(x, 0), 18, 18);
        painter.setBrush(Qt::lightGray);
        painter.drawEllipse(QPointF(x, 0), 9, 9);
    }
}

} // namespace

QByteArray carPhoto(const QColor &paint, QSize size)
{
    QImage image(size, QImage::Format_RGB32);
    image.fill(QColor(175, 210, 240));
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    const double road = size.height() * 0.6;
    painter.fillRect(QRectF(0, road, size.width(), size.height()), QColor(125, 128, 132));
    // Moves first, in pixels, and scales after; the other way round the distance would be scaled
    // too.
    painter.translate(size.width() / 2.0, road);
    // 250 units fill the width, so at 640 pixels the scale is 2.56 and the car is 512 wide. The
    // height plays no part: in a picture more than about 2.5 times as wide as high, the roof would
    // be cut off.
    painter.scale(size.width() / 250.0, size.width() / 250.0);
    drawCar(painter, paint);
    painter.end();

    QBuffer bytes;
    image.save(&bytes, "JPEG", 85);
    return bytes.data();
}

} // namespace sample
