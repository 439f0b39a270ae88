#pragma once

#include <QRegion>

#include <optional>

class QImage;
class QPainter;

namespace plat {

class View;

// Paints views as they are shown now.
class Renderer
{
public:
    explicit Renderer(QPainter &painter, const std::optional<QRegion> &region = {}); // nothing outside is needed
    void draw(const View &view);                                                     // in the coordinates of its parent
    void drawContent(const View &view, bool mayClip = true);                         // in its own

private:
    void drawPicture(const View &view);
    void drawShadow(const View &view);
    QImage pictureOf(const View &view, const QRectF &box, double scale) const;

    QPainter &m_painter;
    std::optional<QRegion> m_region; // in the coordinates that the painter had at first
    double m_nScale;                 // pixels a point
};

} // namespace plat
