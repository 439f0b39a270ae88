#pragma once

#include <QRegion>

#include <functional>
#include <optional>

class QImage;
class QPainter;

namespace plat {

class View;
struct Outline;

// Paints views as they are shown now.
class Renderer
{
public:
    explicit Renderer(QPainter &painter, const std::optional<QRegion> &region = {}); // nothing outside is needed
    void draw(const View &view);                                                     // in the coordinates of its parent
    void drawContent(const View &view, const QRectF &bounds); // in the view's coordinates, as if it had these bounds

private:
    void drawWhole(const View &view); // in the view's own coordinates, without its alpha
    void drawInside(const View &view, const QRectF &bounds);
    void drawPicture(const View &view);
    void drawRounded(const View &view, const Outline &outline, const QColor &back);
    void drawShadow(const View &view);
    void drawImage(QPointF at, const QImage &image, double alpha = 1);
    QRectF needed(const QRectF &box) const;
    double detail(const View &view) const;

    QPainter &m_painter;
    std::optional<QRegion> m_region; // in the coordinates that the painter had at first
};

} // namespace plat
